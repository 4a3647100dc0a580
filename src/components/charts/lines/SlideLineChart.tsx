/*
 * Draws values over time as an SVG line and lets a drag move a marker along it. One layout, kept
 * while the points, range and size stay the same, places the line, its labels, the marker and the
 * scrub positions, so they agree on where a point lies. A scrub reports an index, which Plot
 * stores as the marked one and passes on as a point through onSlide. The end of the scrub clears
 * the mark and calls onSlideEnd.
 */
import { DateTime } from 'luxon';
import { memo, useId, useMemo, useState } from 'react';
import { View } from 'react-native';
import Svg, { Defs, LinearGradient, Path, Stop } from 'react-native-svg';
import { triggerHaptic } from '@/platform/haptics';
import { MeasureView } from '@/components/kit/layout/MeasureView';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { ScrubArea } from '../engine/ScrubArea';
import { LABEL_ROOM, LineLabels } from './LineLabels';
import { layOutLine, type LinePoint, type VerticalRange } from './slideLine';

const MARKER_SIZE = 12;

export type SlideLineChartProps = {
  /** Oldest first. */
  points: readonly LinePoint[];
  /**
   * The values at the bottom and the top of the line's room. Points aren't clamped to it: a value
   * above max lands higher than that room.
   */
  range: VerticalRange;
  height: number;
  /** By default the width of the parent. */
  width?: number;
  color: string;
  onSlide?: (point: LinePoint) => void;
  onSlideEnd?: () => void;
  'aria-label'?: string;
};

type LineProps = { linePath: string; areaPath: string; color: string; width: number; height: number };

const Line = memo(function Line({ linePath, areaPath, color, width, height }: LineProps) {
  // On the web an SVG id counts for the whole page, so a fixed one could fill this area with
  // another chart's gradient.
  const fillId = useId();
  return (
    <Svg aria-hidden width={width} height={height}>
      <Defs>
        <LinearGradient id={fillId} x1="0" y1="0" x2="0" y2="1">
          <Stop offset={0} stopColor={color} stopOpacity={0.22} />
          <Stop offset={1} stopColor={color} stopOpacity={0} />
        </LinearGradient>
      </Defs>
      <Path d={areaPath} fill={`url(#${fillId})`} />
      <Path d={linePath} fill="none" stroke={color} strokeWidth={2} strokeLinejoin="round" />
    </Svg>
  );
});

function describePoint(point?: LinePoint) {
  // An index without a point, as in an empty series, gives an empty text instead of failing on its
  // fields.
  if (!point) return '';
  return `${DateTime.fromMillis(point.x).toFormat('MMM d, yyyy', { locale: 'en-US' })}, ${formatCurrency(point.y)}`;
}

function Plot({ points, range, width, height, color, onSlide, onSlideEnd }: SlideLineChartProps & { width: number }) {
  // LABEL_ROOM takes the place of the default insets: 22 above and 38 below, so a height of 180
  // leaves 120 for the line.
  const layout = useMemo(() => layOutLine(points, range, width, height, LABEL_ROOM), [points, range, width, height]);
  const [markedIndex, setMarkedIndex] = useState<number>();
  // If the points change during a drag and the index lies past their end, this is undefined and
  // the marker disappears.
  const marked = markedIndex === undefined ? undefined : layout.places[markedIndex];

  return (
    <>
      <Line linePath={layout.linePath} areaPath={layout.areaPath} color={color} width={width} height={height} />
      <LineLabels points={layout.places} width={width} />
      <ScrubArea
        pointCount={points.length}
        toIndex={layout.getNearestIndex}
        toX={(index) => layout.places[index]?.left}
        describePoint={(index) => describePoint(points[index])}
        onScrubStart={() => triggerHaptic()}
        onScrub={(index) => {
          setMarkedIndex(index);
          // Hands over the caller's own point, without the left and top of its place.
          if (points[index]) onSlide?.(points[index]);
        }}
        onScrubEnd={() => {
          setMarkedIndex(undefined);
          onSlideEnd?.();
        }}
      />
      {marked && (
        <View
          className="absolute rounded-full border-2 border-background-primary"
          style={{
            left: marked.left + 0.5 - MARKER_SIZE / 2,
            top: marked.top - MARKER_SIZE / 2,
            width: MARKER_SIZE,
            height: MARKER_SIZE,
            backgroundColor: color,
            pointerEvents: 'none',
          }}
        />
      )}
    </>
  );
}

/**
 * A line of balances without axes, read by dragging along it. It opens the busiest screens, so it is plain SVG and
 * never waits for the chart engine.
 */
export function SlideLineChart({ 'aria-label': label = 'Chart', width, ...props }: SlideLineChartProps) {
  const size = { width: width ?? '100%', height: props.height } as const;
  // The default of 0 stands for a layout that isn't measured yet. Nothing is drawn until there is
  // a width to spread the points over.
  const draw = (room = 0) => room > 0 && <Plot {...props} width={room} />;
  return (
    <View role="group" aria-label={label} className="overflow-hidden" style={size}>
      {width === undefined ? <MeasureView style={size}>{(layout) => draw(layout?.width)}</MeasureView> : draw(width)}
    </View>
  );
}
