/*
 * A centred button, no wider than a form, that hands its press to the caller and keeps no state.
 */
import { View } from 'react-native';

import { QelButton } from '@/components/qel/QelButton';
import { QelPlusCircleIcon } from '@/components/qel/QelIcon';

export function AddRecurringButton({ onPress }: { onPress: () => void }) {
  return (
    <View className="w-full max-w-form self-center px-gutter pt-xs pb-4xl">
      <QelButton icon={<QelPlusCircleIcon />} onPress={onPress}>
        Add recurring
      </QelButton>
    </View>
  );
}
