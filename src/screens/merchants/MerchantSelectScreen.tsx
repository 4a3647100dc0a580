/*
 * Lets the user choose one merchant from the searchable list, reports the choice to whoever opened
 * the screen, and closes.
 */
import { Screen } from '@/components/kit/layout/Screen';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { MerchantsList, type ListedMerchant } from './MerchantsList';

interface Props {
  /**
   * Passed on to the list, which leaves this merchant out of its rows.
   */
  excludedId?: string;
  /** Absent when the screen was opened by its link: then a choice only closes it. */
  onSelectMerchant?: (merchant: ListedMerchant) => void;
}

export function MerchantSelectScreen({ excludedId, onSelectMerchant }: Props) {
  const { goBack } = useNavigation();
  return (
    <Screen>
      <NavBar title="Select a merchant" />
      <MerchantsList
        title="Your merchants"
        excludedId={excludedId}
        onPressMerchant={(merchant) => {
          // The choice is reported before closing, so the opener has been told by the time this
          // screen goes back.
          onSelectMerchant?.(merchant);
          goBack();
        }}
      />
    </Screen>
  );
}
