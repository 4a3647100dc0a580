import type { OwnershipSetInput } from '@common/generated/graphql';

/** Stands in place of a member's id for what the household owns jointly. */
export const OWNERSHIP_SHARED_VALUE = 'ownership_shared';

/** Nothing for an empty choice, which a query reads as "every owner". */
export function convertOwnershipSetArrayToInput(values?: readonly string[] | null): OwnershipSetInput | undefined {
  if (!values?.length) return undefined;
  return {
    includeJointlyOwned: values.includes(OWNERSHIP_SHARED_VALUE),
    userIds: values.filter((value) => value && value !== OWNERSHIP_SHARED_VALUE),
  };
}
