/*
 * Draws one day of a calendar grid in layers: a band, then a dot, then an icon or the day's
 * number. getMarks finds the range that the day is in and whether the day is its start or end, and
 * from this come the band's edges and the colours. Days outside the grid's span keep their cell,
 * but their number is invisible and their icon isn't drawn.
 */
import type { DateTime } from 'luxon';
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { QelText } from '@/components/qel/QelText';
import { toISODate } from '@common/lib/dates';
import type { DateIcons, HighlightRange } from './reviewMonth';

/**
 * The dot takes it as its width too, so it is a circle as high as the cell.
 */
const HEIGHT = 36;

export interface DateCellProps {
  date: DateTime;
  /** The days that the grid is of. */
  startDate: DateTime;
  endDate: DateTime;
  isFirstInRow: boolean;
  isLastInRow: boolean;
  /** How far the band of a row's first and last day reaches beyond the grid. */
  sideSpacing: number;
  highlightRanges: readonly HighlightRange[];
  dateIcons: DateIcons;
}

function getMarks(date: DateTime, highlightRanges: readonly HighlightRange[]) {
  // The first match wins, so the order of the ranges decides where two overlap. A Luxon interval
  // doesn't contain its own end: for a cell dated at midnight, a range that ends at midnight on
  // the 10th leaves the 10th unmarked, while one that ends later that day includes it.
  const range = highlightRanges.find(({ interval }) => interval.contains(date));
  const isStart = !!range?.interval.start.hasSame(date, 'day');
  const isEnd = !!range?.interval.end.hasSame(date, 'day');
  const hasDot = (isStart && !!range?.showDotAtStart) || (isEnd && !!range?.showDotAtEnd);
  return { range, isStart, isEnd, hasDot };
}

export function DateCell(props: DateCellProps) {
  const { date, startDate, endDate, isFirstInRow, isLastInRow, sideSpacing, dateIcons } = props;
  const { range, isStart, isEnd, hasDot } = getMarks(date, props.highlightRanges);
  const icon = dateIcons[toISODate(date)];
  // The start counts as inside and the end as outside. With an end in the last moment of the 31st,
  // midnight of the 31st is still inside.
  const isOutside = date < startDate || date >= endDate;

  // A dot cuts the band at the cell's middle, so that it begins or ends under the dot. !isStart
  // keeps a range of one day from being cut on both sides, which would leave no width. Elsewhere
  // the band fills the cell, and in the outer columns it reaches sideSpacing further. An end
  // without a dot gets a line as its edge; the spread comes last, so its right: 0 replaces the
  // negative one.
  const band = range && {
    backgroundColor: range.backgroundColor,
    left: isStart && hasDot ? ('50%' as const) : isFirstInRow ? -sideSpacing : 0,
    right: isEnd && !isStart && hasDot ? ('50%' as const) : isLastInRow ? -sideSpacing : 0,
    ...(isEnd && !hasDot && { borderRightWidth: 2, borderRightColor: range.circleColor, right: 0 }),
  };

  return (
    <View className="flex-1 items-center justify-center" style={styles.cell}>
      {band && <View className="absolute inset-y-0" style={band} />}
      {hasDot && <View className="absolute" style={[styles.dot, { backgroundColor: range?.circleColor }]} />}
      {icon && !isOutside ? (
        // In a browser, the dot would lie over an icon without a view of its own.
        <View>
          <Icon name={icon} size={24} color={hasDot ? 'content.white' : range?.circleColor} />
        </View>
      ) : (
        <QelText
          size="xs"
          color={hasDot ? 'white' : range ? 'primary' : 'secondary'}
          className="tabular-nums"
          style={isOutside && styles.outside}
        >
          {date.day}
        </QelText>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  cell: { height: HEIGHT },
  dot: { width: HEIGHT, height: HEIGHT, borderRadius: HEIGHT },
  outside: { opacity: 0 },
});
