import type { ApolloCache } from '@apollo/client';

/** Some lists are read cache first, so also those that no screen shows just now must be asked for again. */
export function evictCategoryLists(cache: ApolloCache) {
  cache.evict({ fieldName: 'categories' });
  cache.evict({ fieldName: 'categoryGroups' });
}
