/*
 * Keeps the filters and the sort order of a transactions list and turns the form values into the
 * input for its query. The first values are merged from the defaults, a deep link and the
 * arguments; a new link or another account later replaces them as a whole. The filter screen gets
 * the form values, not the query input, and reports back through onChange and setOrderBy.
 */
import { useEffect, useMemo, useState } from 'react';
import { useExistingFilters } from '@/components/forms/filters/useExistingFilters';
import { track } from '@/lib/analytics/analytics';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { createScreenState } from '@/navigation/createScreenState';
import { CommandName } from '@/navigation/layer/types';
import { useNavigationContext } from '@/navigation/NavigationContext';
import { useNavigation } from '@/navigation/useNavigation';
import { useDispatch, useSelector } from '@/state/hooks';
import { getOpenedDeepLink } from '@/state/linking/selectors';
import { setOpenedDeepLink } from '@/state/linking/slice';
import { FILTERS_APPLIED } from '@common/constants/analytics';
import { TransactionOrdering } from '@common/generated/graphql';
import { BUSINESS_ENTITY_NONE_VALUE } from '@common/lib/businessEntitySet';
import { getOptionValues } from '@common/lib/filterOptions';
import { getDeepLinkFilters } from '@common/lib/transactionFilters/deepLinkFilters';
import { getFiltersCount } from '@common/lib/transactionFilters/filtersCount';
import {
  INITIAL_FILTER_FORM_VALUES,
  type TransactionFilterFormValues,
} from '@common/lib/transactionFilters/formValues';
import { convertFilterFormValuesToQueryInput } from '@common/lib/transactionFilters/queryInput';
import { FilterTransactionsScreenRoute } from '../routes';

export interface TransactionFiltersArguments {
  account?: { id: string; displayName: string };
  /** Category ids joined by commas. */
  categories?: string;
  /**
   * These win over a link's filters at the start, but are no part of the defaults, so "Clear all"
   * drops them.
   */
  initialFilters?: TransactionFilterFormValues;
  /** Part of the defaults: not counted as a filter, and kept by "Clear all". */
  overrideFilters?: TransactionFilterFormValues;
}

/**
 * Later entries win, and they replace a field as a whole: if a link and overrideFilters both name
 * accounts, those of the link are gone, and the account argument beats both. Categories of 'c1,c2'
 * become two options with empty titles, since just their ids are known here.
 */
function getFirstValues(
  { account, categories, initialFilters, overrideFilters }: TransactionFiltersArguments,
  linkFilters?: TransactionFilterFormValues,
): TransactionFilterFormValues {
  return {
    ...INITIAL_FILTER_FORM_VALUES,
    ...linkFilters,
    ...initialFilters,
    ...overrideFilters,
    ...(account && { accounts: [{ value: account.id, title: account.displayName, fields: account }] }),
    ...(categories && { categories: categories.split(',').map((value) => ({ value, title: '' })) }),
  };
}

/**
 * The option for no entity is reported apart from the count: with one real entity and that option
 * selected, entity_count is 1 and includes_unassigned is true.
 */
function trackFiltersApplied({ ownershipSet, businessEntities }: TransactionFilterFormValues) {
  const entities = getOptionValues(businessEntities ?? []);
  track(FILTERS_APPLIED, {
    page: 'transactions',
    sections: {
      owners: getOptionValues(ownershipSet ?? []),
      business_entities: {
        entity_count: entities.filter((value) => value !== BUSINESS_ENTITY_NONE_VALUE).length,
        includes_unassigned: entities.includes(BUSINESS_ENTITY_NONE_VALUE),
      },
    },
  });
}

const useValues = createScreenState<TransactionFilterFormValues>();
const useOrderBy = createScreenState<TransactionOrdering>();

/** The filters and the order of a transactions list, which last as long as its screen. */
export function useTransactionFilters(args: TransactionFiltersArguments = {}) {
  const dispatch = useDispatch();
  const { showModal } = useNavigation();

  // A link leads to the tab. A list that was pushed somewhere else keeps the filters that it was opened with.
  const isPushed = useNavigationContext().commandUsedToShowScreen === CommandName.Push;
  const link = useSelector(getOpenedDeepLink);
  // Stays undefined for a pushed list, which therefore neither applies a link nor removes it from
  // the store.
  const linkFilters = isPushed ? undefined : getDeepLinkFilters(link);

  const [chosenValues, setValues] = useValues(() => getFirstValues(args, linkFilters));
  // The query, the count and the filter screen use this result, while the state keeps the choice
  // as it was made.
  const values = useExistingFilters(chosenValues);
  const [orderBy, setOrderBy] = useOrderBy(() => TransactionOrdering.DATE);

  // The id is compared instead of the account object, so a new object for the same account does
  // not reset the filters.
  const accountId = args.account?.id;
  // A link that has waited behind the lock is new to the screen, and wins over the filters that were kept.
  const [seen, setSeen] = useState({ link: linkFilters ? null : link, accountId });
  // State is set during rendering, not in an effect, so React renders again before the old filters
  // are shown. Updating seen makes this condition false on the next pass, which ends the loop.
  if (seen.link !== link || seen.accountId !== accountId) {
    setSeen({ link, accountId });
    // The link going back to null gets this far too, but without link filters and with the same
    // account the values are kept.
    if (linkFilters || seen.accountId !== accountId) setValues(getFirstValues(args, linkFilters));
  }

  const hasLinkFilters = Boolean(linkFilters);
  // Takes a link out of the store once it has been used, so that it is not applied again. The link
  // is a dependency so that a second one, arriving while hasLinkFilters is still true, is removed
  // as well.
  useEffect(() => {
    if (hasLinkFilters) dispatch(setOpenedDeepLink(null));
  }, [hasLinkFilters, link, dispatch]);

  // The common baseline for the count, for clearing and for the filter screen, so these agree on
  // what an unfiltered list is.
  const defaultFilters = { ...INITIAL_FILTER_FORM_VALUES, ...args.overrideFilters };
  // Keeps the same object until the values change, so that a render for another reason does not
  // hand out a new query input.
  const filters = useMemo(() => convertFilterFormValuesToQueryInput(values), [values]);

  const openFilters = useStableCallback(() =>
    showModal(FilterTransactionsScreenRoute, {
      filters: values,
      defaultFilters,
      orderBy,
      setOrderBy,
      allowClearingNeedsReview: true,
      // Tracking happens here alone, so filters from a link and a clearing through clearFilters
      // are not reported.
      onChange(applied) {
        trackFiltersApplied(applied);
        setValues(applied);
      },
    }),
  );
  const clearFilters = useStableCallback(() => setValues(defaultFilters));

  return { filters, filterCount: getFiltersCount(values, defaultFilters), orderBy, openFilters, clearFilters };
}
