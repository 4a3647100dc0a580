/*
 * Previews a card of unknown size, scaled to fit its box, over a grid of dots and with zoom and
 * pan. The box and the card are each measured on layout, and the scale follows from the two sizes.
 * Until both are known the scale is 0, which hides the card and shows a spinner. The same sizes go
 * into the shared values that the zoom view and the centre button work with.
 */
import { useEffect, useId, useState, type PropsWithChildren } from 'react';
import { StyleSheet, View, type LayoutChangeEvent } from 'react-native';
import Svg, { Circle, Defs, Pattern, Rect } from 'react-native-svg';
import { QelCrosshairIcon } from '@/components/qel/QelIcon';
import { QelIconButton } from '@/components/qel/QelIconButton';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { useTheme } from '@/theme/useTheme';
import { recenterZoomPan, useZoomPanSharedValues } from './zoomPan';
import { ZoomPanView } from './ZoomPanView';

/** What the card keeps free around itself, both sides together. */
const MARGINS = 32;
const DOT_SPACING = 16;
/** More than any card needs, so that the preview's own width never squeezes it. */
const NATURAL_ROOM = 4000;

type Size = { width: number; height: number };

/**
 * The starting size for both measurements, which makes the first scale 0.
 */
const NO_SIZE: Size = { width: 0, height: 0 };

/**
 * The tighter side decides. A box of 360 by 400 and a card of 656 by 400 give 328 / 656 = 0.5 and
 * 368 / 400 = 0.92, so the scale is 0.5. Nothing caps it at 1, so a small card is enlarged.
 */
export function getFitScale(container: Size, card: Size) {
  // Guards the divisions below against a card that hasn't been measured. A box narrower than the
  // margins also ends at 0, through the lower bound.
  if (Math.min(container.width, container.height, card.width, card.height) <= 0) return 0;
  return Math.max(0, Math.min((container.width - MARGINS) / card.width, (container.height - MARGINS) / card.height));
}

function DotGrid() {
  // Unique to each grid, so that the fill finds its own pattern even when several are on one page.
  const id = useId();
  const { color } = useTheme().variables;
  return (
    <View aria-hidden style={[StyleSheet.absoluteFill, { pointerEvents: 'none' }]}>
      <Svg width="100%" height="100%">
        <Defs>
          <Pattern id={id} width={DOT_SPACING} height={DOT_SPACING} patternUnits="userSpaceOnUse">
            <Circle cx={1} cy={1} r={1} fill={color.content.secondary} fillOpacity={0.35} />
          </Pattern>
        </Defs>
        <Rect width="100%" height="100%" fill={`url(#${id})`} />
      </Svg>
    </View>
  );
}

/** Shows a card of any size as large as there is room. Only the preview is scaled; the card keeps its own size. */
export function ChartSharePreview({ isReady = true, children }: PropsWithChildren<{ isReady?: boolean }>) {
  const values = useZoomPanSharedValues();
  const [container, setContainer] = useState(NO_SIZE);
  const [card, setCard] = useState(NO_SIZE);
  // Feeds no loop: a transform doesn't change what onLayout reports, so the card is still measured
  // at its natural size.
  const scale = getFitScale(container, card);

  // The zoom view needs the size as seen and not the natural one: a card 656 wide at 0.5 is passed
  // on as 328.
  useEffect(() => {
    values.contentW.set(card.width * scale);
    values.contentH.set(card.height * scale);
  }, [values, card, scale]);

  // Stored twice on purpose: the shared values serve the gestures, and the state triggers the
  // render that works out the new scale.
  function measureContainer({ nativeEvent: { layout } }: LayoutChangeEvent) {
    values.containerW.set(layout.width);
    values.containerH.set(layout.height);
    setContainer(layout);
  }

  return (
    <View className="flex-1 overflow-hidden rounded-md bg-background-tertiary" onLayout={measureContainer}>
      <DotGrid />
      <ZoomPanView values={values}>
        <View style={styles.naturalRoom}>
          <View
            className="shadow-lg"
            style={{ transform: [{ scale }], opacity: scale === 0 ? 0 : 1 }}
            onLayout={({ nativeEvent }) => setCard(nativeEvent.layout)}
          >
            {isReady && children}
          </View>
        </View>
      </ZoomPanView>
      {scale === 0 ? (
        <View style={[StyleSheet.absoluteFill, styles.spinner]}>
          <QelSpinner size="lg" />
        </View>
      ) : (
        <View className="absolute right-sm bottom-sm">
          <QelIconButton size="md" aria-label="Center" onPress={() => recenterZoomPan(values)}>
            <QelCrosshairIcon />
          </QelIconButton>
        </View>
      )}
    </View>
  );
}

/**
 * The room is far larger than the box and mustn't shrink, or the card would be laid out in the
 * preview's width. Centring keeps the card in the middle of it. The spinner lets touches through.
 */
const styles = StyleSheet.create({
  naturalRoom: {
    flexShrink: 0,
    width: NATURAL_ROOM,
    height: NATURAL_ROOM,
    alignItems: 'center',
    justifyContent: 'center',
  },
  spinner: { alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
});
