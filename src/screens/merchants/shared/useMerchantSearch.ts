/*
 * Turns typed text into a paged list of merchants. What setTyped stores is trimmed and debounced
 * into search, and a new search changes the query's variables.
 */
import { useState } from 'react';
import { usePagedQuery } from '@/lib/graphQl/usePagedQuery';
import { useDebounce } from '@/lib/hooks/useDebounce';
import { TYPEAHEAD_DEBOUNCE_TIME_MS } from '@common/constants/time';
import {
  MerchantOrdering,
  type Mobile_GetSelectMerchantScreenHouseholdMerchantsQuery as MerchantsPage,
} from '@common/generated/graphql';
import { GET_HOUSEHOLD_MERCHANTS } from './documents';

const PAGE_SIZE = 20;

/**
 * Kept outside the hook so that it is the same function on each render.
 */
const getMerchants = ({ merchants }: MerchantsPage) => merchants;

/** The household's merchants, those with most transactions first, for what is typed so far. */
export function useMerchantSearch() {
  const [typed, setTyped] = useState('');
  // Trimmed here only, so the field can still show a space between two words.
  const search = useDebounce(typed.trim(), TYPEAHEAD_DEBOUNCE_TIME_MS);
  const merchants = usePagedQuery(GET_HOUSEHOLD_MERCHANTS, {
    variables: { search, orderBy: MerchantOrdering.TRANSACTION_COUNT },
    pageSize: PAGE_SIZE,
    getItems: getMerchants,
    tellsLoading: true,
  });
  return { typed, setTyped, search, merchants };
}
