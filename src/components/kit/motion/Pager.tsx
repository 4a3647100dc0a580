/*
 * Draws a row of dots that follows a shared page position. Each dot reads that position in its own
 * animated style, so the dots change along with a drag without a React render.
 */
import { StyleSheet, View } from 'react-native';
import Animated, { interpolate, useAnimatedStyle, type SharedValue } from '@/platform/motion';
import { useTheme } from '@/theme/useTheme';

export type PagerProps = {
  pages: number;
  /** 0 on the first page, 1 on the second, a fraction between them. */
  progress: SharedValue<number>;
  indicatorColor?: string;
  /**
   * The opacity of dots that are a whole page or more away.
   */
  indicatorOpacity?: number;
};

/**
 * 3 gives `[0, 1, 2]` and 0 an empty list.
 */
export const createIndexArray = (count: number) => Array.from({ length: count }, (_, index) => index);

function PagerDot({
  index,
  progress,
  indicatorColor,
  indicatorOpacity = 0.2,
}: Omit<PagerProps, 'pages'> & { index: number }) {
  const { color } = useTheme().variables;
  // Opacity falls with distance: at a progress of 0.25 and the default of 0.2, the first dot has
  // 0.8, the second 0.4 and the others 0.2.
  const fadeStyle = useAnimatedStyle(() => ({
    opacity: interpolate(Math.abs(progress.get() - index), [0, 1], [1, indicatorOpacity], 'clamp'),
  }));
  return (
    <Animated.View style={[styles.dot, { backgroundColor: indicatorColor ?? color.content.primary }, fadeStyle]} />
  );
}

/** The dots under `Pages`; two neighbours blend while a page turns. */
export function Pager({ pages, ...props }: PagerProps) {
  return (
    <View aria-hidden style={styles.row}>
      {createIndexArray(pages).map((index) => (
        <PagerDot key={index} index={index} {...props} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'center', gap: 5, paddingTop: 16, pointerEvents: 'none' },
  dot: { width: 5, height: 5, borderRadius: 2.5 },
});
