import { StyleSheet, type LayoutRectangle } from 'react-native';
import { BlockAnimation } from '@/components/kit/motion/BlockAnimation';
import { MeasureView } from '@/components/kit/layout/MeasureView';
import { spacePx } from '@/theme/tokens';
import { DEFAULT_ANIMATION_DELAY_MS } from './constants';

const DURATION_MS = 600;
const MIN_HEIGHT = 260;

/** Draws a chart in the height that the page has left, or lets the page scroll where that would be too little. */
export function FilledChart({ children }: { children: (height: number) => React.ReactNode }) {
  const draw = (layout: LayoutRectangle | undefined) =>
    !!layout?.height && (
      <BlockAnimation delayMs={DEFAULT_ANIMATION_DELAY_MS} durationMs={DURATION_MS}>
        {children(layout.height - spacePx.xl)}
      </BlockAnimation>
    );
  return <MeasureView style={styles.area}>{draw}</MeasureView>;
}

const styles = StyleSheet.create({
  area: { flexGrow: 1, flexBasis: MIN_HEIGHT, minHeight: MIN_HEIGHT, marginTop: spacePx['2xl'] },
});
