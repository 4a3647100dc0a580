/*
 * Sorts businesses and turns them into the option shapes that pickers and filters use. The
 * builders only rearrange what they are given and leave the input arrays untouched.
 */
import type { BusinessEntitySummaryFragment } from '@common/generated/graphql';
import { BUSINESS_ENTITY_NONE_LABEL, BUSINESS_ENTITY_NONE_VALUE } from '@common/lib/businessEntitySet';
import type { FilterOption } from '@common/lib/filterOptions';

export type BusinessEntityOption = { value: string; label: string; logoUrl?: string | null; color?: string | null };
export type NoneOptionSettings = { includeNoneOption?: boolean; noneOptionLabel?: string };

export function getSortedBusinessEntities<Entity extends { name: string }>(entities: readonly Entity[]) {
  // Copies first, because sort works in place and the input is readonly.
  return [...entities].sort((a, b) => a.name.localeCompare(b.name));
}

export function getSortedBusinessEntitiesHouseholdFirst<Entity extends { id: string; name: string }>(
  entities: readonly Entity[],
) {
  const rank = ({ id }: Entity) => (id === BUSINESS_ENTITY_NONE_VALUE ? 0 : 1);
  // The second sort is stable, so it moves the household to the front and keeps the rest by name:
  // "Art", household, "Zoo" becomes household, "Art", "Zoo". It may sort in place because the
  // first sort has returned a fresh array.
  return getSortedBusinessEntities(entities).sort((a, b) => rank(a) - rank(b));
}

/** The option for no business, then the businesses by name. */
export function buildBusinessEntityOptions(
  entities: readonly Omit<BusinessEntitySummaryFragment, '__typename'>[],
  { includeNoneOption = true, noneOptionLabel = BUSINESS_ENTITY_NONE_LABEL }: NoneOptionSettings = {},
): BusinessEntityOption[] {
  const none = { value: BUSINESS_ENTITY_NONE_VALUE, label: noneOptionLabel, logoUrl: null, color: null };
  const options = getSortedBusinessEntities(entities).map(({ id, name, logoUrl, color }) => ({
    value: id,
    label: name,
    logoUrl,
    color,
  }));
  // The option for no business stays out of the sort, so its label does not affect its place.
  return includeNoneOption ? [none, ...options] : options;
}

/** A business as the filters of the accounts, transactions and reports take it. */
export const getBusinessEntityFilterOption = ({
  id,
  name,
  logoUrl,
  color,
}: Omit<BusinessEntitySummaryFragment, '__typename'>): FilterOption => ({
  value: id,
  title: name,
  fields: { value: id, label: name, logoUrl, color },
});
