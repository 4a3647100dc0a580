/*
 * Shows the merchant's name, or a prompt when it is empty, and opens the merchant picker on a
 * press. The picker receives `onSave` itself as its callback, so there is no confirming step here.
 */
import { useNavigation } from '@/navigation/useNavigation';
import { MagicImportSelectMerchantScreenRoute } from '../routes';
import { EditableValue } from './EditableValue';

type Props = { merchantName: string; onSave: (name: string) => void; isSaving: boolean };

export function MagicImportEditableMerchantField({ merchantName, onSave, isSaving }: Props) {
  const { showModal } = useNavigation();
  return (
    <EditableValue
      label="Merchant"
      text={merchantName || 'Select merchant'}
      isPlaceholder={!merchantName}
      isSaving={isSaving}
      onPress={() =>
        showModal(MagicImportSelectMerchantScreenRoute, { currentMerchantName: merchantName, onSelect: onSave })
      }
    />
  );
}
