/*
 * Turns the filters of a tapped chart element into chips that have a name and know what their
 * removal takes away. Ids are looked up through cached queries, each skipped while no filter needs
 * it, and the results are joined into one memoized list in a fixed order. The filtersToRemove of a
 * chip has the shape that removeQuickViewFilterValues expects, so a chip can be handed back to the
 * quick filter as it is.
 */
import { compact } from 'es-toolkit';
import { useMemo } from 'react';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useBusinessEntities } from '@/screens/businessEntities/shared/useBusinessEntities';
import { useCategories } from '@/screens/categories/shared/useCategories';
import { BUDGET_VARIABILITY_TO_TITLE_MAPPING } from '@common/constants/budget';
import { Common_GetMerchantDocument } from '@common/generated/graphql';
import { BUSINESS_ENTITY_HOUSEHOLD_LABEL } from '@common/lib/businessEntitySet';
import { formatBucketLabel } from './formatBucketLabel';
import type { QuickViewFilters } from './useReportsQuickFilter';

export interface QuickViewFilterDisplayItem {
  /**
   * Starts with the kind of filter, so a category and a merchant with the same id don't collide in
   * one list.
   */
  key: string;
  name: string;
  icon?: string;
  logoUrl?: string | null;
  color?: string | null;
  /** What a press on the chip takes away. */
  filtersToRemove: QuickViewFilters;
}

function useMerchant(id?: string) {
  // The empty id only satisfies the type of the variables: without an id the query is skipped.
  const { data } = useQuery(Common_GetMerchantDocument, {
    variables: { id: id ?? '' },
    fetchPolicy: 'cache-first',
    skip: !id,
  });
  // While another merchant loads, the answer is still the one before.
  return data?.merchant?.id === id ? data?.merchant : undefined;
}

/** One chip for each narrowing. What isn't known yet by its name has none. */
export function useQuickViewFilterDisplayItems({
  startDate,
  endDate,
  categories,
  categoryGroups,
  merchants,
  budgetVariability,
  businessEntitySet,
}: QuickViewFilters): QuickViewFilterDisplayItem[] {
  // One lookup serves both lists, so it runs as soon as either of them is there.
  const { getCategory, getCategoryGroup } = useCategories({
    fetchPolicy: 'cache-first',
    skip: !categories && !categoryGroups,
  });
  // Only the first merchant is looked up and gets a chip; further ids would still filter, but
  // without one.
  const merchant = useMerchant(merchants?.[0]);
  const businessEntityIds = businessEntitySet?.businessEntityIds ?? [];
  const { businessEntities } = useBusinessEntities({ skip: businessEntityIds.length === 0 });
  // The household has a chip only when no business stands beside it. With the ids ['shop'] and
  // includeUnassigned true there is just the chip of the shop. Removing that chip leaves no ids
  // and includeUnassigned true, and then the household chip takes its place.
  const isHouseholdOnly = Boolean(businessEntitySet?.includeUnassigned) && businessEntityIds.length === 0;

  // A date chip needs both ends and removes both at once. Ids that the lookups don't find are
  // dropped by compact, and since the lookup functions are dependencies, the chips are built again
  // when those functions change. Each business chip removes its own id with includeUnassigned
  // false, which leaves the household part of the selection untouched.
  return useMemo(
    () => [
      ...(startDate && endDate
        ? [
            {
              key: `date-range-${startDate}-${endDate}`,
              name: formatBucketLabel(startDate, endDate),
              filtersToRemove: { startDate, endDate },
            },
          ]
        : []),
      ...compact((categories ?? []).map(getCategory)).map(({ id, name, icon }) => ({
        key: `category-${id}`,
        name,
        icon,
        filtersToRemove: { categories: [id] },
      })),
      ...compact((categoryGroups ?? []).map(getCategoryGroup)).map(({ id, name }) => ({
        key: `category-group-${id}`,
        name,
        filtersToRemove: { categoryGroups: [id] },
      })),
      ...(merchant
        ? [
            {
              key: `merchant-${merchant.id}`,
              name: merchant.name,
              logoUrl: merchant.logoUrl,
              filtersToRemove: { merchants: [merchant.id] },
            },
          ]
        : []),
      ...(budgetVariability
        ? [
            {
              key: `budget-variability-${budgetVariability}`,
              name: BUDGET_VARIABILITY_TO_TITLE_MAPPING[budgetVariability],
              filtersToRemove: { budgetVariability },
            },
          ]
        : []),
      ...businessEntities
        .filter(({ id }) => businessEntitySet?.businessEntityIds?.includes(id))
        .map(({ id, name, logoUrl, color }) => ({
          key: `business-entity-${id}`,
          name,
          logoUrl,
          color,
          filtersToRemove: { businessEntitySet: { businessEntityIds: [id], includeUnassigned: false } },
        })),
      ...(isHouseholdOnly
        ? [
            {
              key: 'business-entity-household',
              name: BUSINESS_ENTITY_HOUSEHOLD_LABEL,
              filtersToRemove: { businessEntitySet: { businessEntityIds: [], includeUnassigned: true } },
            },
          ]
        : []),
    ],
    [
      startDate,
      endDate,
      categories,
      categoryGroups,
      merchant,
      budgetVariability,
      businessEntities,
      businessEntitySet,
      isHouseholdOnly,
      getCategory,
      getCategoryGroup,
    ],
  );
}
