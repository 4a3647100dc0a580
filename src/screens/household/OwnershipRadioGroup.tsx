/*
 * Lets a person pick who owns something: a member or Shared. The options come from the household
 * hook, and their number decides between a row of avatars and a button that opens the owner list.
 * The picker is controlled: both forms report the picked value through `onChange`, and the
 * selection moves when the parent passes it back as `ownedByUser`.
 */
import { View } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Icon } from '@/components/kit/media/Icon';
import { Text } from '@/components/kit/text/Text';
import { arrowKeyProps } from '@/platform/inputProps';
import { cn } from '@/theme/classNames';
import { OWNERSHIP_SHARED_LABEL } from '@common/lib/ownershipSet';
import { OwnershipAvatar } from './shared/OwnershipAvatar';
import { useOwnershipOptions, type OwnershipOption } from './shared/useOwnershipOptions';
import { useSelectOwnershipScreen } from './shared/useSelectOwnershipScreen';

/**
 * Shared counts as a column too, so two members still fit, while three members make four options
 * and lead to the list.
 */
const MAX_COLUMNS = 3;

export type OwnershipRadioGroupProps = {
  /** A member's id, or `OWNERSHIP_SHARED_VALUE`. */
  ownedByUser?: string | null;
  /**
   * Gets the option's value: a member's id, or `OWNERSHIP_SHARED_VALUE` for Shared.
   */
  onChange: (value: string) => void;
  /** Says what is owned, where several pickers stand below each other. */
  label?: string;
  /** Smaller, and without the names under the avatars. */
  isCondensed?: boolean;
};

type PickerProps = OwnershipRadioGroupProps & { options: readonly OwnershipOption[] };

/**
 * Turns an option into the avatar's props. Without an option all three are undefined, which is
 * what the list button passes on when nothing matches.
 */
const toOwner = (option?: OwnershipOption) => ({
  userId: option?.value,
  userName: option?.label,
  userProfilePictureUrl: option?.profilePictureUrl,
});

type ColumnProps = { option: OwnershipOption; isSelected: boolean; isCondensed: boolean; onPress: () => void };

/**
 * One avatar in the row, exposed as a radio. The name is set as the accessible label because the
 * condensed form draws no text under the avatar. Selection shows in the border and the check
 * badge; condensed, the avatars that aren't selected are dimmed as well.
 */
function OwnerColumn({ option, isSelected, isCondensed, onPress }: ColumnProps) {
  return (
    <Touchable
      role="radio"
      aria-checked={isSelected}
      aria-label={option.label}
      onPress={onPress}
      className={cn('focus-ring-outside items-center rounded-md', isCondensed ? 'p-1' : 'gap-2xs pt-2xs')}
    >
      <View className={cn('rounded-full border-2', isSelected ? 'border-border-brand' : 'border-border-primary')}>
        <View className={cn(isCondensed && !isSelected && 'opacity-60')}>
          <OwnershipAvatar {...toOwner(option)} avatarSize={isCondensed ? 28 : 38} showLabel={false} />
        </View>
        {isSelected && (
          <View
            className={cn(
              'absolute -top-1.5 -right-1.5 items-center justify-center rounded-full border-2 border-background-primary bg-background-brand',
              isCondensed ? 'size-4' : 'size-5',
            )}
          >
            <Icon name="check" size={isCondensed ? 8 : 11} color="content.white" />
          </View>
        )}
      </View>
      {!isCondensed && (
        <Text
          size="xsmall"
          lines={1}
          color={isSelected ? 'content.primary' : 'content.secondary'}
          style={{ width: 55, textAlign: 'center' }}
        >
          {option.label}
        </Text>
      )}
    </Touchable>
  );
}

/**
 * Stands in for the row when there are too many options, and shows the present owner. The label is
 * filled in by `OwnershipRadioGroup`, so it is set here although its type is optional.
 */
function OwnerListButton({ options, ownedByUser, onChange, label }: PickerProps) {
  const { showSelectOwnershipScreen } = useSelectOwnershipScreen({
    initialOwnerUserId: ownedByUser ?? null,
    // The list hands over a whole option; callers of the picker expect just its value, as from the
    // avatars.
    onSelectOwner: ({ value }) => onChange(value),
  });
  // Nothing is found when the owner is null or undefined, or is not among the options. The button
  // is then announced with the Shared label, for example "Owner: Shared".
  const owner = options.find(({ value }) => value === ownedByUser);
  return (
    <Touchable
      aria-label={`${label}: ${owner?.label ?? OWNERSHIP_SHARED_LABEL}`}
      onPress={showSelectOwnershipScreen}
      className="min-h-11 max-w-[200px] flex-row items-center justify-end gap-2xs"
    >
      <OwnershipAvatar {...toOwner(owner)} textSize="small" />
      <Icon name="chevron-down" size={16} color="content.secondary" />
    </Touchable>
  );
}

/** Picks an owner: among avatars in a small household, on the owner list in a larger one. */
export function OwnershipRadioGroup({ label = 'Owner', isCondensed = false, ...props }: OwnershipRadioGroupProps) {
  const { options } = useOwnershipOptions();
  if (options.length > MAX_COLUMNS) return <OwnerListButton {...props} label={label} options={options} />;

  // The options arrive with Shared in front, and the row wants it at the end: Shared, Zoe, Ada
  // becomes Zoe, Ada, Shared. Both slices make copies, so the hook's array is left untouched.
  const sharedLast = [...options.slice(1), ...options.slice(0, 1)];
  return (
    <View role="radiogroup" {...arrowKeyProps} aria-label={label} className={cn('flex-row', !isCondensed && 'gap-2xs')}>
      {sharedLast.map((option) => (
        <OwnerColumn
          key={option.value}
          option={option}
          isSelected={option.value === props.ownedByUser}
          isCondensed={isCondensed}
          onPress={() => props.onChange(option.value)}
        />
      ))}
    </View>
  );
}
