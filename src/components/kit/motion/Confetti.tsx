/*
 * Drops coloured pieces from above the parent to a window's height below its top. `Confetti` lays
 * out one `Piece` per index, and each piece runs its own progress from 0 to 1, from which its
 * place, turn and opacity derive. The index decides colour, shape and, when continuous, the moment
 * of release; the flight itself is random.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated, {
  cancelAnimation,
  Easing,
  interpolate,
  useAnimatedStyle,
  useReducedMotion,
  useSharedValue,
  withDelay,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';
import { Color } from '@/theme/styleHelpers';

const COLORS = [
  Color.navy,
  Color.red9,
  Color.orange9,
  Color.yellow9,
  Color.green9,
  Color.sky9,
  Color.blue9,
  Color.purple9,
];
const RELEASE_INTERVAL_MS = 90;
const PIECE_SIZE = 8;

type Props = {
  delayMs?: number;
  confettiCount?: number;
  durationMs?: number;
  /** Scales the pieces. */
  size?: number;
  /** Keeps releasing pieces until it is removed. */
  continuous?: boolean;
};

type PieceProps = Required<Omit<Props, 'confettiCount'>> & { index: number };

const between = (min: number, max: number) => min + Math.random() * (max - min);

/**
 * `left` is a percentage, `headStart` a distance above the top edge, and `pace` a share of the
 * duration: 3000 ms become 1950 to 3000. The spread keeps the pieces from falling as one row.
 */
const randomFlight = () => ({
  left: between(0, 100),
  headStart: between(20, 240),
  pace: between(0.65, 1),
  sway: between(-40, 40),
  turns: between(-3, 3),
  flips: between(2, 6),
});

function Piece({ index, delayMs, durationMs, size, continuous }: PieceProps) {
  const { height } = useWindowDimensions();
  // Drawn once and kept in state, as new numbers on a render would make the piece jump in mid-air.
  const [{ left, headStart, pace, sway, turns, flips }] = useState(randomFlight);
  // Continuous pieces start one after another: with the defaults the first waits 300 ms and the
  // fiftieth 300 + 49 × 90 = 4710 ms.
  const [startMs] = useState(delayMs + (continuous ? index * RELEASE_INTERVAL_MS : 0));
  const progress = useSharedValue(0);

  useEffect(() => {
    const fall = withTiming(1, { duration: durationMs * pace, easing: Easing.bezier(0.3, 0.2, 0.7, 0.7) });
    // The fall starts from the value found here, and so does every repeat, so the piece must be
    // back at the top first.
    progress.set(0);
    progress.set(withDelay(startMs, continuous ? withRepeat(fall, -1) : fall));
    // A repeat of -1 never ends by itself.
    return () => cancelAnimation(progress);
  }, [progress, startMs, durationMs, pace, continuous]);

  const flightStyle = useAnimatedStyle(() => {
    // With a head start of 100 and a height of 800, a share of 0.5 puts the piece at 350. The
    // changing sign of `scaleY` makes it look like paper turning over.
    const share = progress.get();
    return {
      opacity: interpolate(share, [0.8, 1], [1, 0], 'clamp'),
      transform: [
        { translateX: sway * Math.sin(share * flips * 2) },
        { translateY: interpolate(share, [0, 1], [-headStart, height]) },
        { rotate: `${share * turns * 360}deg` },
        { scaleY: Math.cos(share * flips * Math.PI) },
      ],
    };
  });

  const side = PIECE_SIZE * size;
  // Every third piece is a round dot, the others are strips; at the default size that is 9.6 by
  // 9.6 and 9.6 by 14.4.
  const shape = index % 3 === 0 ? { height: side, borderRadius: side } : { height: side * 1.5, borderRadius: 2 };
  return (
    <Animated.View
      style={[
        { position: 'absolute', left: `${left}%`, width: side, backgroundColor: COLORS[index % COLORS.length] },
        shape,
        flightStyle,
      ]}
    />
  );
}

/** Rains over its parent and takes no touches. People who ask for less motion get none. */
export function Confetti({
  delayMs = 300,
  confettiCount = 50,
  durationMs = 3000,
  size = 1.2,
  continuous = false,
}: Props) {
  // No other hook follows in this component, so returning early can't upset their order.
  if (useReducedMotion()) return null;
  return (
    <View aria-hidden style={styles.layer}>
      {Array.from({ length: confettiCount }, (_, index) => (
        <Piece
          key={index}
          index={index}
          delayMs={delayMs}
          durationMs={durationMs}
          size={size}
          continuous={continuous}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { position: 'absolute', inset: 0, zIndex: 1, overflow: 'hidden', pointerEvents: 'none' },
});
