import { maxBy, minBy, uniq } from 'es-toolkit';
import { DateTime } from 'luxon';
import { memo, type PropsWithChildren } from 'react';
import { View } from 'react-native';
import { QelText } from '@/components/qel/QelText';
import { formatCurrency, formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import type { PlacedPoint } from './slideLine';

const LABEL_HEIGHT = 16;
const LABEL_GAP = 6;

/** The room that a line leaves for its labels: one above it, and below it another and the days. */
export const LABEL_ROOM = { top: LABEL_HEIGHT + LABEL_GAP, bottom: 2 * LABEL_HEIGHT + LABEL_GAP };

// Its room is fixed: like the chart engine's labels, it doesn't grow with the system's text size.
const Label = ({ children }: PropsWithChildren) => (
  <QelText size="xs" color="secondary" numberOfLines={1} allowFontScaling={false} className="tabular-nums">
    {children}
  </QelText>
);

function formatDays(points: readonly PlacedPoint[]) {
  const days = points.map(({ x }) => DateTime.fromMillis(x));
  const areThisYear = days.every((day) => day.hasSame(DateTime.now(), 'year'));
  return days.map((day) => day.toFormat(areThisYear ? 'MMM d' : 'MMM d, yyyy', { locale: 'en-US' }));
}

/** Names the line's first and last day, and its highest and lowest value beside their points. */
export const LineLabels = memo(function LineLabels({ points, width }: { points: PlacedPoint[]; width: number }) {
  const [highest, lowest] = [maxBy(points, ({ y }) => y), minBy(points, ({ y }) => y)];
  const [first, last] = [points[0], points.at(-1)];
  if (!highest || !lowest || !first || !last) return null;

  const areDollarsAlike = formatCurrencyNoCents(highest.y) === formatCurrencyNoCents(lowest.y);
  const format = areDollarsAlike ? formatCurrency : formatCurrencyNoCents;
  const values = [
    { ...highest, top: highest.top - LABEL_GAP - LABEL_HEIGHT },
    { ...lowest, top: lowest.top + LABEL_GAP },
  ].slice(0, highest.y === lowest.y ? 1 : 2);

  return (
    <>
      {values.map(({ y, left, top }) => (
        // The growing gaps centre a label on its point, and push it inwards near an edge.
        <View key={y} className="absolute inset-x-gutter flex-row" style={{ top }}>
          <View style={{ flexGrow: left }} />
          <Label>{format(y)}</Label>
          <View style={{ flexGrow: width - left }} />
        </View>
      ))}
      <View className="absolute inset-x-gutter bottom-0 flex-row justify-between">
        {uniq(formatDays([first, last])).map((day) => (
          <Label key={day}>{day}</Label>
        ))}
      </View>
    </>
  );
});
