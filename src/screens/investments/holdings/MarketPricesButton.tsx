import { Icon } from '@/components/kit/Icon';
import { InlineLink } from '@/components/kit/InlineLink';
import { Text } from '@/components/kit/Text';
import { Touchable } from '@/components/kit/Touchable';
import { TooltipModalRoute } from '@/components/routes';
import { linkingOpenUrl } from '@/lib/links/openURL';
import { settings } from '@/lib/settings';
import { useNavigation } from '@/navigation/useNavigation';

const NOTE = (
  <Text>
    Market prices for investments are provided by{' '}
    <InlineLink onPress={() => void linkingOpenUrl(settings.marketDataUrl)}>Financial Modeling Prep</InlineLink>.
  </Text>
);

/** Tells where the prices come from. */
export function MarketPricesButton() {
  const { showModal } = useNavigation();
  return (
    <Touchable
      useMinimumArea
      aria-label="About market prices"
      onPress={() => showModal(TooltipModalRoute, { title: 'Market prices', text: NOTE })}
    >
      <Icon name="info" size={18} color="textLight" />
    </Touchable>
  );
}
