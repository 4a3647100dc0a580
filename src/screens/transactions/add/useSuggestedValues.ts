import { countBy, maxBy } from 'es-toolkit';
import { useEffect, useRef } from 'react';
import { MAX_MERCHANT_SUGGESTIONS } from '@/components/forms/accessories/MerchantSuggestionsAccessoryView';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { Mobile_GetMerchantsSearchDocument } from '@common/generated/graphql';
import { GET_LAST_USED_ACCOUNT, GET_LATEST_CATEGORIES_OF_MERCHANT } from './documents';

/** Keeps a field at what is suggested, until somebody chooses for themselves. */
function useSuggestion(suggested: string | undefined, value: string | undefined, onSuggest: (id?: string) => void) {
  const last = useRef<string>(undefined);
  const suggest = useStableCallback(() => {
    if (value === suggested || (value && value !== last.current)) return;
    last.current = suggested;
    onSuggest(suggested);
  });
  useEffect(suggest, [suggested, suggest]);
}

/** Most purchases come from the account that was used last. */
export function useSuggestedAccount(
  value: string | undefined,
  isOffered: (id: string) => boolean,
  onSuggest: (id?: string) => void,
) {
  const { data } = useQuery(GET_LAST_USED_ACCOUNT);
  const id = data?.allTransactions.results[0]?.account.id;
  useSuggestion(id && isOffered(id) ? id : undefined, value, onSuggest);
}

/** The category that most of a merchant's latest transactions have. */
export function useSuggestedCategory(
  merchantName: string | undefined,
  value: string | undefined,
  onSuggest: (id?: string) => void,
) {
  const name = merchantName?.trim().toLowerCase();
  // As the field's own suggestions ask, so it is one request for both.
  const search = useQuery(Mobile_GetMerchantsSearchDocument, {
    variables: { search: merchantName, limit: MAX_MERCHANT_SUGGESTIONS },
    skip: !name,
  });
  const merchant = name ? search.data?.merchants.find((known) => known.name.toLowerCase() === name) : undefined;
  const { data } = useQuery(GET_LATEST_CATEGORIES_OF_MERCHANT, {
    variables: { merchantId: merchant?.id ?? '' },
    skip: !merchant,
  });
  const latest = merchant ? (data?.allTransactions.results ?? []).filter(({ category }) => !category.isDisabled) : [];
  const counts = countBy(latest, ({ category }) => category.id);
  const [usual] = maxBy(Object.entries(counts), ([, count]) => count) ?? [];
  useSuggestion(usual, value, onSuggest);
}
