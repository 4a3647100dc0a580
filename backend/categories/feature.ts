import type { Feature, References } from '../frame/feature.ts';
import { addDefaultCategories } from './categories.ts';
import { resolvers } from './resolvers.ts';
import { migrations } from './tables.ts';

declare module '../frame/feature.ts' {
  interface ReferencesTo {
    category?: References;
    categoryGroup?: References;
  }
}

export const categories: Feature = { name: 'categories', migrations, resolvers, setUpHousehold: addDefaultCategories };
