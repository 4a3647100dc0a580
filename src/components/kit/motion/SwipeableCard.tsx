import type { ComponentProps, ReactNode } from 'react';
import { View } from 'react-native';
import { GestureDetector, usePanGesture, type PanGestureConfig } from 'react-native-gesture-handler';
import Animated from 'react-native-reanimated';
import { useTheme } from '@/theme/useTheme';

const RADIUS = 16;

type Props = PanGestureConfig & { style?: ComponentProps<typeof Animated.View>['style']; children?: ReactNode };

/** One card of a swipe-to-decide stack. Every property but `style` and `children` configures its pan gesture. */
export function SwipeableCard({ style, children, ...panConfig }: Props) {
  const { variables } = useTheme();
  const pan = usePanGesture(panConfig);
  const look = {
    backgroundColor: variables.color.background.primary,
    borderRadius: RADIUS,
    boxShadow: `0 3px 16px ${variables.color.shadow.large}`,
  };
  return (
    <GestureDetector gesture={pan}>
      <Animated.View style={[look, style]}>
        <View className="grow overflow-hidden" style={{ borderRadius: RADIUS }}>
          {children}
        </View>
      </Animated.View>
    </GestureDetector>
  );
}
