import type { BusinessEntitySetInput } from '@common/generated/graphql';

/** Stands in place of an entity's id for what belongs to no business. */
export const BUSINESS_ENTITY_NONE_VALUE = 'business_entity_none';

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
