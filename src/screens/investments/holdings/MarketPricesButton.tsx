/*
 * Shows an info icon that opens a tooltip modal with a fixed note about the prices.
 */
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Icon } from '@/components/kit/media/Icon';
import { TooltipModalRoute } from '@/components/routes';
import { useNavigation } from '@/navigation/useNavigation';

/**
 * Passed as the modal's text. The button itself shows just an icon, so its label is set separately
 * for screen readers.
 */
const NOTE = 'The prices in Quorvan are simulated. Don’t base a decision to buy or sell on them.';

/** Tells where the prices come from. */
export function MarketPricesButton() {
  const { showModal } = useNavigation();
  return (
    <Touchable
      useMinimumArea
      aria-label="About market prices"
      onPress={() => showModal(TooltipModalRoute, { title: 'Market prices', text: NOTE })}
    >
      <Icon name="info" size={18} color="content.secondary" />
    </Touchable>
  );
}
