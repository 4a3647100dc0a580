import type { Feature } from '../frame/feature.ts';
import { followAccount, releaseFrom, userReferences } from './assignments.ts';
import { categoryReferences } from './categoryReferences.ts';
import { merchantReferences } from './merchantList.ts';
import { resolvers } from './resolvers.ts';
import { addSampleTransactions } from './sample/addSample.ts';
import { migrations } from './tables.ts';

export const transactions: Feature = {
  name: 'transactions',
  flags: { 'feat-custom-date-range-filters-mobile': { treatment: 'on' } },
  migrations,
  resolvers,
  addSample: addSampleTransactions,
  onAccountReassigned: followAccount,
  references: {
    category: categoryReferences,
    merchant: merchantReferences,
    user: userReferences,
    businessEntity: releaseFrom('businessEntityId'),
  },
};
