/*
 * Builds the owners row of a filter form: it fetches the ownership options, gives each an avatar,
 * and shows a pill in the subtitle. Each option carries its whole owner in `fields`, from which
 * the pill draws a smaller avatar.
 */
import { FormFilterPill } from '@/components/forms/filters/FormFilterPill';
import { FormOptionsFilterRow, type FormOptionsFilterRowProps } from '@/components/forms/filters/FormOptionsFilterRow';
import { OwnershipAvatar } from './OwnershipAvatar';
import { useOwnershipOptions, type OwnershipOption } from './useOwnershipOptions';

/**
 * The option's title already names the owner, so the avatar goes without its label.
 */
const renderAvatar = ({ value, label, profilePictureUrl }: OwnershipOption, size: number) => (
  <OwnershipAvatar
    userId={value}
    userName={label}
    userProfilePictureUrl={profilePictureUrl}
    avatarSize={size}
    showLabel={false}
  />
);

/**
 * The caller's props are spread last, so a title or subtitle passed in replaces the one set here.
 */
export function OwnerOptionsFilterRow(props: FormOptionsFilterRowProps) {
  const { options, isLoadingInitialData, hasFailed, refetch } = useOwnershipOptions();
  return (
    <FormOptionsFilterRow
      title="Owners"
      options={options.map((owner) => ({
        title: owner.label,
        value: owner.value,
        fields: owner,
        icon: renderAvatar(owner, 24),
      }))}
      isLoadingOptions={isLoadingInitialData}
      onRetryOptions={hasFailed ? refetch : undefined}
      subtitle={
        <FormFilterPill<OwnershipOption>
          fieldName={props.name}
          renderLeft={({ fields }) => fields && renderAvatar(fields, 16)}
        />
      }
      {...props}
    />
  );
}
