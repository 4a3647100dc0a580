import type { Context } from '../frame/context.ts';
import type { Feature } from '../frame/feature.ts';
import { readUpdate } from '../earlierGoals/updateState.ts';
import { carryGoalsOver, completeUpdate, startUpdate, takeBack } from './update.ts';

/** Turns a household's earlier goals into savings goals. */
export const goalsUpdate: Feature = {
  name: 'goalsUpdate',
  jobs: [carryGoalsOver],
  flags: {
    'show-goals-v2-to-v3-migration-flow-mobile': { treatment: 'on' },
    'feat-savings-goals-require-migration': { treatment: 'off' },
  },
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
