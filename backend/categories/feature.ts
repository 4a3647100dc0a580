import type { Feature } from '../frame/feature.ts';
import { addDefaultCategories } from './categories.ts';
import { resolvers } from './resolvers.ts';
import { migrations } from './tables.ts';

export const categories: Feature = { name: 'categories', migrations, resolvers, setUpHousehold: addDefaultCategories };
