/*
 * Holds two card fields, for the owner and the business of a transaction, built alike. Each opens
 * a selection screen, turns the chosen option into an object or null, and passes it to `update`.
 * Each draws nothing where there is no real choice to make.
 */
import { BusinessEntityLogo } from '@/screens/businessEntities/shared/BusinessEntityLogo';
import { useAreBusinessesOn } from '@/screens/businessEntities/shared/useAreBusinessesOn';
import { useSelectBusinessEntityScreen } from '@/screens/businessEntities/shared/useSelectBusinessEntityScreen';
import { OwnershipAvatar } from '@/screens/household/shared/OwnershipAvatar';
import { useHouseholdUsers } from '@/screens/household/shared/useHouseholdUsers';
import { useSelectOwnershipScreen } from '@/screens/household/shared/useSelectOwnershipScreen';
import type { RapidReviewTransactionFormFieldsFragment } from '@common/generated/graphql';
import { BUSINESS_ENTITY_HOUSEHOLD_LABEL, BUSINESS_ENTITY_NONE_VALUE } from '@common/lib/businessEntitySet';
import { OWNERSHIP_SHARED_LABEL, OWNERSHIP_SHARED_VALUE } from '@common/lib/ownershipSet';
import { CardField } from './CardField';
import type { RapidReviewEdits } from './useRapidReviewEdits';

/**
 * `update` takes two forms of the same edit: the ids of the input, and the matching fields as the
 * transaction holds them.
 */
type Props = { transaction: RapidReviewTransactionFormFieldsFragment; update: RapidReviewEdits['update'] };

/** Drawn only where there is more than one member. */
export function CardOwnerField({ transaction: { ownedByUser }, update }: Props) {
  const [{ users }] = useHouseholdUsers();
  const { showSelectOwnershipScreen } = useSelectOwnershipScreen({
    initialOwnerUserId: ownedByUser?.id ?? null,
    onSelectOwner({ value }) {
      // The option for shared ownership matches no member's id, so it ends as null, which the
      // field shows with the shared label and avatar.
      const owner = users.find(({ id }) => id === value) ?? null;
      void update({ ownerUserId: owner?.id ?? null }, { ownedByUser: owner });
    },
  });

  // The return comes after the hooks, since React needs them to run in the same order on each
  // render.
  if (users.length < 2) return null;
  return (
    <CardField
      label="Owner"
      value={ownedByUser?.displayName ?? OWNERSHIP_SHARED_LABEL}
      icon={
        <OwnershipAvatar
          userId={ownedByUser?.id ?? OWNERSHIP_SHARED_VALUE}
          userName={ownedByUser?.displayName}
          userProfilePictureUrl={ownedByUser?.profilePictureUrl}
          showLabel={false}
        />
      }
      onPress={showSelectOwnershipScreen}
    />
  );
}

/** Drawn only where the household has a business. */
export function CardBusinessField({ transaction: { businessEntity }, update }: Props) {
  const isEnabled = useAreBusinessesOn();
  // A transaction without a business gives undefined here, and the field then shows the household
  // label and no logo.
  const { showSelectBusinessEntityScreen, businessEntityOptions } = useSelectBusinessEntityScreen({
    title: 'Change business',
    initialBusinessEntityId: businessEntity?.id,
    // The defaults turn a missing logo or colour into null, so the object made below has no
    // undefined fields.
    onSelectEntity({ value: id, name, logoUrl = null, color = null }) {
      // The option for no business is a value of its own and not an id, so it must become null
      // before it reaches the input.
      const business =
        id === BUSINESS_ENTITY_NONE_VALUE ? null : { __typename: 'BusinessEntity' as const, id, name, logoUrl, color };
      void update({ businessEntityId: business?.id ?? null }, { businessEntity: business });
    },
  });

  // `every` is true for an empty list as well, so the field stays away both without options and
  // with the "none" option alone.
  if (!isEnabled || businessEntityOptions.every(({ value }) => value === BUSINESS_ENTITY_NONE_VALUE)) return null;
  return (
    <CardField
      label="Business"
      value={businessEntity?.name ?? BUSINESS_ENTITY_HOUSEHOLD_LABEL}
      icon={
        businessEntity && (
          <BusinessEntityLogo
            logoUrl={businessEntity.logoUrl}
            color={businessEntity.color}
            size={20}
            iconSize={12}
            borderRadius={6}
          />
        )
      }
      onPress={showSelectBusinessEntityScreen}
    />
  );
}
