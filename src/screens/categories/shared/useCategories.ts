/*
 * Reads categories and groups with one query and hands back the whole query result, the two lists
 * and look-ups by id over them.
 */
import { useCallback } from 'react';
import { useQuery, type QueryOptions } from '@/lib/graphQl/useQuery';
import type { Mobile_GetCategoriesQuery, Mobile_GetCategoriesQueryVariables } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { CATEGORIES_QUERY } from './documents';

export type Category = Mobile_GetCategoriesQuery['categories'][number];
export type CategoryGroup = Mobile_GetCategoriesQuery['categoryGroups'][number];

/**
 * One shared object, so the empty lists keep their identity between renders and the memoised
 * look-ups below don't change while there is no data.
 */
const NOTHING_YET: Mobile_GetCategoriesQuery = { categories: [], categoryGroups: [] };

/** The household's categories and their groups, with look-ups by id. */
export function useCategories(options?: QueryOptions<Mobile_GetCategoriesQuery, Mobile_GetCategoriesQueryVariables>) {
  const result = useQuery(CATEGORIES_QUERY, options);
  const { categories, categoryGroups } = result.data ?? NOTHING_YET;

  // An id that is null or matches nothing gives undefined.
  const getCategory = useCallback((id: Maybe<string>) => categories.find((each) => each.id === id), [categories]);
  const getCategoryGroup = useCallback(
    (id: Maybe<string>) => categoryGroups.find((each) => each.id === id),
    [categoryGroups],
  );

  return { ...result, categories, categoryGroups, getCategory, getCategoryGroup };
}
