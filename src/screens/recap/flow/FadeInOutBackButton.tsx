import { View } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Icon } from '@/components/kit/media/Icon';
import { FadeInOutView } from '@/components/kit/motion/FadeInOutView';

interface Props {
  onPress: () => void;
  isVisible?: boolean;
}

/** Keeps its room while there is nothing to go back to, so that the bar around it never moves. */
export function FadeInOutBackButton({ onPress, isVisible = true }: Props) {
  return (
    <View className="size-6 android:ml-default">
      {isVisible && (
        <FadeInOutView>
          <Touchable useMinimumArea aria-label="Back" onPress={onPress}>
            <Icon name="arrow-left" size={24} color="content.primary" />
          </Touchable>
        </FadeInOutView>
      )}
    </View>
  );
}
