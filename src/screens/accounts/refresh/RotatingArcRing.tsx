/*
 * Draws a steadily turning dashed ring with a progress arc over it, both in one fixed square. The
 * arc's length comes from the account's state unless the caller gives a fraction, and changes to
 * it are animated. The ring is hidden from assistive technology, so the state has to be told in
 * text beside it.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSharedValue, withTiming } from 'react-native-reanimated';
import Svg, { Circle } from 'react-native-svg';
import type { ForceRefreshAccountState } from '@common/generated/graphql';
import { CircularProgress } from '@/components/kit/feedback/CircularProgress';
import { RotateView } from '@/components/kit/motion/RotateView';
import { useTheme } from '@/theme/useTheme';
import { stagePercent } from '../shared/refresh/refreshProgress';

export const RING_SIZE = 26;
const STROKE_WIDTH = 2.5;
const CENTER = RING_SIZE / 2;
/**
 * Half the stroke lies outside the radius, so 13 - 1.25 = 11.75 puts the outer edge exactly on the
 * square's border; a larger radius would be clipped.
 */
const RADIUS = CENTER - STROKE_WIDTH / 2;
const CIRCLE = { cx: CENTER, cy: CENTER, r: RADIUS, strokeWidth: STROKE_WIDTH, fill: 'none' };
const TURN_MS = 3000;
const GROW_MS = 600;

function SpinningDashRing() {
  const { border } = useTheme().variables.color;
  return (
    <RotateView duration={TURN_MS} style={StyleSheet.absoluteFill}>
      <Svg width={RING_SIZE} height={RING_SIZE}>
        <Circle {...CIRCLE} stroke={border.primary} strokeDasharray="3 4" strokeLinecap="round" />
      </Svg>
    </RotateView>
  );
}

function ProgressArc({ fraction }: { fraction: number }) {
  const { content } = useTheme().variables.color;
  // Starting at 0 makes the arc grow into place on mount; later changes animate from the length
  // shown at that moment.
  const shown = useSharedValue(0);
  useEffect(() => shown.set(withTiming(fraction, { duration: GROW_MS })), [fraction, shown]);

  return <CircularProgress progress={shown} radius={CENTER} strokeWidth={STROKE_WIDTH} color={content.success} />;
}

interface Props {
  state: ForceRefreshAccountState;
  /** From 0 to 1; by default the state's own. */
  percent?: number;
}

export function RotatingArcRing({ state, percent = stagePercent(state) }: Props) {
  return (
    <View aria-hidden style={styles.ring}>
      <SpinningDashRing />
      <ProgressArc fraction={percent} />
    </View>
  );
}

const styles = StyleSheet.create({
  ring: { width: RING_SIZE, height: RING_SIZE },
});
