/*
 * Shows a column of steps and slides it so that the last complete one stays in the middle of a
 * clipped window. `current` drives both effects: it decides which rows have a check mark, and
 * through `getStepsOffset` it sets the column's vertical shift. The shift lives in a shared value,
 * which an effect updates and the animated style reads. Two gradients in the background colour lie
 * on top and hide the ends.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { useEffect, useState } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { Icon } from '@/components/kit/media/Icon';
import { FadeInView } from '@/components/kit/motion/FadeInView';
import { Text } from '@/components/kit/text/Text';
import { rgba } from '@/theme/colors';
import { useTheme } from '@/theme/useTheme';

const ROW_HEIGHT = 24;
/**
 * From the top of one row to the top of the next, so row `i` starts at 48 * `i`. The offset
 * formula depends on this spacing, and `laterRow` supplies the gap of 24 that makes it true.
 */
const ROW_DISTANCE = 2 * ROW_HEIGHT;
const MOVE_MS = 250;

interface Props {
  steps: readonly string[];
  /** How many steps are complete. */
  current: number;
  /**
   * Has to be a number, not a style, since the middle is computed from it.
   */
  height?: number;
  style?: StyleProp<ViewStyle>;
}

/** How far the column is moved down, so that the last complete step stands in the middle. */
const getStepsOffset = (height: number, current: number) => height / 2 - ROW_HEIGHT / 2 - ROW_DISTANCE * (current - 1);

/** What a long wait is made of, one step under another, fading out at both ends. */
export function ProgressSteps({ steps, current, height = 200, style }: Props) {
  const { color, variables } = useTheme();
  // With height 200, `current` 1 gives 100 - 12 - 0 = 88. `current` 3 gives 88 - 96 = -8, which
  // puts the third row's top at 96 - 8 = 88 again. At 0 the column starts one row lower, at 136.
  const target = getStepsOffset(height, current);
  const offset = useSharedValue(target);
  // State without a setter keeps the target of the first render. The effect sets an equal target
  // directly, so the column appears in place and slides only towards a different one.
  const [firstTarget] = useState(target);
  useEffect(() => {
    offset.set(target === firstTarget ? target : withTiming(target, { duration: MOVE_MS }));
  }, [offset, target, firstTarget]);
  const moved = useAnimatedStyle(() => ({ transform: [{ translateY: offset.get() }] }));

  // The clear end is the background colour at zero opacity, so the fade passes through no other
  // colour.
  const fade = [variables.color.background.primary, rgba(variables.color.background.primary, 0)] as const;
  // Titles serve as keys, so they must differ from each other. The check's disc mounts once its
  // index is below `current`: with 2, rows 0 and 1 have it.
  return (
    <View className="overflow-hidden" style={[{ height }, style]}>
      <Animated.View role="list" style={moved}>
        {steps.map((title, index) => (
          <View
            key={title}
            role="listitem"
            className="flex-row items-center gap-default"
            style={[styles.row, index > 0 && styles.laterRow]}
          >
            <View className="rounded-full" style={[styles.circle, { backgroundColor: color.gray5 }]}>
              {index < current && (
                <FadeInView style={[styles.circle, styles.disc, { backgroundColor: color.green9 }]}>
                  <Icon name="check" size={16} color="content.white" />
                </FadeInView>
              )}
            </View>
            <Text>{title}</Text>
          </View>
        ))}
      </Animated.View>
      <LinearGradient colors={fade} style={[styles.fade, { top: 0 }]} />
      <LinearGradient colors={[fade[1], fade[0]]} style={[styles.fade, { bottom: 0 }]} />
    </View>
  );
}

/**
 * The fades let touches through to what lies beneath. At 100 each, they meet in the middle of the
 * default height.
 */
const styles = StyleSheet.create({
  row: { height: ROW_HEIGHT },
  laterRow: { marginTop: ROW_DISTANCE - ROW_HEIGHT },
  circle: { width: ROW_HEIGHT, height: ROW_HEIGHT },
  disc: { borderRadius: ROW_HEIGHT / 2, alignItems: 'center', justifyContent: 'center' },
  fade: { position: 'absolute', left: 0, right: 0, height: 100, pointerEvents: 'none' },
});
