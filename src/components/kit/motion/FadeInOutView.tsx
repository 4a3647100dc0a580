import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { Keyframe } from 'react-native-reanimated';
import { FadeInView, type FadeProps } from './FadeInView';

/** Fades its content in when it is shown, and keeps it on screen to fade it out when it is removed. */
export function FadeInOutView({ style, children, ...fade }: FadeProps) {
  const { duration = 250, startOpacity = 0, endOpacity = 1, startScale = 1, startTranslateY = 0 } = fade;

  const exiting = useMemo(
    () =>
      new Keyframe({
        0: { opacity: 1, transform: [{ scale: 1 }, { translateY: 0 }] },
        100: {
          // The view around it is at `endOpacity` already.
          opacity: endOpacity ? startOpacity / endOpacity : 0,
          transform: [{ scale: startScale }, { translateY: startTranslateY }],
        },
      }).duration(duration),
    [duration, startOpacity, endOpacity, startScale, startTranslateY],
  );

  return (
    <View style={styles.passThrough}>
      {/* Inside the leaving view, a browser would play the fade-in again, and take its end for the end of the leaving. */}
      <FadeInView {...fade}>
        <Animated.View exiting={exiting} style={style}>
          {children}
        </Animated.View>
      </FadeInView>
    </View>
  );
}

const styles = StyleSheet.create({ passThrough: { pointerEvents: 'box-none' } });
