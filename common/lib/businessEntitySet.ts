import type { BusinessEntitySetInput } from '@common/generated/graphql';

/** Stands in place of an entity's id for what belongs to no business. */
export const BUSINESS_ENTITY_NONE_VALUE = 'business_entity_none';
export const BUSINESS_ENTITY_NONE_LABEL = 'None';
export const BUSINESS_ENTITY_HOUSEHOLD_LABEL = 'Household';

/** Nothing for an empty choice, which a query reads as "every business and the household". */
export function convertBusinessEntitySetArrayToInput(
  values?: readonly string[] | null,
): BusinessEntitySetInput | undefined {
  if (!values?.length) return undefined;
  return {
    includeUnassigned: values.includes(BUSINESS_ENTITY_NONE_VALUE),
    businessEntityIds: values.filter((value) => value && value !== BUSINESS_ENTITY_NONE_VALUE),
  };
}

export function convertBusinessEntitySetInputToArray(input?: BusinessEntitySetInput | null): string[] | undefined {
  const values = [input?.includeUnassigned ? BUSINESS_ENTITY_NONE_VALUE : [], input?.businessEntityIds ?? []].flat();
  return values.length > 0 ? values : undefined;
}

/** A business's label, marked when it is the default. Null means no business, for the value and for the default. */
export function formatBusinessEntityLabel(value: string | null, label: string, defaultId?: string | null) {
  const isDefault =
    defaultId !== undefined && (defaultId ?? BUSINESS_ENTITY_NONE_VALUE) === (value ?? BUSINESS_ENTITY_NONE_VALUE);
  return isDefault ? `${label} (default)` : label;
}
