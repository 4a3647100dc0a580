/*
 * Shows a transaction's business as a form row whose press opens a selection screen. One hook
 * supplies both the options and the function that opens that screen, so the row's name and icon
 * come from the same list the user picks from. The row stores nothing: a choice goes to the
 * caller, and the row changes once a new value comes back.
 */
import { InputRow } from '@/components/forms/InputRow';
import { BusinessEntityIcon } from '@/screens/businessEntities/shared/BusinessEntityIcon';
import { useAreBusinessesOn } from '@/screens/businessEntities/shared/useAreBusinessesOn';
import {
  useSelectBusinessEntityScreen,
  type BusinessListOption,
} from '@/screens/businessEntities/shared/useSelectBusinessEntityScreen';
import { BUSINESS_ENTITY_NONE_VALUE } from '@common/lib/businessEntitySet';

type Props = {
  /** A business's id or `BUSINESS_ENTITY_NONE_VALUE`. Unset stands for the original transaction's. */
  value: string | undefined;
  onSelect: (option: BusinessListOption) => void;
};

/** Draws nothing for a household without a business. */
export function BusinessRow({ value, onSelect }: Props) {
  const areBusinessesOn = useAreBusinessesOn();
  const { businessEntityOptions, showSelectBusinessEntityScreen } = useSelectBusinessEntityScreen({
    onSelectEntity: onSelect,
    initialBusinessEntityId: value,
    treatNilAsOriginal: true,
    title: 'Change business',
  });
  // The "none" option doesn't count, so a list holding nothing else still hides the row.
  const hasBusiness = businessEntityOptions.some((option) => option.value !== BUSINESS_ENTITY_NONE_VALUE);
  if (!areBusinessesOn || !hasBusiness) return null;

  // An unset value matches no option, which leaves the name undefined and lets the "Original
  // business" placeholder show.
  const business = businessEntityOptions.find((option) => option.value === value);
  return (
    <InputRow.Button
      title="Business"
      placeholder="Original business"
      value={business?.name}
      primitiveValueProps={{ lines: 1 }}
      icon={
        business && (
          <BusinessEntityIcon
            value={business.value}
            logoUrl={business.logoUrl}
            color={business.color}
            size={20}
            iconSize={10}
            borderRadius={6}
          />
        )
      }
      alwaysShowChevron
      showDivider
      onPress={showSelectBusinessEntityScreen}
    />
  );
}
