import type { Feature } from '../frame/feature.ts';
import { followChoice, pauseWhileClosed } from './pauses.ts';
import { resolvers } from './resolvers.ts';
import { migrations } from './tables.ts';

export const debtPaydown: Feature = {
  name: 'debtPaydown',
  migrations,
  topics: {
    debtPaydownBudget: ['budget'],
    debtPaydownPause: ['budget'],
  },
  resolvers,
  async onAccountUpdated(scope, accountId, { deactivatedAt, excludeFromDebtPaydown: isLeftOut }, before) {
    if (before.closedOn && deactivatedAt === null) await pauseWhileClosed(scope, accountId, before.closedOn);
    if (typeof isLeftOut === 'boolean' && isLeftOut !== before.excludeFromDebtPaydown) {
      await followChoice(scope, accountId, isLeftOut);
    }
  },
  flags: { 'feat-savings-goals-debt-paydown-in-budget': { treatment: 'on' } },
};
