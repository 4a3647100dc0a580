import type { Feature, References } from '../frame/feature.ts';
import { addDefaultCategories } from './categories.ts';
import { deleteCategory } from './deletion.ts';
import { deleteCategoryGroup } from './groups.ts';
import { resolvers } from './resolvers.ts';
import { migrations } from './tables.ts';

declare module '../frame/feature.ts' {
  interface ReferencesTo {
    category?: References;
    categoryGroup?: References;
  }
}

export const categories: Feature = {
  name: 'categories',
  migrations,
  topics: {
    category: ['categories', 'transactions'],
    categoryGroup: ['categories'],
  },
  resolvers,
  takesBack: {
    createCategory: (scope, id) => deleteCategory(scope, id, null),
    createCategoryGroup: (scope, id) => deleteCategoryGroup(scope, id, null),
  },
  setUpHousehold: addDefaultCategories,
};
