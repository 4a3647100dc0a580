/*
 * Draws the assistant's gradient title with an icon that can turn and turn back. One shared value
 * between 0 and 1 holds the state of the turn: an effect animates it when the welcome flag is set,
 * and the animated style translates it into degrees. The colours follow the current theme.
 */
import { useEffect } from 'react';
import { View } from 'react-native';
import Animated, {
  cancelAnimation,
  useAnimatedStyle,
  useReducedMotion,
  useSharedValue,
  withDelay,
  withSequence,
  withTiming,
} from 'react-native-reanimated';
import { Icon } from '@/components/kit/media/Icon';
import { GradientText } from '@/components/kit/text/GradientText';
import { CUSTOM_EASE_IN_OUT_BACK } from '@/screens/aiFeatures/motion';
import { darkTheme, lightTheme } from '@/theme/Theme';
import { sizes } from '@/theme/typography';
import { useTheme } from '@/theme/useTheme';

/** Red to orange. On a dark page the steps that are made for text. */
const COLORS = {
  light: { startColor: lightTheme.color.red9, endColor: lightTheme.color.orange9 },
  dark: { startColor: darkTheme.color.red11, endColor: darkTheme.color.orange11 },
};

const TURN = { duration: 300, easing: CUSTOM_EASE_IN_OUT_BACK };

/** The top bar's title while no chat is open. Its sparkles turn once as the assistant introduces itself. */
export function AssistantGradientTitleContent({ isFirstWelcomeMessage = false }: { isFirstWelcomeMessage?: boolean }) {
  const { uiTheme } = useTheme();
  const turn = useSharedValue(0);
  const isMotionReduced = useReducedMotion();

  useEffect(() => {
    if (!isFirstWelcomeMessage || isMotionReduced) return;
    // Waits 800 ms, turns for 300, rests for 500 and turns back for 300, so the whole takes 1.9
    // seconds and ends where it began.
    turn.set(withDelay(800, withSequence(withTiming(1, TURN), withDelay(500, withTiming(0, TURN)))));
    return () => {
      // Leaving halfway would keep the icon tilted, so the sequence is stopped and the value
      // returns to 0 before another run.
      cancelAnimation(turn);
      turn.set(0);
    };
  }, [isFirstWelcomeMessage, isMotionReduced, turn]);

  // At 0 the icon stands upright, at 0.5 it is at -45 degrees, and at 1 it has made a quarter turn
  // anticlockwise.
  const style = useAnimatedStyle(() => ({ transform: [{ rotate: `${-90 * turn.get()}deg` }] }));
  return (
    <View role="heading" aria-level={1} className="flex-row items-center justify-center gap-xs">
      <Animated.View style={style}>
        <Icon name="sparkles" size={sizes.large} color="content.brand" />
      </Animated.View>
      <GradientText size="large" direction="vertical" startOffset={20} endOffset={80} {...COLORS[uiTheme]}>
        AI Assistant
      </GradientText>
    </View>
  );
}
