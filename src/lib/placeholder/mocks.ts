/*
 * Holds the sample values from which the placeholder engine answers queries. `Query` gives the
 * root record, and the other entries are looked up by the name of a field's type. An object's
 * entry lies beneath the record that the parent supplied, whose own values win, while a scalar's
 * entry fills a field that has no value. The entries run anew at each lookup, so random numbers,
 * ids and times differ between fields and between runs.
 */
import { sumBy } from 'es-toolkit';
import { DateTime } from 'luxon';

import { randomUUID } from '@/platform/uuid';
import { randomArrayElement, randomNumber } from '@common/lib/random';

import {
  ACCOUNT_AMEX,
  ACCOUNT_DEPOSITORY_WELLS_FARGO,
  ACCOUNT_SUMMARY_DATA,
  getAggregateSnapshots,
  getSnapshotsByAccountType,
  MOCK_ACCOUNT_TYPES,
  MOCK_ACCOUNTS_LIST,
} from './fixtures/accounts';
import { getAggregates } from './fixtures/aggregates';
import { MOCK_BUDGET_NEW } from './fixtures/budget';
import { MOCK_DEBT_ACCOUNTS, MOCK_DEBT_PAYDOWN_PLAN } from './fixtures/debtPaydown';
import { MOCK_GOAL_ACCOUNTS_ALLOCATION_SUMMARY, MOCK_GOALS_V2, MOCK_SAVINGS_GOALS_V3 } from './fixtures/goals';
import { MOCK_INSTITUTION_LOGOS } from './fixtures/institutions';
import { getPortfolio, getSecurityHistoricalPerformance } from './fixtures/investments';
import {
  getAggregatedRecurringItems,
  getRecurringRemainingDue,
  getRecurringStreams,
  getRecurringTransactionItems,
} from './fixtures/recurring';
import { getReports } from './fixtures/reports';
import { getTransactions } from './fixtures/transactions';

/**
 * The values of each type, for the fields that the parent's record leaves open.
 * A function in a record is called with the field's arguments, the context and the resolve info.
 */
export const MOCKS: Partial<Record<string, () => unknown>> = {
  // The order counts around the spread budget record: it replaces keys of the same name above it,
  // and gives way to those below it.
  Query: () => ({
    accounts: MOCK_ACCOUNTS_LIST,
    accountTypes: MOCK_ACCOUNT_TYPES,
    accountTypeSummaries: ACCOUNT_SUMMARY_DATA,
    aggregatedRecurringItems: getAggregatedRecurringItems,
    aggregates: getAggregates,
    aggregateSnapshots: getAggregateSnapshots,
    allTransactions: { totalCount: 205, totalSelectableCount: 205, results: getTransactions },
    budgetStatus: { hasBudget: true },
    budgetSystem: 'groups_and_categories',
    ...MOCK_BUDGET_NEW,
    currentTotalBalanceForGoals: sumBy(MOCK_SAVINGS_GOALS_V3, ({ netContribution }) => netContribution),
    debtAccounts: MOCK_DEBT_ACCOUNTS,
    debtPaydownPlan: MOCK_DEBT_PAYDOWN_PLAN,
    debtProjectionForecastLimit: 30,
    goalAccountsAllocationSummary: MOCK_GOAL_ACCOUNTS_ALLOCATION_SUMMARY,
    goalsBalanceThisMonth: sumBy(MOCK_SAVINGS_GOALS_V3, ({ balanceThisMonth }) => balanceThisMonth),
    goalsV2: MOCK_GOALS_V2,
    householdPreferences: { accountGroupOrder: MOCK_ACCOUNT_TYPES.map(({ name }) => name) },
    monthlySnapshotsByAccountType: getSnapshotsByAccountType,
    portfolio: getPortfolio,
    recurringRemainingDue: getRecurringRemainingDue,
    recurringTransactionItems: getRecurringTransactionItems,
    recurringTransactionStreams: getRecurringStreams,
    reports: getReports,
    // An unknown id gives undefined, which the engine treats like a field that no sample names.
    savingsGoal: ({ id }: { id: string }) => MOCK_SAVINGS_GOALS_V3.find((goal) => goal.id === id),
    savingsGoals: MOCK_SAVINGS_GOALS_V3,
    securityHistoricalPerformance: getSecurityHistoricalPerformance,
    snapshotsByAccountType: getSnapshotsByAccountType,
  }),

  // Scalar entries also fill nullable fields that have no value. An explicit null counts as a
  // value, so the nulls in the records below keep such fields empty.
  Boolean: () => false,
  Date: () => DateTime.now().toISODate(),
  DateTime: () => DateTime.now().toISO(),
  Decimal: () => '0',
  Float: () => 0,
  ID: randomUUID,
  Int: () => 0,
  String: () => 'Example',
  UUID: randomUUID,

  // A partial account takes its missing fields from whichever of the two is drawn, and two fields
  // may draw differently.
  Account: () => randomArrayElement([ACCOUNT_AMEX, ACCOUNT_DEPOSITORY_WELLS_FARGO]),
  Category: () => ({ icon: '💲', systemCategory: null }),
  // A type with an entry here is answered with a record even where the schema allows null, unless
  // the parent's record says null itself.
  Credential: () => ({ disconnectedFromDataProviderAt: null, syncDisabledAt: null, syncDisabledReason: null }),
  // Name and logo are drawn as a pair, so that they belong together.
  Institution: () => ({
    ...randomArrayElement([
      { name: 'Chase', logo: MOCK_INSTITUTION_LOGOS.CHASE },
      { name: 'Wells Fargo', logo: MOCK_INSTITUTION_LOGOS.WELLS_FARGO },
    ]),
    status: 'HEALTHY',
    primaryColor: '#004481',
    url: null,
  }),
  Merchant: () => ({ logoUrl: null }),
  Security: () => ({ logo: null }),
  Transaction: () => ({
    amount: randomNumber(120),
    notes: null,
    deletedAt: null,
    reviewStatus: null,
    ownedByUser: null,
    needsReviewByUser: null,
  }),
  // This stands in only where the parent gives no count: the root's `allTransactions` brings its
  // own 205.
  TransactionList: () => ({ totalCount: 15 }),
  TransactionsSummary: () => ({ count: randomNumber(120) }),
  User: () => ({ name: 'Sample User', displayName: 'Sample User', profilePictureUrl: null }),
};
