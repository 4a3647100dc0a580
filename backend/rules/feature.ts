/*
 * Ties the rules into the frame as one object of hooks. The hooks for added and waiting
 * transactions both lead to runRules, while changes to goals and merchant names reach the stored
 * rules through followGoal and followNames.
 */
import type { Feature, References } from '../frame/feature.ts';
import { followNames } from './followingNames.ts';
import { resolvers } from './resolvers.ts';
import { deleteRule, followGoal, ruleReferences } from './rules.ts';
import { applyToRest, followBookings, runRules } from './running.ts';
import { findShares } from './splitting.ts';
import { addSampleRules } from './sample.ts';
import { migrations } from './tables.ts';

declare module '../frame/feature.ts' {
  interface ReferencesTo {
    rule?: References;
  }
}

/** Transactions that sort themselves. */
export const rules: Feature = {
  name: 'rules',
  migrations,
  topics: {
    rule: ['rules'],
  },
  jobs: [applyToRest],
  resolvers,
  takesBack: { createTransactionRuleV2: deleteRule },
  addSample: addSampleRules,
  references: ruleReferences,
  onTransactionsAdded: runRules,
  beforeBooked: followBookings,
  findShares,
  // Waiting transactions pass through the same function as added ones; only the third argument
  // tells runRules which case it has.
  onTransactionsWaiting: (scope, ids) => runRules(scope, ids, 'firstImport'),
  onGoalUpdated: followGoal,
  beforeNamesChange: followNames,
};
