import type { Feature } from '../frame/feature.ts';
import { resolvers } from './resolvers.ts';
import { categoryReferences } from './rollovers.ts';
import { addSampleBudget } from './sample.ts';
import { migrations } from './tables.ts';

export const budget: Feature = {
  name: 'budget',
  migrations,
  resolvers,
  addSample: addSampleBudget,
  references: { category: categoryReferences },
};
