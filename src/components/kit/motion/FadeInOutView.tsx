import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { Keyframe } from 'react-native-reanimated';
import { FadeInView, type FadeProps } from './FadeInView';

/** Fades its content in when it is shown, and keeps it on screen to fade it out when it is removed. */
export function FadeInOutView(props: FadeProps) {
  const { duration = 250, startOpacity = 0, endOpacity = 1, startScale = 1, startTranslateY = 0 } = props;

  const exiting = useMemo(
    () =>
      new Keyframe({
        0: { opacity: 1, transform: [{ scale: 1 }, { translateY: 0 }] },
        100: {
          // The content inside is at `endOpacity` already.
          opacity: endOpacity ? startOpacity / endOpacity : 0,
          transform: [{ scale: startScale }, { translateY: startTranslateY }],
        },
      }).duration(duration),
    [duration, startOpacity, endOpacity, startScale, startTranslateY],
  );

  return (
    <View style={styles.passThrough}>
      <Animated.View exiting={exiting}>
        <FadeInView {...props} />
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({ passThrough: { pointerEvents: 'box-none' } });
