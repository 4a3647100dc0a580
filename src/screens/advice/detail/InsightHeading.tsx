/*
 * Centres the merchant logos over the merchant's name, the description and the reasoning. The last
 * two are left out when null or empty.
 */
import { View } from 'react-native';
import { QelText } from '@/components/qel/QelText';
import { MerchantLogosGroup } from '../components/MerchantLogosGroup';
import { getInsightDisplayMerchants } from '../insights';
import type { InsightDetail } from './InsightDetailScreen';

/** Whom it is about, and why it was found. */
export function InsightHeading({ insight }: { insight: InsightDetail }) {
  const { merchantNameDisplay, description, reasoning } = insight;
  // The description is the level 1 heading, so an insight without one gets no heading from here.
  // At size 64, a pair of logos is 48 and 38 wide in a box of 65.
  return (
    <View className="items-center gap-xs py-xs">
      <MerchantLogosGroup merchants={getInsightDisplayMerchants(insight)} size={64} />
      <QelText size="sm" color="secondary" numberOfLines={1} className="mt-2xs max-w-full text-center">
        {merchantNameDisplay}
      </QelText>
      {!!description && (
        <QelText role="heading" aria-level={1} size="xl" weight="medium" className="max-w-full text-center">
          {description}
        </QelText>
      )}
      {!!reasoning && (
        <QelText color="secondary" className="max-w-prompt text-center">
          {reasoning}
        </QelText>
      )}
    </View>
  );
}
