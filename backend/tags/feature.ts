import type { Feature } from '../frame/feature.ts';
import { resolvers } from './resolvers.ts';
import { migrations } from './tables.ts';
import { addDefaultTags } from './tags.ts';

export const tags: Feature = { name: 'tags', migrations, resolvers, setUpHousehold: addDefaultTags };
