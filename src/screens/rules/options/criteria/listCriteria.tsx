/*
 * Adapts four kinds of household records to the shared list condition. Each component loads its
 * options with a hook and passes them on with a subject and a loading flag, while the values and
 * the change handler go through untouched. Owners and businesses are first reshaped into options
 * with two icon sizes and are listed in the order of the options; categories and accounts keep the
 * order in which they were chosen.
 */
import { useMemo } from 'react';
import { useAccountSelectOptions } from '@/screens/accounts/shared/useAccountSelectOptions';
import { BusinessEntityIcon } from '@/screens/businessEntities/shared/BusinessEntityIcon';
import { useBusinessEntityOptions } from '@/screens/businessEntities/shared/useBusinessEntityOptions';
import { useCategorySelectOptions } from '@/screens/categories/shared/useCategorySelectOptions';
import type { Category } from '@/screens/categories/shared/useCategories';
import { OwnershipAvatar } from '@/screens/household/shared/OwnershipAvatar';
import { useOwnershipOptions } from '@/screens/household/shared/useOwnershipOptions';
import { BUSINESS_ENTITY_HOUSEHOLD_LABEL } from '@common/lib/businessEntitySet';
import { ListCriterion } from './ListCriterion';

type Props = { values: readonly string[]; onChange: (values: string[]) => void };

/**
 * The cast relies on the hook storing the category itself in `fields`. The icon is put directly
 * before the title in the summary text.
 */
export function CategoryOptions(props: Props) {
  const { options, isLoadingInitialData } = useCategorySelectOptions();
  return (
    <ListCriterion
      subject="category"
      options={options}
      isLoading={isLoadingInitialData}
      getText={({ title, fields }) => `${(fields as Category).icon}${title}`}
      {...props}
    />
  );
}

export function AccountOptions(props: Props) {
  const { options, isLoadingInitialData } = useAccountSelectOptions();
  return <ListCriterion subject="account" options={options} isLoading={isLoadingInitialData} {...props} />;
}

export function OwnershipOptions(props: Props) {
  const { options: owners, isLoadingInitialData } = useOwnershipOptions();
  // The options hold rendered avatars, so the array is rebuilt only when the owners change and not
  // on each render.
  const options = useMemo(
    () =>
      owners.map(({ value, label, profilePictureUrl }) => {
        // The label is switched off because the option's title already gives the name. The small
        // avatar is the one used in the summary; having it also selects the layout with icons
        // there.
        const owner = { userId: value, userName: label, userProfilePictureUrl: profilePictureUrl, showLabel: false };
        return {
          value,
          title: label,
          icon: <OwnershipAvatar {...owner} avatarSize={24} />,
          smallIcon: <OwnershipAvatar {...owner} avatarSize={16} />,
        };
      }),
    [owners],
  );
  return (
    <ListCriterion subject="owner" options={options} isLoading={isLoadingInitialData} isInOrderOfOptions {...props} />
  );
}

/**
 * The entry for no business gets the household label, so it can be chosen as a condition like any
 * business.
 */
export function BusinessEntityCriteriaOptions(props: Props) {
  const { options: businesses, isLoadingInitialData } = useBusinessEntityOptions({
    noneOptionLabel: BUSINESS_ENTITY_HOUSEHOLD_LABEL,
  });
  // `label` is taken out before the rest is spread, so the icon receives the business's value and
  // look but not its text.
  const options = useMemo(
    () =>
      businesses.map(({ label, ...business }) => ({
        value: business.value,
        title: label,
        icon: <BusinessEntityIcon {...business} size={24} iconSize={14} />,
        smallIcon: <BusinessEntityIcon {...business} size={16} iconSize={10} borderRadius={4} />,
      })),
    [businesses],
  );
  return (
    <ListCriterion
      subject="business"
      options={options}
      isLoading={isLoadingInitialData}
      isInOrderOfOptions
      {...props}
    />
  );
}
