/*
 * Draws a small sparkles button that opens the assistant with a ready question, and plays a short
 * flourish on it for a given key. The button settles whether it is drawn and whether it can be
 * pressed, and tells the icon just whether to keep still. A single shared value drives both the
 * turn and the fade of the brand-coloured copy, so the two stay in step.
 */
import { useEffect, useRef, type ComponentRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { ifInView } from '@/platform/ifInView';
import Animated, {
  cancelAnimation,
  useAnimatedStyle,
  useReducedMotion,
  useSharedValue,
  withDelay,
  withSequence,
  withTiming,
} from '@/platform/motion';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Icon } from '@/components/kit/media/Icon';
import { track } from '@/lib/analytics/analytics';
import { AIInsightsEventNames, type AppScreenSource } from '@common/constants/analytics';
import { CUSTOM_EASE_IN_OUT_BACK, LOADING_ANIMATION_DELAY_MS, LOADING_ANIMATION_DURATION_MS } from './motion';
import { useAiFeaturesEnabled } from './useAiFeaturesEnabled';
import { useIsAssistantRateLimited } from './useIsAssistantRateLimited';
import { useOpenAssistant } from './useOpenAssistant';

interface Props {
  /** What the assistant is asked. */
  content: string;
  source: AppScreenSource;
  /** How the card was set, for analytics. */
  widgetState?: Record<string, unknown>;
  /** Each new value plays the flourish once. */
  animationKey?: number;
}

/**
 * Each turn brings its own delay. The sequence of two thus waits 300 ms, turns for 500 ms, holds
 * for 300 ms and turns back for 500 ms, 1.6 seconds in all.
 */
const turnTo = (value: number) =>
  withDelay(
    LOADING_ANIMATION_DELAY_MS,
    withTiming(value, { duration: LOADING_ANIMATION_DURATION_MS, easing: CUSTOM_EASE_IN_OUT_BACK }),
  );

function Sparkles({ isStill, animationKey }: { isStill: boolean; animationKey?: number }) {
  const highlight = useSharedValue(0);
  const isMotionReduced = useReducedMotion();
  // The outer view, which doesn't turn itself, is the one watched for coming into view.
  const place = useRef<ComponentRef<typeof View>>(null);

  useEffect(() => {
    // As isStill is a dependency too, the end of a pause plays the flourish even if the key is
    // unchanged.
    if (animationKey === undefined || isStill || isMotionReduced) return;
    highlight.set(0);
    const stopLooking = ifInView(place.current, () => highlight.set(withSequence(turnTo(1), turnTo(0))));
    // Runs before the next flourish and on unmount. It ends the wait for coming into view, stops a
    // turn under way and sets the icon upright, so a pause that begins halfway doesn't leave it
    // askew.
    return () => {
      stopLooking();
      cancelAnimation(highlight);
      highlight.set(0);
    };
  }, [animationKey, isStill, isMotionReduced, highlight]);

  // At 0.5 the icon stands at -45 degrees and at 1 at -90. The easing leaves the range from 0 to 1
  // for a moment, so the angle does as well.
  const turn = useAnimatedStyle(() => ({ transform: [{ rotate: `${-90 * highlight.get()}deg` }] }));
  const glow = useAnimatedStyle(() => ({ opacity: highlight.get() }));

  return (
    <View ref={place}>
      <Animated.View style={turn}>
        <Icon name="sparkles" size={16} color="content.secondary" />
        {!isStill && (
          <Animated.View style={[StyleSheet.absoluteFill, glow]}>
            <Icon name="sparkles" size={16} color="content.brand" />
          </Animated.View>
        )}
      </Animated.View>
    </View>
  );
}

/** Asks the assistant about the card that it stands on. Nothing while the household has AI features off. */
export function InsightsButton({ content, source, widgetState, animationKey }: Props) {
  const { isAiFeaturesEnabled } = useAiFeaturesEnabled();
  const { isRateLimited } = useIsAssistantRateLimited();
  const openAssistant = useOpenAssistant();
  // Stands after the hooks, which have to run in the same order on every render.
  if (!isAiFeaturesEnabled) return null;

  function ask() {
    track(AIInsightsEventNames.Clicked, { source, widget_state: widgetState });
    openAssistant({ source, initialMessage: content });
  }

  return (
    <Touchable
      useMinimumArea
      aria-label={content}
      disabled={isRateLimited}
      onPress={ask}
      style={isRateLimited && styles.resting}
    >
      <Sparkles isStill={isRateLimited} animationKey={animationKey} />
    </Touchable>
  );
}

const styles = StyleSheet.create({ resting: { opacity: 0.5 } });
