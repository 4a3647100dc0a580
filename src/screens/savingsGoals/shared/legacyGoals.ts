/*
 * Derives from the migration query's answer whether a household has moved to savings goals and
 * what is left to move. A goal counts as left while it has no new id and is neither archived nor
 * completed.
 */
import type { Common_LegacyGoalsMigrationQueryQuery as MigrationAnswer } from '@common/generated/graphql';

type LegacyGoal = NonNullable<MigrationAnswer['legacyGoalsMigrationData']>[number];

const isLegacyGoalMigrated = (goal: LegacyGoal): goal is LegacyGoal & { newGoalId: string } => !!goal.newGoalId;

const isStillPursued = (goal: LegacyGoal) => !goal.newGoalId && !goal.archivedAt && !goal.completedAt;

/** An earlier save-up goal that the update to savings goals would carry over. */
const isLegacyGoalMigratable = (goal: LegacyGoal) => goal.type === 'asset' && isStillPursued(goal);

/**
 * Open debt goals also bring up the migration flow, but they don't count towards
 * `hasActiveSavingsGoals`.
 */
const isLegacyDebtGoalMigratable = (goal: LegacyGoal) => goal.type === 'debt' && isStillPursued(goal);

export function getLegacyGoalsState(answer: MigrationAnswer | undefined) {
  // Before an answer the fields are undefined and the flags false, so `hasMigrated` means "no"
  // only once `loading` is false. An empty list counts as migrated, a missing one doesn't.
  const { legacyGoalsMigrationData, debtAccounts, migratedToSavingsGoals } = answer ?? {};
  const goals = legacyGoalsMigrationData ?? [];
  const hasActiveSavingsGoals = goals.some(isLegacyGoalMigratable);

  return {
    loading: !answer,
    legacyGoalsMigrationData,
    debtAccounts,
    hasActiveSavingsGoals,
    // A household without earlier goals has nothing to move.
    migratedToSavingsGoals,
    hasMigrated: !!migratedToSavingsGoals || legacyGoalsMigrationData?.length === 0,
    newlyCreatedGoalIds: goals.filter(isLegacyGoalMigrated).map(({ newGoalId }) => newGoalId),
    shouldShowMigrationFlow: hasActiveSavingsGoals || goals.some(isLegacyDebtGoalMigratable),
    hasDebtAccounts: !!debtAccounts?.length,
    hasEnabledDebtPaydownAccounts: !!debtAccounts?.some((account) => account.excludeFromDebtPaydown === false),
  };
}
