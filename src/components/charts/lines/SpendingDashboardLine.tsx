/*
 * Draws spending totals by day as SVG, with value ticks, day labels, a legend and the latest
 * amount at its point. MeasureView supplies the width, layOutSpending turns data and size into
 * coordinates and paths, and Plot draws them. The drawing order matters, as later shapes cover
 * earlier ones: grid and texts, areas, edges, lines, then the marker. The amount is a native view
 * laid over the SVG.
 */
import { View, type ViewStyle } from 'react-native';
import Svg, { Circle, Line, Path, Text } from 'react-native-svg';
import { MeasureView } from '@/components/kit/layout/MeasureView';
import { QelText } from '@/components/qel/QelText';
import { Untranslated } from '@/platform/pageText';
import { spacePx } from '@/theme/tokens';
import { fontFamilies } from '@/theme/typography';
import { useTheme } from '@/theme/useTheme';
import { getAxisLabelStyle } from '../axes';
import { ChartLegend } from '../legend/ChartLegend';
import { getLegendItemsForLines, pairLines } from './lineOptions';
import { getLatestPoint, layOutSpending, type SpendingLines } from './spendingLine';

/**
 * Also replaces a strokeWidth of 0, which counts as not set.
 */
const DEFAULT_WIDTH = 4;
const EDGE_WIDTH = 1;
/**
 * The amount is raised by this much as well, so that its box ends at the marker's upper rim.
 */
const MARKER_RADIUS = 4.5;

/** From a label's baseline up to its middle. */
const HALF_LETTER = 4;

export type SpendingDashboardLineProps = SpendingLines & { height: number };

type Layout = ReturnType<typeof layOutSpending>;
type PlacedLine = Layout['lines'][number];
type Latest = NonNullable<Layout['latest']>;

/** Beside, over or before the marked point, so that it stays inside the plot. */
function placeLabel({ align, x }: Latest, width: number): ViewStyle {
  // Puts the label's right edge on the point by measuring from the other side: with a width of 300
  // and x at 280, right is 20.
  if (align === 'right') return { right: width - x };
  // A centred label starts at the point and moves back by half its own width, which isn't known
  // before the text is laid out.
  return align === 'left' ? { left: x } : { left: x, transform: [{ translateX: '-50%' }] };
}

/**
 * The extra width draws the same path as a wider band underneath. With the default of 4 and an
 * edge of 1 on both sides the band is 6 wide, and the line then covers its middle 4.
 */
const stroke = ({ linePath, strokeWidth }: PlacedLine, color: string, extraWidth = 0) => (
  <Path
    key={color}
    d={linePath}
    fill="none"
    stroke={color}
    strokeWidth={(strokeWidth || DEFAULT_WIDTH) + extraWidth}
    strokeLinecap="round"
    strokeLinejoin="round"
  />
);

function Plot({ width, height, ...lines }: SpendingDashboardLineProps & { width: number }) {
  const theme = useTheme();
  // Shares the label style of the engine's charts, so that the axes look alike although these are
  // plain SVG texts.
  const { color, fontSize } = getAxisLabelStyle(theme);
  const label = { fill: color, fontSize, fontFamily: fontFamilies['primary-book'] };
  // The plot is narrower than the box: at a width of 300, with amounts of up to five characters,
  // it runs from 36 to 282.
  const plot = layOutSpending(lines, width, height);
  // Undefined while no day has a balance, and then both the marker and the amount are left out.
  const { latest } = plot;

  return (
    <>
      <Untranslated>
        <Svg aria-hidden width={width} height={height}>
          {plot.ticks.map(({ y }) => (
            <Line key={y} x1={plot.left} x2={plot.right} y1={y} y2={y} stroke={theme.variables.color.chart.axis} />
          ))}
          {plot.ticks.map(({ label: text, y }) => (
            <Text key={y} {...label} x={plot.left - 8} y={y + HALF_LETTER} textAnchor="end">
              {text}
            </Text>
          ))}
          {plot.days.map(({ label: text, x }) => (
            <Text key={x} {...label} x={x} y={plot.bottom + 14 + HALF_LETTER} textAnchor="middle">
              {text}
            </Text>
          ))}
          {/* Behind all lines, so that none is dimmed by the area of another. */}
          {plot.lines.slice(1).map(({ areaPath, lineColor }) => (
            <Path key={lineColor} d={areaPath} fill={lineColor} fillOpacity={0.25} />
          ))}
          {plot.lines.map((line) => line.edgeColor && stroke(line, line.edgeColor, 2 * EDGE_WIDTH))}
          {plot.lines.map((line) => stroke(line, line.lineColor))}
          {latest && <Circle cx={latest.x} cy={latest.y} r={MARKER_RADIUS} fill={plot.lines[1]?.lineColor} />}
        </Svg>
      </Untranslated>
      {latest && (
        // Its ground keeps the amount legible where the other line runs behind it.
        <View
          className="absolute rounded-sm bg-background-primary px-px"
          style={[{ bottom: height - latest.y + MARKER_RADIUS }, placeLabel(latest, width)]}
        >
          <QelText size="xs" weight="medium" color="brand" allowFontScaling={false}>
            {latest.text}
          </QelText>
        </View>
      )}
    </>
  );
}

/**
 * The running total of this period against the previous one's, day by day. It stands on the first screen, so it is plain
 * SVG and never waits for the chart engine.
 */
export function SpendingDashboardLine(props: SpendingDashboardLineProps) {
  const { data, yDataKeys, lineOptions, height } = props;
  // Comes from the data alone, so the accessible name is complete before the width is measured.
  // That name has to carry the amount, since the SVG is hidden from screen readers.
  const latest = getLatestPoint(data);

  return (
    <View className="px-default">
      <View accessible role="img" aria-label={`Spending by day${latest ? `, ${latest.text} so far` : ''}`}>
        <MeasureView style={{ height }}>{(layout) => layout && <Plot {...props} width={layout.width} />}</MeasureView>
      </View>
      <ChartLegend items={getLegendItemsForLines(pairLines(yDataKeys, lineOptions)).reverse()} marginTop={spacePx.xs} />
    </View>
  );
}
