/*
 * Draws the checklist's progress as a ring with the count inside. A plain bordered circle forms
 * the track, and an animated arc of the same radius and stroke width lies over it. The completed
 * share is moved into a shared value, which drives the arc.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSharedValue, withTiming } from '@/platform/motion';
import { CircularProgress } from '@/components/kit/feedback/CircularProgress';
import { QelText } from '@/components/qel/QelText';
import { useCSSColorVariables } from '@/theme/useCSSColorVariable';

/**
 * The track is 2 × 22 = 44 wide, which leaves 4 free on each side of the 52 box.
 */
const SIZE = 52;
const RADIUS = 22;
const STROKE_WIDTH = 5;

/** A ring that fills clockwise from the top, around "3/7". */
export function OnboardingProgressCircle({ completed, total }: { completed: number; total: number }) {
  const [track, arc] = useCSSColorVariables(['divider.primary', 'content.success']);
  // From 0 to 1, so 3 of 7 gives about 0.43. An empty list gives 0 instead of dividing by zero.
  const progress = total > 0 ? completed / total : 0;
  // Starts at 0, so the ring also fills up from empty when it first appears.
  const shown = useSharedValue(0);
  useEffect(() => shown.set(withTiming(progress, { duration: 500 })), [shown, progress]);

  return (
    <View accessible role="img" aria-label={`${completed} of ${total} steps done`} style={styles.box}>
      <View style={[styles.track, { borderColor: track }]} />
      <CircularProgress progress={shown} radius={RADIUS} strokeWidth={STROKE_WIDTH} color={arc} style={styles.arc} />
      <QelText size="2xs" weight="medium" className="tabular-nums">
        {completed}/{total}
      </QelText>
    </View>
  );
}

/**
 * Track and arc are taken out of the flow, so the box centres the count as if it were alone.
 */
const styles = StyleSheet.create({
  box: { width: SIZE, height: SIZE, alignItems: 'center', justifyContent: 'center' },
  track: {
    position: 'absolute',
    width: 2 * RADIUS,
    height: 2 * RADIUS,
    borderRadius: RADIUS,
    borderWidth: STROKE_WIDTH,
  },
  arc: { position: 'absolute' },
});
