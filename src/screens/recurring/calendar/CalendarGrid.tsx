/*
 * Lays out one month as rows of seven days, with arrows that move to the month before or after.
 * The shown month belongs to the caller: the arrows pass a new date to `setStartDate`, and the
 * grid follows once `startDate` comes back changed. Items are grouped by date once, and each
 * `DateCell` gets those of its own day.
 */
import { groupBy, range } from 'es-toolkit';
import type { DateTime } from 'luxon';
import { memo, useMemo } from 'react';
import { View } from 'react-native';
import { Dimmed } from '@/components/kit/layout/Dimmed';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { useToday } from '@/lib/hooks/useToday';
import { toISODate } from '@common/lib/dates';
import { DATE_HEIGHT, DateCell } from './DateCell';
import type { CalendarItem } from './useRecurringMonth';
import { getCellDateForWeekWithSundayStart, getNumRowsForWeekWithSundayStart } from '../weeks';

/**
 * Column offsets, shared by the headings and the dates so that both line up.
 */
const WEEKDAYS = range(7);

function ArrowButton({
  icon,
  label,
  onPress,
}: {
  icon: 'chevron-left' | 'chevron-right';
  /**
   * The button shows only an icon, so this is the name a screen reader gives it.
   */
  label: string;
  onPress: () => void;
}) {
  return (
    <QelPressable
      useMinimumArea
      aria-label={label}
      onPress={onPress}
      className="rounded-pill bg-background-secondary p-xs active:bg-background-secondary-hover web:hover:bg-background-secondary-hover"
    >
      <Icon name={icon} size={20} />
    </QelPressable>
  );
}

interface Props {
  title: string;
  /** The first moment of the shown month. */
  startDate: DateTime;
  /**
   * Gets `startDate` moved by one month. As that is the first of a month, 1 March becomes 1
   * February, and no day is lost to a shorter month.
   */
  setStartDate: (startDate: DateTime) => void;
  /**
   * Each item's `date` must be written as `toISODate` writes it, or its cell won't find it.
   */
  items?: readonly CalendarItem[];
  onPressDay: (isoDate: string) => void;
  disabled?: boolean;
}

/**
 * One shared array: a literal as the default would be new on each render, and the items would be
 * grouped again each time.
 */
const NO_ITEMS: CalendarItem[] = [];

/**
 * `memo` helps only while the caller passes the same callbacks and items between renders.
 */
export const CalendarGrid = memo(function CalendarGrid(props: Props) {
  const { title, startDate, setStartDate, items = NO_ITEMS, onPressDay, disabled } = props;
  // Two items on 2025-01-05 and one on 2025-01-09 give two keys. A day without items has no key,
  // so its cell gets undefined.
  const itemsByDate = useMemo(() => groupBy(items, ({ date }) => date), [items]);
  const today = useToday();

  // The weekday names are formatted from the dates of the first row. Some of these may fall in the
  // month before, which doesn't matter for a name.
  return (
    <View className="bg-nav-bar-primary-background px-default pb-default lg:mx-gutter lg:mt-default lg:rounded-lg lg:pt-default">
      <Dimmed disabled={disabled}>
        <View className="flex-row items-center gap-xs pb-xs">
          <QelText role="heading" aria-level={2} aria-live="polite" size="xl" weight="medium" className="flex-1">
            {title}
          </QelText>
          <ArrowButton
            icon="chevron-left"
            label="Previous month"
            onPress={() => setStartDate(startDate.minus({ months: 1 }))}
          />
          <ArrowButton
            icon="chevron-right"
            label="Next month"
            onPress={() => setStartDate(startDate.plus({ months: 1 }))}
          />
        </View>
        <View aria-hidden className="flex-row justify-around pb-xs">
          {WEEKDAYS.map((weekday) => (
            <QelText
              key={weekday}
              size="xs"
              weight="medium"
              color="secondary"
              numberOfLines={1}
              // A seventh of the width has no room for more.
              maxFontSizeMultiplier={1.1}
              className="text-center uppercase"
              // Wider than the dates below, or large text would be cut.
              style={{ width: DATE_HEIGHT + 8, marginHorizontal: -4 }}
            >
              {getCellDateForWeekWithSundayStart(startDate, 0, weekday).toFormat('ccc', { locale: 'en-US' })}
            </QelText>
          ))}
        </View>
        {range(getNumRowsForWeekWithSundayStart(startDate, startDate.endOf('month'))).map((row) => (
          <View key={row} className="mb-xs flex-row justify-around">
            {WEEKDAYS.map((weekday) => {
              const date = getCellDateForWeekWithSundayStart(startDate, row, weekday);
              // The first and last rows can reach into the neighbouring months. An empty view of
              // the same width holds the place, or `justify-around` would spread the remaining
              // dates out of their columns. January 2025 starts on a Wednesday, so its first row
              // has three of these.
              if (!date.hasSame(startDate, 'month')) return <View key={weekday} style={{ width: DATE_HEIGHT }} />;
              // The same string finds the day's items, is compared with today, and identifies the
              // day to the cell.
              const isoDate = toISODate(date);
              return (
                <DateCell
                  key={weekday}
                  isoDate={isoDate}
                  isToday={isoDate === today}
                  items={itemsByDate[isoDate]}
                  onPress={onPressDay}
                />
              );
            })}
          </View>
        ))}
      </Dimmed>
    </View>
  );
});
