/** What a member who isn't the owner tried to do. */
export const OwnerRestrictedAccessMessageVariant = {
  AddMember: 'addMember',
  RemoveMember: 'removeMember',
  RemoveInvite: 'removeInvite',
  AddAccessGrant: 'addAccessGrant',
  RevokeAccessGrant: 'revokeAccessGrant',
} as const;

export type OwnerRestrictedVariant =
  (typeof OwnerRestrictedAccessMessageVariant)[keyof typeof OwnerRestrictedAccessMessageVariant];
