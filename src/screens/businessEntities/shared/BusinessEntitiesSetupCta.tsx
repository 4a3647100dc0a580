/*
 * Stacks a picture, a short pitch and a button, and passes a press on to the caller. It neither
 * checks whether the household has a business nor navigates by itself, so the caller decides when
 * to show it and what follows.
 */
import { View } from 'react-native';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { BusinessTilesPicture } from './pictures';

/** Invites a household without a business to set one up. */
export function BusinessEntitiesSetupCta({ onPress }: { onPress: () => void }) {
  return (
    <View className="items-center gap-default p-xl">
      <BusinessTilesPicture />
      <View className="max-w-[320px] gap-2xs">
        <QelText size="lg" weight="medium" className="text-center">
          Start tracking your small businesses
        </QelText>
        <QelText size="sm" color="secondary" className="text-center">
          See net income and net assets for your businesses at a glance.
        </QelText>
      </View>
      <QelButton variant="primary" size="lg" onPress={onPress}>
        Set up business tracking
      </QelButton>
    </View>
  );
}
