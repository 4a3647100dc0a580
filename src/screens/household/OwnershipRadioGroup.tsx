import { View } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Icon } from '@/components/kit/media/Icon';
import { Text } from '@/components/kit/text/Text';
import { arrowKeyProps } from '@/platform/inputProps';
import { cn } from '@/theme/classNames';
import { OWNERSHIP_SHARED_LABEL } from '@common/lib/ownershipSet';
import { OwnershipAvatar } from './OwnershipAvatar';
import { useOwnershipOptions, type OwnershipOption } from './useOwnershipOptions';
import { useSelectOwnershipScreen } from './useSelectOwnershipScreen';

const MAX_COLUMNS = 3;

export type OwnershipRadioGroupProps = {
  /** A member's id, or `OWNERSHIP_SHARED_VALUE`. */
  ownedByUser?: string | null;
  onChange: (value: string) => void;
};

const toOwner = (option?: OwnershipOption) => ({
  userId: option?.value,
  userName: option?.label,
  userProfilePictureUrl: option?.profilePictureUrl,
});

type ColumnProps = { option: OwnershipOption; isSelected: boolean; onPress: () => void };

function OwnerColumn({ option, isSelected, onPress }: ColumnProps) {
  return (
    <Touchable
      role="radio"
      aria-checked={isSelected}
      aria-label={option.label}
      onPress={onPress}
      className="focus-ring-outside items-center gap-2xs rounded-md pt-2xs"
    >
      <View className={cn('rounded-full border-2', isSelected ? 'border-border-brand' : 'border-border-primary')}>
        <OwnershipAvatar {...toOwner(option)} avatarSize={38} showLabel={false} />
        {isSelected && (
          <View className="absolute -top-1.5 -right-1.5 size-5 items-center justify-center rounded-full border-2 border-background-primary bg-background-brand">
            <Icon name="check" size={11} color="content.white" />
          </View>
        )}
      </View>
      <Text
        size="xsmall"
        lines={1}
        color={isSelected ? 'content.primary' : 'content.secondary'}
        style={{ width: 55, textAlign: 'center' }}
      >
        {option.label}
      </Text>
    </Touchable>
  );
}

/** Picks an owner: among avatars in a small household, on the owner list in a larger one. */
export function OwnershipRadioGroup({ ownedByUser, onChange }: OwnershipRadioGroupProps) {
  const { options } = useOwnershipOptions();
  const { showSelectOwnershipScreen } = useSelectOwnershipScreen({
    initialOwnerUserId: ownedByUser ?? null,
    onSelectOwner: ({ value }) => onChange(value),
  });

  if (options.length > MAX_COLUMNS) {
    const owner = options.find(({ value }) => value === ownedByUser);
    return (
      <Touchable
        aria-label={`Owner: ${owner?.label ?? OWNERSHIP_SHARED_LABEL}`}
        onPress={showSelectOwnershipScreen}
        className="min-h-11 max-w-[200px] flex-row items-center justify-end gap-2xs"
      >
        <OwnershipAvatar {...toOwner(owner)} textSize="small" />
        <Icon name="chevron-down" size={16} color="content.secondary" />
      </Touchable>
    );
  }

  const sharedLast = [...options.slice(1), ...options.slice(0, 1)];
  return (
    <View role="radiogroup" {...arrowKeyProps} aria-label="Owner" className="flex-row gap-2xs">
      {sharedLast.map((option) => (
        <OwnerColumn
          key={option.value}
          option={option}
          isSelected={option.value === ownedByUser}
          onPress={() => onChange(option.value)}
        />
      ))}
    </View>
  );
}
