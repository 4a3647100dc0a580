import type { Feature } from '../frame/feature.ts';
import { followChoice } from './pauses.ts';
import { resolvers } from './resolvers.ts';
import { migrations } from './tables.ts';

export const debtPaydown: Feature = {
  name: 'debtPaydown',
  migrations,
  resolvers,
  onAccountUpdated: (scope, accountId, { excludeFromDebtPaydown }) =>
    followChoice(scope, accountId, excludeFromDebtPaydown),
  flags: { 'feat-savings-goals-debt-paydown-in-budget': { treatment: 'on' } },
};
