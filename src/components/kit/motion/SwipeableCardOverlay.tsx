import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useDerivedValue, withTiming, type SharedValue } from 'react-native-reanimated';
import type { ColorName } from '@/theme/colors';
import { useTheme } from '@/theme/useTheme';
import { CircularProgress } from '../feedback/CircularProgress';
import { Icon, type IconName } from '../media/Icon';
import { Text } from '../text/Text';

const FADE_DURATION_MS = 200;
const RING_RADIUS = 28;

type Props = {
  textAlign: 'left' | 'right';
  title: string;
  icon: IconName;
  color: ColorName;
  /** 0 at rest, 1 or more once the swipe has passed the action's threshold. */
  progress: SharedValue<number>;
};

/** Tells, over a card being swiped, what letting go will do. */
export function SwipeableCardOverlay({ textAlign, title, icon, color, progress }: Props) {
  const { white } = useTheme().variables.color.content;
  const isPastThreshold = useDerivedValue(() => progress.get() >= 1);
  const overlayStyle = useAnimatedStyle(() => ({ opacity: Math.min(1, progress.get()) }));
  const discStyle = useAnimatedStyle(() => ({
    opacity: withTiming(isPastThreshold.get() ? 1 : 0, { duration: FADE_DURATION_MS }),
  }));

  return (
    <Animated.View aria-hidden style={[styles.overlay, textAlign === 'right' && styles.right, overlayStyle]}>
      <View style={[StyleSheet.absoluteFill, { backgroundColor: color, opacity: 0.9 }]} />
      <View style={styles.badge}>
        <CircularProgress
          progress={progress}
          radius={RING_RADIUS}
          strokeWidth={3}
          color={white}
          style={StyleSheet.absoluteFill}
        />
        <Icon name={icon} size={24} color={white} />
        <Animated.View style={[styles.disc, { backgroundColor: white }, discStyle]}>
          <Icon name={icon} size={24} color={color} />
        </Animated.View>
      </View>
      <Text size="xlarge" fontStyle="medium" color={white} style={[styles.title, { textAlign }]}>
        {title}
      </Text>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  overlay: { position: 'absolute', inset: 0, padding: 16, alignItems: 'flex-start', pointerEvents: 'none' },
  right: { alignItems: 'flex-end' },
  badge: { width: RING_RADIUS * 2, height: RING_RADIUS * 2, margin: 1, alignItems: 'center', justifyContent: 'center' },
  disc: { position: 'absolute', inset: 0, borderRadius: RING_RADIUS, alignItems: 'center', justifyContent: 'center' },
  title: { maxWidth: 150, marginTop: 8, lineHeight: 32 },
});
