import type { Context, Scope } from '../frame/context.ts';
import type { Feature } from '../frame/feature.ts';
import { readUpdate } from '../earlierGoals/updateState.ts';
import { migrations } from './tables.ts';
import { carryGoalsOver, completeUpdate, dropNewGoal, startUpdate, takeBack } from './update.ts';

declare module '../frame/feature.ts' {
  interface Feature {
    /** An earlier goal is gone for good, and a savings goal may have its place. Only these accounts served it. */
    onGoalUpdated?: (
      scope: Scope,
      goal: { id: string; newGoalId: string | null; accountIds: string[] },
    ) => Promise<void>;
  }
}

/** Turns a household's earlier goals into savings goals. */
export const goalsUpdate: Feature = {
  name: 'goalsUpdate',
  migrations,
  topics: {
    goalsUpdate: ['goals'],
  },
  jobs: [carryGoalsOver],
  flags: {
    'show-goals-v2-to-v3-migration-flow-mobile': { treatment: 'on' },
    'feat-savings-goals-require-migration': { treatment: 'off' },
  },
  beforeEarlierGoalEnds: dropNewGoal,
  references: { savingsGoal: { count: () => Promise.resolve(0), move: takeBack } },
  resolvers: {
    Query: {
      async savingsGoalMigrationStatus(_: unknown, _args: unknown, context: Context) {
        const update = await readUpdate(context);
        return update?.status ? { status: update.status, errorMessage: update.errorMessage } : null;
      },
    },
    Mutation: {
      async dispatchSavingsGoalMigration(_: unknown, _args: unknown, context: Context) {
        await startUpdate(context);
        return { success: true };
      },
      async completeSavingsGoalsMigration(_: unknown, _args: unknown, context: Context) {
        await completeUpdate(context);
        return { success: true };
      },
    },
  },
};
