/*
 * Turns a widget's filter into query variables and into the search string of a link, and turns the
 * server's answer into the few fields that a row draws. Both conversions start from the same
 * stored choices, so the widget and the list it opens should show the same transactions. The id of
 * the uncategorized category travels with the rows, because the link needs it and because its
 * absence marks a missing answer.
 */
import { Mobile_GetTransactionsAndCategoriesForWidgetDocument } from '@common/generated/graphql';
import type {
  Mobile_GetTransactionsAndCategoriesForWidgetQuery as WidgetQuery,
  Mobile_GetTransactionsAndCategoriesForWidgetQueryVariables as WidgetQueryVariables,
} from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { createQueryString } from '@common/lib/objects';
import { fetchWidgetData } from '../fetchWidgetData';
import type { WidgetChoices } from '../types';

/**
 * Derived from the stored choices, so a new filter is added there and the Record maps then fail to
 * compile until they name it.
 */
export type TransactionsFilter = NonNullable<WidgetChoices['filter']>;

export const TRANSACTIONS_WIDGET_DEFAULT_FILTER: TransactionsFilter = 'mostRecent';

export const FILTER_NAMES: Record<TransactionsFilter, string> = {
  mostRecent: 'Most recent',
  needsReview: 'Needs review',
  uncategorized: 'Uncategorized',
};

const DEFAULT_TRANSACTION_QUERY_PARAMS: WidgetQueryVariables = { limit: 20 };
const UNCATEGORIZED = 'uncategorized';

export type WidgetTransaction = { id: string; amount: number; categoryIcon: string; merchantName: string };

export type TransactionsWidgetData = {
  transactions: WidgetTransaction[];
  /** Every household has this category, so without its id there has been no answer. */
  uncategorizedCategoryId?: string;
};

/**
 * Having no category id, this draws as a placeholder and not as an empty list.
 */
export const DEFAULT_TRANSACTIONS_WIDGET_DATA: TransactionsWidgetData = { transactions: [] };

export function convertSettingsToTransactionQueryParams({ filter }: WidgetChoices): WidgetQueryVariables {
  // Spreading false adds nothing, so "mostRecent" gives { limit: 20 } and "needsReview" gives {
  // limit: 20, needsReview: true }.
  return {
    ...DEFAULT_TRANSACTION_QUERY_PARAMS,
    ...(filter === 'needsReview' && { needsReview: true }),
    ...(filter === 'uncategorized' && { isUncategorized: true }),
  };
}

/** The query with which the app's list shows the same transactions. */
export function convertSettingsToSearchParams({ filter, uncategorizedCategoryId = '' }: WidgetChoices) {
  if (filter === 'needsReview') return createQueryString({ needsReview: true });
  // The app's list filters by category id and not by a flag, so this link depends on an id learned
  // from an earlier answer.
  return createQueryString(filter === 'uncategorized' ? { categories: uncategorizedCategoryId } : {});
}

type Row = { id: string; amount: number; category?: Maybe<{ icon: string }>; merchant?: Maybe<{ name: string }> };

/**
 * A missing icon becomes an empty text. The name uses || so that an empty merchant name, too,
 * falls back to "Transaction".
 */
const toWidgetTransaction = ({ id, amount, category, merchant }: Row): WidgetTransaction => ({
  id,
  amount,
  categoryIcon: category?.icon ?? '',
  merchantName: merchant?.name || 'Transaction',
});

/**
 * If no category matches, the id stays undefined and the widget shows its placeholder even though
 * rows arrived.
 */
const processTransactionsData = ({ allTransactions, categories }: WidgetQuery): TransactionsWidgetData => ({
  transactions: allTransactions.results.map(toWidgetTransaction),
  uncategorizedCategoryId: categories.find(({ systemCategory }) => systemCategory === UNCATEGORIZED)?.id,
});

export const fetchTransactionsData = (variables: WidgetQueryVariables) =>
  fetchWidgetData({
    query: Mobile_GetTransactionsAndCategoriesForWidgetDocument,
    variables,
    errorData: DEFAULT_TRANSACTIONS_WIDGET_DATA,
    defaultData: DEFAULT_TRANSACTIONS_WIDGET_DATA,
    processData: processTransactionsData,
  });
