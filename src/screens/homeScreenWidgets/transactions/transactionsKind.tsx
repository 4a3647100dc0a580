/*
 * Joins the transactions widget's parts into one kind: settings become query variables, the answer
 * is drawn, and a tap becomes a link. The category id found in an answer goes back into the
 * settings, where getLink can use it.
 */
import { defineDataWidget } from '../dataWidget';
import { TRANSACTIONS_WIDGET_CLICK_ACTIONS } from './TransactionListItem';
import {
  convertSettingsToSearchParams,
  convertSettingsToTransactionQueryParams,
  DEFAULT_TRANSACTIONS_WIDGET_DATA,
  fetchTransactionsData,
  TRANSACTIONS_WIDGET_DEFAULT_FILTER,
  type TransactionsWidgetData,
} from './transactionsData';
import { TransactionsWidget } from './TransactionsWidget';

export const transactionsWidget = defineDataWidget<TransactionsWidgetData>({
  kind: 'Transactions',
  names: ['Transactions'],
  choice: 'filter',
  initialSettings: { filter: TRANSACTIONS_WIDGET_DEFAULT_FILTER, uncategorizedCategoryId: '' },
  placeholderData: [DEFAULT_TRANSACTIONS_WIDGET_DATA],
  fetchData: (settings) => fetchTransactionsData(convertSettingsToTransactionQueryParams(settings)),
  // A tap brings settings but no fetched data, so the id has to be kept there for the
  // "uncategorized" link.
  learn: ({ uncategorizedCategoryId = '' }) => ({ uncategorizedCategoryId }),
  draw: ({ data, settings: { filter = TRANSACTIONS_WIDGET_DEFAULT_FILTER }, ...props }) => (
    <TransactionsWidget {...props} {...data} filter={filter} />
  ),
  drawsLoadingOnResize: true,
  getLink({ clickAction, clickActionData: { transactionId } = {}, settings }) {
    if (clickAction === TRANSACTIONS_WIDGET_CLICK_ACTIONS.OPEN_TRANSACTIONS) {
      // For "mostRecent" the query is empty and the link is "/transactions?".
      return `/transactions?${convertSettingsToSearchParams(settings)}`;
    }
    const isDetails = clickAction === TRANSACTIONS_WIDGET_CLICK_ACTIONS.OPEN_TRANSACTION_DETAILS;
    // A details tap without a string id gives no link, as does an action that is neither of the
    // two.
    return isDetails && typeof transactionId === 'string' ? `/transactions/${transactionId}` : undefined;
  },
});
