import { navigation } from '@/navigation/navigation';

/** Shows the list over whatever is in front, to someone who came with a receipt from elsewhere. */
export const openReceiptList = () =>
  navigation.navigate('MagicImports', { allowFiltering: false, showAddButton: false });
