import type { Scope } from '../frame/context.ts';
import type { Feature, References } from '../frame/feature.ts';
import { resolvers } from './resolvers.ts';
import { addSampleGoals } from './sample.ts';
import type { EarlierGoal } from './earlierGoals.ts';
import { migrations } from './tables.ts';
import { onTransactionsAdded, onTransactionsChanged } from './transactionLinks.ts';

declare module '../frame/feature.ts' {
  interface ReferencesTo {
    earlierGoal?: References;
  }
  interface Sample {
    /** With goals of the kind that came before savings goals. */
    earlierGoals?: boolean;
  }
  interface Feature {
    /** Called before an earlier goal is completed, archived or deleted. */
    beforeEarlierGoalEnds?: (scope: Scope, goal: EarlierGoal) => Promise<void>;
  }
}

/** The goals that households had before savings goals. Only one that hasn't been updated yet sees them. */
export const earlierGoals: Feature = {
  // Under another name, the migrations that data folders have already seen would run again.
  name: 'goals',
  migrations,
  topics: {
    earlierGoal: ['goals'],
    earlierGoalAllocation: ['goals'],
    earlierGoalPlan: ['goals'],
  },
  resolvers,
  finishSample: addSampleGoals,
  onTransactionsAdded,
  onTransactionsWaiting: onTransactionsAdded,
  onTransactionsChanged,
};
