/*
 * Builds goals and account allocations with steady values for use as sample data.
 */
import { mockAccount, mockGoalAccountAllocation, mockGoalV2 } from '@common/mocks/factories';
import { mockAssets } from '@common/mocks/mockAssets';
import { GoalType } from '@common/lib/savingsGoals/goalKinds';

/**
 * The display name doubles as the account id, so a repeated name gives two allocations with the
 * same account id.
 */
export const allocateFrom = (...names: string[]) =>
  names.map((displayName) =>
    mockGoalAccountAllocation({
      account: mockAccount({ id: displayName, displayName, logoUrl: null, institution: null }),
      currentMonthChange: { percent: 2, amount: 500 },
    }),
  );

/**
 * Overrides are spread last and win. The defaults agree, 28,000 of 50,000 being 56 percent, but
 * completionPercent isn't worked out again when an amount is overridden.
 */
export const makeEarlierGoal = (goal: Parameters<typeof mockGoalV2>[0] = {}) =>
  mockGoalV2({
    name: 'House Down Payment',
    priority: 1,
    type: GoalType.Asset,
    defaultName: null,
    imageStorageProvider: 'local',
    imageStorageProviderId: mockAssets.HOUSE,
    targetAmount: 50_000,
    startingAmount: 0,
    currentAmount: 28_000,
    completionPercent: 56,
    completedAt: null,
    archivedAt: null,
    accountAllocations: allocateFrom('Savings'),
    ...goal,
  });
