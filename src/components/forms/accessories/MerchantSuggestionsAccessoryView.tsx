/*
 * Looks up merchants for the typed text and offers their names as chips. With no text the query is
 * skipped and nothing is drawn.
 */
import { uniq } from 'es-toolkit';
import { useMemo } from 'react';
import { useQuery } from '@/lib/graphQl/useQuery';
import { Mobile_GetMerchantsSearchDocument } from '@common/generated/graphql';
import { SuggestionsInputAccessoryView } from './SuggestionsInputAccessoryView';

export const MAX_MERCHANT_SUGGESTIONS = 5;

type Props = { search?: string | null; isInline?: boolean; onPressSuggestion: (merchantName: string) => void };

export function MerchantSuggestionsAccessoryView({ search, ...props }: Props) {
  const { data } = useQuery(Mobile_GetMerchantsSearchDocument, {
    variables: { search, limit: MAX_MERCHANT_SUGGESTIONS },
    skip: !search,
  });
  // The names become the keys of the chips, so duplicates have to go.
  const names = useMemo(() => uniq(data?.merchants.map(({ name }) => name) ?? []), [data]);

  // `every` is also true for an empty list, which covers loading and no match. A lone "Bakery" is
  // hidden once the text is "Bakery", but stays if "Bakery Two" is there too.
  if (!search || names.every((name) => name === search)) return null;
  return <SuggestionsInputAccessoryView suggestions={names} {...props} />;
}
