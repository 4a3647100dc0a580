/*
 * Shows the merchants as a screen of their own and opens the editor of the one that was pressed.
 */
import { Screen } from '@/components/kit/layout/Screen';
import { useNavigation } from '@/navigation/useNavigation';
import { MerchantsList } from './MerchantsList';
import { EditMerchantScreenRoute } from './routes';

export function MerchantsListScreen() {
  // No title is passed to the list, so its heading shows the number of merchants.
  const { showModal } = useNavigation();
  return (
    <Screen>
      <MerchantsList onPressMerchant={({ id }) => showModal(EditMerchantScreenRoute, { merchantId: id })} />
    </Screen>
  );
}
