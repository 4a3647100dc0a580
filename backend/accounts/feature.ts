import type { Feature } from '../frame/feature.ts';
import { resolvers } from './resolvers.ts';
import { addSampleAccounts } from './sample.ts';
import { followSampleTransactions } from './sampleBalances.ts';
import { migrations } from './tables.ts';

export const accounts: Feature = {
  name: 'accounts',
  migrations,
  resolvers,
  flags: {
    'feat-account-credit_limit-web_mobile': { treatment: 'on' },
    'exp-milestone-sharing-mobile': { treatment: 'VA' },
  },
  addSample: addSampleAccounts,
  finishSample: followSampleTransactions,
};
