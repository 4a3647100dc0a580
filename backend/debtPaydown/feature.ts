import type { Feature } from '../frame/feature.ts';
import { resolvers } from './resolvers.ts';
import { migrations } from './tables.ts';

export const debtPaydown: Feature = {
  name: 'debtPaydown',
  migrations,
  resolvers,
  flags: { 'feat-savings-goals-debt-paydown-in-budget': { treatment: 'on' } },
};
