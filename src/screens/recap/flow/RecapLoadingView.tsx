/*
 * Fills the wait for a recap with a sparkle icon that swings to and fro above a line of text that
 * changes every few seconds. The two run apart from each other: the icon turns through a
 * Reanimated shared value, while the text follows React state and one timeout per phase.
 */
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import Animated, {
  cancelAnimation,
  useAnimatedStyle,
  useReducedMotion,
  useSharedValue,
  withDelay,
  withRepeat,
  withSequence,
  withTiming,
} from 'react-native-reanimated';
import { QelSparklesIcon } from '@/components/qel/QelIcon';
import { QelText } from '@/components/qel/QelText';
import {
  CUSTOM_EASE_IN_OUT_BACK,
  LOADING_ANIMATION_DELAY_MS,
  LOADING_ANIMATION_DURATION_MS,
} from '@/screens/aiFeatures/motion';
import { RECAP } from '@common/copy/recap';

const { MESSAGES, DESCRIPTION } = RECAP.FLOW.LOADING;
const MESSAGE_MS = 4000;
const FADE_MS = 500;

/**
 * The delay is part of each move, so the icon rests at both ends of its swing and not just before
 * the first.
 */
const turnTo = (value: number) =>
  withDelay(
    LOADING_ANIMATION_DELAY_MS,
    withTiming(value, { duration: LOADING_ANIMATION_DURATION_MS, easing: CUSTOM_EASE_IN_OUT_BACK }),
  );

function TurningSparkles() {
  const turn = useSharedValue(0);
  const isMotionReduced = useReducedMotion();
  useEffect(() => {
    if (isMotionReduced) return;
    // The -1 repeats this without end, so the cleanup has to cancel it. Each round ends at 0,
    // where the next one starts, so nothing jumps.
    turn.set(withRepeat(withSequence(turnTo(1), turnTo(0)), -1));
    return () => cancelAnimation(turn);
  }, [turn, isMotionReduced]);
  // At 0 the icon is upright, at 0.5 it stands at -45deg and at 1 at -90deg, a quarter turn
  // counterclockwise.
  const style = useAnimatedStyle(() => ({ transform: [{ rotate: `${-90 * turn.get()}deg` }] }));
  return (
    <Animated.View style={style}>
      <QelSparklesIcon size="xl" color="content.brand" />
    </Animated.View>
  );
}

/** Shows one message after the other, each faded in and out. */
function useMessage() {
  const [index, setIndex] = useState(0);
  const [isShown, setIsShown] = useState(true);
  useEffect(() => {
    const timer = setTimeout(
      () => {
        // The text changes only after the fade-out has had its 500 ms, so the swap isn't seen.
        // With three messages, index 2 is followed by (2 + 1) % 3 = 0.
        if (!isShown) setIndex((index + 1) % MESSAGES.length);
        setIsShown(!isShown);
      },
      isShown ? MESSAGE_MS : FADE_MS,
    );
    return () => clearTimeout(timer);
  }, [index, isShown]);
  return { message: MESSAGES[index], isShown };
}

/** Passes the time until the recap is there. */
export function RecapLoadingView() {
  const { message, isShown } = useMessage();
  return (
    <View role="status" className="mt-[155px] w-full max-w-[300px] items-center gap-sm self-center">
      <TurningSparkles />
      <Animated.View style={{ opacity: isShown ? 1 : 0, transitionProperty: 'opacity', transitionDuration: FADE_MS }}>
        <QelText size="xl" weight="medium" className="text-center">
          {message}
        </QelText>
      </Animated.View>
      <QelText color="secondary" className="text-center">
        {DESCRIPTION}
      </QelText>
    </View>
  );
}
