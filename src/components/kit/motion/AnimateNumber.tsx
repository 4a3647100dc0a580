/*
 * Counts towards each new value frame by frame, fast at first and slower near the end. Every frame
 * stores its number twice: in state to draw it, and in a ref for the next count to start from.
 */
import { useEffect, useRef, useState, type ComponentProps } from 'react';
import { Easing, useReducedMotion } from 'react-native-reanimated';
import { Font } from '@/theme/typography';
import { Text } from '../text/Text';

const DURATION_MS = 400;
const ease = Easing.out(Easing.cubic);

type Props = Omit<ComponentProps<typeof Text>, 'children'> & { value: number; formatter?: (value: number) => string };

const formatWhole = (value: number) => String(Math.round(value));

/** A text that counts from its previous value to each new one. The first value shows at once. */
export function AnimateNumber({ value, formatter = formatWhole, style, ...props }: Props) {
  const isMotionReduced = useReducedMotion();
  const [shown, setShown] = useState(value);
  const latestShown = useRef(value);

  useEffect(() => {
    const from = latestShown.current;
    if (from === value || isMotionReduced) return;

    let startedAt: number | undefined;
    let frame = requestAnimationFrame(function step(now) {
      // The first frame's own time is the start, so the count begins at a share of 0.
      startedAt ??= now;
      const share = (now - startedAt) / DURATION_MS;
      const isDone = share >= 1 || !Number.isFinite(value - from);
      // From 100 to 200, half the time gives 1 - 0.5³ = 0.875, so 187.5. An infinite or NaN
      // distance jumps straight to the value.
      latestShown.current = isDone ? value : from + (value - from) * ease(share);
      setShown(latestShown.current);
      if (!isDone) frame = requestAnimationFrame(step);
    });
    return () => cancelAnimationFrame(frame);
  }, [value, isMotionReduced]);

  return (
    <Text style={[Font.tabular, style]} {...props}>
      {formatter(isMotionReduced ? value : shown)}
    </Text>
  );
}
