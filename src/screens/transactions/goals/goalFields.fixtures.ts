/*
 * Supplies the goal field stories with mocked answers and a common set of arguments, which each
 * story can override.
 */
import { GET_SAVINGS_GOAL_ACCOUNT, GET_SAVINGS_GOALS } from '@/screens/savingsGoals/shared/documents';
import { CategoryGroupType } from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';

/**
 * One goal and one account answer the queries. The account's id is also that of the transaction's
 * account below.
 */
export const goalFieldMocks = [
  mockAnswer(GET_SAVINGS_GOALS, { savingsGoals: [{ id: 'goal-1', name: 'New kitchen' }] }),
  mockAnswer(GET_SAVINGS_GOAL_ACCOUNT, { account: { id: 'account-1' } }),
];

/** An expense from a checking account, without a goal. */
export const goalFieldArgs = {
  transactionId: 'txn-1',
  transactionAccount: { id: 'account-1', type: { name: 'depository' } },
  categoryGroupType: CategoryGroupType.EXPENSE,
  amount: -42.5,
  isTransactionLinkingEnabled: true,
  savingsGoalId: null,
  savingsGoalAccountId: null,
};
