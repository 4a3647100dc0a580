/*
 * Draws the timeline's rows as SVG and pairs the picture with a scrubbing area. layOutTimeline
 * computes the geometry, and Drawing only places its paths and labels. ScrubArea gets toIndex and
 * toX from the same layout, so that a position stands for the month drawn there. The SVG is hidden
 * from screen readers, and describeMonth puts a month into words.
 */
import { Fragment, memo, useMemo } from 'react';
import Svg, { Line, Path, Text } from 'react-native-svg';
import { Untranslated } from '@/platform/pageText';
import { getAxisLabelStyle } from '@/components/charts/axes';
import { ScrubArea } from '@/components/charts/engine/ScrubArea';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { fontFamilies } from '@/theme/typography';
import { useTheme } from '@/theme/useTheme';
import { isoDateToMonthAndYear } from '@common/lib/dates';
import { COMPARISON_LINE_DATA_ID, type TimelineRow } from './projections';
import { getAccountIds, layOutTimeline, sumPrincipal, type Timeline } from './timelineLayout';

interface DrawingProps {
  layout: ReturnType<typeof layOutTimeline>;
  colors: Timeline['accountColors'];
  width: number;
  height: number;
}

/**
 * Memoised because TimelinePicture renders again as the scrubbed index changes above it. That
 * works only while layout and colors stay the same objects, so neither may be rebuilt on each
 * render.
 */
const Drawing = memo(function Drawing({ layout, colors, width, height }: DrawingProps) {
  const theme = useTheme();
  const { color, fontSize } = getAxisLabelStyle(theme);
  const label = { fill: color, fontSize, fontFamily: fontFamilies['primary-book'] };

  // SVG paints in document order: the grid lines lie under the areas and the comparison over them.
  // A text's y is its baseline, so a third of the font size moves a value label down until it sits
  // about level with its line.
  return (
    <Untranslated>
      <Svg aria-hidden width={width} height={height}>
        {layout.valueLabels.map(({ text, y }) => (
          <Fragment key={y}>
            <Line x1={layout.left} x2={layout.right} y1={y} y2={y} stroke={theme.variables.color.chart.axis} />
            <Text {...label} x={layout.left - 8} y={y + fontSize / 3} textAnchor="end">
              {text}
            </Text>
          </Fragment>
        ))}
        {layout.monthLabels.map(({ text, x }) => (
          <Text key={x} {...label} x={x} y={height - 4} textAnchor="middle">
            {text}
          </Text>
        ))}
        {layout.areas.map(({ id, path }) => (
          <Path key={id} d={path} fill={colors[id]} fillOpacity={0.75} />
        ))}
        {!!layout.comparisonPath && (
          <Path
            d={layout.comparisonPath}
            fill="none"
            stroke={colors[COMPARISON_LINE_DATA_ID]}
            strokeWidth={2}
            strokeDasharray="4 4"
          />
        )}
      </Svg>
    </Untranslated>
  );
});

/**
 * Counts the accounts alone, not the comparison. An index without a row gives an empty text.
 */
function describeMonth(row: TimelineRow | undefined, timeline: Timeline) {
  if (!row) return '';
  return `${isoDateToMonthAndYear(row.date)}, ${formatCurrency(sumPrincipal(row, getAccountIds(timeline)))}`;
}

interface Props {
  timeline: Timeline;
  rows: readonly TimelineRow[];
  width: number;
  height: number;
  onScrub: (index: number) => void;
  onScrubEnd: () => void;
}

/** The tab opens with it, so it is plain SVG and never waits for the chart engine. */
export function TimelinePicture({ timeline, rows, width, height, onScrub, onScrubEnd }: Props) {
  const layout = useMemo(() => layOutTimeline(timeline, rows, width, height), [timeline, rows, width, height]);
  return (
    <>
      <Drawing layout={layout} colors={timeline.accountColors} width={width} height={height} />
      <ScrubArea
        pointCount={rows.length}
        toIndex={layout.toIndex}
        toX={layout.toX}
        describePoint={(index) => describeMonth(rows[index], timeline)}
        onScrub={onScrub}
        onScrubEnd={onScrubEnd}
      />
    </>
  );
}
