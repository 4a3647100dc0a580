import type { Feature, References } from '../frame/feature.ts';
import { resolvers } from './resolvers.ts';
import { migrations } from './tables.ts';
import { addDefaultTags, deleteTag } from './tags.ts';

declare module '../frame/feature.ts' {
  interface ReferencesTo {
    tag?: References;
  }
}

export const tags: Feature = {
  name: 'tags',
  migrations,
  topics: {
    tag: ['tags', 'transactions'],
    transactionTag: ['transactions'],
  },
  resolvers,
  takesBack: { createTransactionTag: deleteTag },
  setUpHousehold: addDefaultTags,
};
