/*
 * Shows the success screen for a statement of three transactions. Mocks answer the queries for the
 * list, its summary, the household preferences and the profile flags, so the story needs no
 * server.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import {
  Common_GetHouseholdPreferencesDocument,
  Common_UserProfileFlagsDocument,
  Mobile_GetTransactionsListDocument,
  Mobile_GetTransactionsListSummaryDocument,
} from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import { AppleCardSuccessScreenRoute } from './routes';

const GROCERIES = { id: '1', name: 'Groceries', icon: '🍏' };
const COFFEE = { id: '2', name: 'Coffee Shops', icon: '☕' };
const PAYMENT = { id: '3', name: 'Credit Card Payment', icon: '💳' };

/**
 * The shared fields are spread first, so a row that brings its own value for one of them would
 * keep it.
 */
const results = [
  { id: '1', date: '2025-12-28', amount: -48.2, merchant: { id: '1', name: 'Corner Market' }, category: GROCERIES },
  { id: '2', date: '2025-12-28', amount: -4.5, merchant: { id: '2', name: 'Blue Door Cafe' }, category: COFFEE },
  { id: '3', date: '2025-12-12', amount: 200, merchant: { id: '3', name: 'Payment' }, category: PAYMENT },
].map((transaction) => ({ pending: false, hideFromReports: false, notes: null, tags: [], ...transaction }));

/**
 * The figures agree with the rows above: three of them, and -48.2 - 4.5 + 200 = 147.3. A changed
 * amount needs a changed sum.
 */
const mocks = [
  mockAnswer(Mobile_GetTransactionsListDocument, {
    allTransactions: { totalCount: 3, totalSelectableCount: 3, results },
  }),
  mockAnswer(Mobile_GetTransactionsListSummaryDocument, { aggregates: [{ summary: { count: 3, sum: 147.3 } }] }),
  mockAnswer(Common_GetHouseholdPreferencesDocument, {}),
  mockAnswer(Common_UserProfileFlagsDocument, {}),
];

/**
 * The statement's count of 3 appears in the header, so it should match the rows in the list below
 * it.
 */
const meta = {
  component: AppleCardSuccessScreenRoute,
  parameters: { visualDiff: false },
  decorators: [withMocks(mocks), withModalContext],
  args: {
    statement: { id: '1', accountId: '1', startDate: '2025-12-01', endDate: '2025-12-31', transactionCount: 3 },
  },
} satisfies Meta<typeof AppleCardSuccessScreenRoute>;
export default meta;

export const Default: StoryObj<typeof meta> = {};
