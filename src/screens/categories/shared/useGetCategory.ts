/*
 * Runs its own query for the category list and finds entries in it by id, for one given category
 * and through a returned look-up.
 */
import { useCallback } from 'react';
import { useQuery, type QueryOptions } from '@/lib/graphQl/useQuery';
import type { GetCategoriesQuery, GetCategoriesQueryVariables } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { GET_CATEGORIES } from './documents';

/** Looks categories up by id, from the cache where it can. */
export function useGetCategory(
  categoryId?: Maybe<string>,
  options?: QueryOptions<GetCategoriesQuery, GetCategoriesQueryVariables>,
) {
  // The options are spread last, so a caller's fetchPolicy wins over cache-first.
  const { data, isLoadingInitialData } = useQuery(GET_CATEGORIES, { fetchPolicy: 'cache-first', ...options });
  const categories = data?.categories;
  // Before the list has arrived, the look-up gives undefined, just as for an unknown id.
  const getCategory = useCallback((id: Maybe<string>) => categories?.find((each) => each.id === id), [categories]);

  return { category: getCategory(categoryId), getCategory, isLoadingInitialData };
}
