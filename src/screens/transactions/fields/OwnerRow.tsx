/*
 * Shows a transaction's owner as a form row that opens a selection screen. The name and small icon
 * are looked up in the options of the hook that also opens that screen, while the chosen option is
 * handed to the caller, which owns the value.
 */
import { InputRow } from '@/components/forms/InputRow';
import { useHouseholdPreference } from '@/screens/household/shared/useHouseholdPreference';
import { useSelectOwnershipScreen, type OwnerListOption } from '@/screens/household/shared/useSelectOwnershipScreen';

type Props = {
  /** A member's id or `OWNERSHIP_SHARED_VALUE`. */
  value: string | undefined;
  onSelect: (option: OwnerListOption) => void;
  placeholder?: string;
  disabled?: boolean;
};

/** Draws nothing for a household that doesn't tell its members' transactions apart. */
export function OwnerRow({ value, onSelect, placeholder = 'Select owner...', disabled }: Props) {
  const hasOwners = useHouseholdPreference('collaborationToolsEnabled');
  const { ownershipOptions, showSelectOwnershipScreen } = useSelectOwnershipScreen({
    onSelectOwner: onSelect,
    initialOwnerUserId: value,
  });
  // This return has to stay below both hooks, since React needs the same hooks to run on each
  // render, whatever the preference says.
  if (!hasOwners) return null;

  const owner = ownershipOptions.find((option) => option.value === value);
  return (
    <InputRow.Button
      title="Owner"
      placeholder={placeholder}
      value={owner?.name}
      icon={owner?.smallIcon}
      disabled={disabled}
      alwaysShowChevron
      showDivider
      onPress={showSelectOwnershipScreen}
    />
  );
}
