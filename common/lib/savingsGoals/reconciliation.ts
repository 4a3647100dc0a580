/*
 * Builds the transaction query for one goal account, and the choices that narrow a list of records
 * by date or account. Both choices share one value for "no restriction".
 */
import { DateTime } from 'luxon';
import { uniqBy } from 'es-toolkit';
import { CategoryType, type TransactionFilterInput } from '@common/generated/graphql';
import { toISODate } from '../dates';

/**
 * Counted back from the start of the current month, not from today: on 31 May the range opens on 1
 * February.
 */
const MONTHS_OF_TRANSFERS = 3;

/** The recent transfers out of a goal account that haven't covered any spending yet. */
export const makeTransactionFiltersForGoalReconciliation = (accountId: string): TransactionFilterInput => ({
  accounts: [accountId],
  startDate: toISODate(DateTime.now().startOf('month').minus({ months: MONTHS_OF_TRANSFERS })),
  categoryType: CategoryType.TRANSFER,
  debitsOnly: true,
  hasGoalReconciliationRecord: false,
});

const ALL = 'all';

export const RECONCILIATION_DATE_RANGE_OPTIONS = [
  { value: ALL, label: 'All time' },
  { value: '30', label: 'Last 30 days' },
  { value: '90', label: 'Last 90 days' },
  { value: '180', label: 'Last 180 days' },
];

export const ALL_ACCOUNTS_OPTION = { value: ALL, label: 'All accounts' };

/**
 * Values other than "all" must be numerals, as they are parsed as a count of days.
 */
export const getStartDateFromFilter = (value: string) =>
  value === ALL ? undefined : toISODate(DateTime.now().minus({ days: Number.parseInt(value, 10) }));

/**
 * The first record of an account decides its label and its place in the list.
 */
export const getAccountOptionsFromRecords = (records: readonly { account: { id: string; displayName: string } }[]) => [
  ALL_ACCOUNTS_OPTION,
  ...uniqBy(
    records.map(({ account }) => ({ value: account.id, label: account.displayName })),
    ({ value }) => value,
  ),
];
