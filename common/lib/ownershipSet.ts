import type { OwnershipSetInput } from '@common/generated/graphql';

/** Stands in place of a member's id for what the household owns jointly. */
export const OWNERSHIP_SHARED_VALUE = 'ownership_shared';
export const OWNERSHIP_SHARED_LABEL = 'Shared';

/** Nothing for an empty choice, which a query reads as "every owner". */
export function convertOwnershipSetArrayToInput(values?: readonly string[] | null): OwnershipSetInput | undefined {
  if (!values?.length) return undefined;
  return {
    includeJointlyOwned: values.includes(OWNERSHIP_SHARED_VALUE),
    userIds: values.filter((value) => value && value !== OWNERSHIP_SHARED_VALUE),
  };
}

export function convertOwnershipSetInputToArray(input?: OwnershipSetInput | null): string[] | undefined {
  const values = [input?.includeJointlyOwned ? OWNERSHIP_SHARED_VALUE : [], input?.userIds ?? []].flat();
  return values.length > 0 ? values : undefined;
}

/** An owner's label, marked when it is the default. Null means shared, for the value and for the default. */
export function formatOwnershipLabel(value: string | null, label: string, defaultOwnerId?: string | null) {
  const owner = value ?? OWNERSHIP_SHARED_VALUE;
  const text = owner === OWNERSHIP_SHARED_VALUE ? OWNERSHIP_SHARED_LABEL : label;
  const isDefault = defaultOwnerId !== undefined && (defaultOwnerId ?? OWNERSHIP_SHARED_VALUE) === owner;
  return isDefault ? `${text} (default)` : text;
}
