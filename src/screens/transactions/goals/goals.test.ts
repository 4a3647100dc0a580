/*
 * Tests the rules behind the goal choices without rendering anything: which goals can be chosen,
 * when spending is external, which account a link uses, and what the bulk form lists and refuses.
 * The first and third tests share one set of three goals, built so that each goal stands for a
 * different case.
 */
import { NO_CHANGE_VALUE } from '@common/constants/bulkEdit';
import { CategoryGroupType } from '@common/generated/graphql';
import { answerDocument } from '@common/mocks/answerDocument';
import { GET_SAVINGS_GOALS } from '@/screens/savingsGoals/shared/documents';
import { DEFAULT_NO_GOAL_LABEL } from '@common/lib/savingsGoals/linking';
import { buildBulkGoalSections, validateGoalLink, type LinkingEligibility } from './bulkGoal';
import { getGoalChoices, isExternalSpending, type Goal } from './goalChoices';
import { getLinkAccountId } from './useLinkTransactionToGoal';

const { EXPENSE, INCOME } = CategoryGroupType;

/**
 * Puts 50 into each account named. Without arguments the goal holds no money anywhere.
 */
const holds = (...accountIds: string[]) => ({
  allocationAmountsByAccount: accountIds.map((id) => ({ totalAmount: 50, account: { id } })),
});
/**
 * The car has money in one account, the trip has none, and the old goal has money but is archived.
 */
const { savingsGoals } = answerDocument(GET_SAVINGS_GOALS, {
  savingsGoals: [
    { id: 'car', name: 'Car', priority: 2, archivedAt: null, currentBalance: 50, ...holds('savings') },
    { id: 'trip', name: 'Trip', priority: 1, archivedAt: null, currentBalance: 0, ...holds() },
    { id: 'old', name: 'Old', priority: 3, archivedAt: '2025-01-01T00:00:00Z', ...holds('savings') },
  ],
});
const car = savingsGoals.find(({ id }) => id === 'car') as Goal;

test.each([
  // group type, paid from, stored goal, goals that can't be chosen, whether the car is paid from elsewhere
  [EXPENSE, 'card', null, ['trip'], true],
  [EXPENSE, 'savings', null, ['trip'], false],
  [EXPENSE, 'card', 'trip', [], true],
  [INCOME, 'checking', null, [], false],
])(
  '%s paid from %s, linked to %s',
  (categoryGroupType, transactionAccountId, initialSavingsGoalId, disabled, isExternal) => {
    const purchase = { categoryGroupType, transactionAccountId, initialSavingsGoalId };
    const choices = getGoalChoices(savingsGoals, purchase);
    // The trip has priority 1 and the car 2, so the trip comes first although it is listed second.
    // The archived goal is missing in every case.
    expect(choices.map(({ goal }) => goal.id)).toEqual(['trip', 'car']);
    // Without money the trip is disabled for an expense, unless it is the stored goal. For income
    // nothing is disabled.
    expect(choices.filter((choice) => choice.disabled).map(({ goal }) => goal.id)).toEqual(disabled);
    // The car's money is in "savings", so an expense paid from "card" is external and one from
    // "savings" isn't. Income never is.
    expect(isExternalSpending(car, purchase)).toBe(isExternal);
  },
);

test('only spending is tracked in another account than its own', () => {
  const link = (categoryGroupType: CategoryGroupType, chosen?: string) =>
    getLinkAccountId({ transactionAccountId: 'card', categoryGroupType }, chosen);
  // An expense uses the chosen account and falls back to its own, "card". For income the chosen
  // account is ignored.
  expect([link(EXPENSE, 'savings'), link(EXPENSE), link(INCOME, 'savings')]).toEqual(['savings', 'card', 'card']);
});

test('the bulk choice lists the active goals by priority after "No change" and "No goal"', () => {
  const [first, second] = buildBulkGoalSections(savingsGoals);
  expect(first?.data.map(({ value }) => value)).toEqual([NO_CHANGE_VALUE, DEFAULT_NO_GOAL_LABEL]);
  expect(second?.data.map(({ title, subtitle }) => [title, subtitle])).toEqual([
    ['Trip', '$0.00 available to spend'],
    ['Car', '$50.00 available to spend'],
  ]);
  // Without goals, the section with the two fixed choices is the one that remains.
  expect(buildBulkGoalSections([])).toHaveLength(1);
});

test.each([
  // message, chosen goal, chosen account, what is known
  [undefined, undefined, undefined, {}],
  [undefined, DEFAULT_NO_GOAL_LABEL, undefined, {}],
  ['Checking eligibility…', 'car', undefined, { goalId: 'car', isLoading: true }],
  ['Checking eligibility…', 'car', 'savings', { goalId: 'trip', externalSpendCount: 2 }],
  [
    'Please select an account to reconcile external spending.',
    'car',
    undefined,
    { goalId: 'car', externalSpendCount: 2 },
  ],
  [undefined, 'car', 'savings', { goalId: 'car', externalSpendCount: 2 }],
  [undefined, 'car', undefined, { goalId: 'car' }],
])('the bulk form says "%s" to the goal %s with the account %s', (message, savingsGoalId, accountId, known) => {
  // Each row states just what differs from an answer that has loaded and found nothing. The known
  // values come last, so they override these defaults.
  const eligibility: LinkingEligibility = {
    isLoading: false,
    ineligibleCountForGoalLinking: 0,
    externalSpendCount: 0,
    ...known,
  };
  const choice = { savingsGoalId, savingsGoalReconciliationAccountId: accountId };
  // An expected undefined means that the choice passes. In the fourth row the account is set, yet
  // the answer is about "trip", so the check still asks to wait.
  expect(validateGoalLink(choice, eligibility).savingsGoalReconciliationAccountId).toBe(message);
});
