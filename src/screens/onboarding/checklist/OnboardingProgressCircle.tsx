/*
 * Draws onboarding progress as an animated ring with the count in its middle. The counts become a
 * fraction, a shared value moves towards it over half a second, and the arc's dash offset follows
 * that value.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedProps, useSharedValue, withTiming } from 'react-native-reanimated';
import Svg, { Circle } from 'react-native-svg';
import { QelText } from '@/components/qel/QelText';
import { useCSSColorVariables } from '@/theme/useCSSColorVariable';

const SIZE = 52;
/**
 * The stroke reaches 19.5 + 2.5 = 22 from the centre, which leaves 4 of the 26 free on each side.
 */
const RING = { cx: SIZE / 2, cy: SIZE / 2, r: 19.5, strokeWidth: 5, fill: 'none' };
const CIRCUMFERENCE = 2 * Math.PI * RING.r;

const AnimatedCircle = Animated.createAnimatedComponent(Circle);

/** A ring that fills clockwise from the top, around "3/7". */
export function OnboardingProgressCircle({ completed, total }: { completed: number; total: number }) {
  const [track, arc] = useCSSColorVariables(['divider-primary', 'content-success']);
  // Without this test, 0 of 0 would give NaN and spoil the dash offset.
  const progress = total > 0 ? completed / total : 0;
  const shown = useSharedValue(0);
  useEffect(() => shown.set(withTiming(progress, { duration: 500 })), [shown, progress]);
  // The dash is as long as the whole ring, and the offset hides the part not yet done: for 3/7,
  // 122.5 × 4/7 ≈ 70 of 122.5.
  const arcProps = useAnimatedProps(() => ({ strokeDashoffset: CIRCUMFERENCE * (1 - shown.get()) }));

  return (
    <View accessible role="img" aria-label={`${completed} of ${total} steps done`} style={styles.box}>
      <View style={styles.ring}>
        <Svg width={SIZE} height={SIZE}>
          <Circle {...RING} stroke={track} />
          {/* An empty arc's round end would show as a dot. */}
          {progress > 0 && (
            <AnimatedCircle
              {...RING}
              stroke={arc}
              strokeLinecap="round"
              strokeDasharray={[CIRCUMFERENCE, CIRCUMFERENCE]}
              animatedProps={arcProps}
            />
          )}
        </Svg>
      </View>
      <QelText size="2xs" weight="medium" className="tabular-nums">
        {completed}/{total}
      </QelText>
    </View>
  );
}

/**
 * SVG starts a circle at three o'clock, so the ring is turned back a quarter. The count lies
 * outside the turned view and stays upright.
 */
const styles = StyleSheet.create({
  box: { width: SIZE, height: SIZE, alignItems: 'center', justifyContent: 'center' },
  ring: { position: 'absolute', transform: [{ rotate: '-90deg' }] },
});
