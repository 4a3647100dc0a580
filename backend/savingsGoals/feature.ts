import { SINCE_EVER } from '../../common/rules/accountTypes.ts';
import type { Feature, References } from '../frame/feature.ts';
import { followAccount, writeOffAccount } from './accountLinks.ts';
import { linkArrived } from './arrivals.ts';
import { loadHeld } from './accountMoney.ts';
import { deleteGoal } from './editing.ts';
import { feedbackRoutes } from './feedbackPage.ts';
import { deleteMove } from './moves.ts';
import { resolvers } from './resolvers.ts';
import { addSampleGoals } from './sample.ts';
import { migrations } from './tables.ts';
import { followTransactions, forgetTransactions, linkTransactions, settleWith } from './transactionLinks.ts';

declare module '../frame/feature.ts' {
  interface ReferencesTo {
    savingsGoal?: References;
  }
}

export const savingsGoals: Feature = {
  name: 'savingsGoals',
  migrations,
  topics: {
    savingsGoal: ['goals'],
    savingsGoalEvent: ['goals', 'transactions'],
    savingsGoalLink: ['goals'],
    savingsGoalPlan: ['goals'],
    savingsGoalCover: ['goals', 'transactions'],
    savingsGoalCoveredEvent: ['goals'],
  },
  resolvers,
  takesBack: {
    createSavingsGoals: deleteGoal,
    createSavingsGoalContribution: deleteMove,
    createSavingsGoalWithdrawal: deleteMove,
  },
  routes: feedbackRoutes,
  flags: {
    'feat-goals-v3-web_mobile': { treatment: 'on' },
    'feat-savings-goals-transaction-linking': { treatment: 'on' },
    'feat-savings-goals-growth-rates': { treatment: 'on' },
    'feat-savings-goals-bulk-linking': { treatment: 'on' },
    'feat-savings-goals-enable-crypto-accounts': { treatment: 'on' },
    'feat-show-beta-messaging-goals-v3-mobile': { treatment: 'off' },
  },
  finishSample: addSampleGoals,
  async onTransactionsAdded(scope, ids, cause) {
    if (cause === 'firstImport') await linkArrived(scope);
    await settleWith(scope, ids);
  },
  onTransactionsChanged: followTransactions,
  beforeTransactionsDeleted: forgetTransactions,
  onAccountChanged: followAccount,
  onAccountRestored: followAccount,
  async onGoalChosen(scope, ids, choice) {
    await linkTransactions(scope, ids, { ...choice, skipUnsupported: true });
  },
  references: {
    account: {
      count: async (scope, id) => (await loadHeld(scope, id)).length,
      move: (scope, id) => writeOffAccount(scope, id, SINCE_EVER),
    },
  },
};
