/*
 * Draws one day of a month calendar as a small square: the day number, with coloured dots under
 * it. The items given for the day decide how it behaves. Without items it is disabled and has
 * neither a label nor a press handler. With items, a press hands the ISO date back to the parent,
 * and each dot takes its colour from the status that the shared recurring helper derives.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { cn } from '@/theme/classNames';
import { isoDateToMonthDayAndYear, parseISODate } from '@common/lib/dates';
import { pluralize } from '@common/lib/pluralize';
import { getRecurringCalendarDotStatus, type RecurringDotStatus } from '@common/lib/recurring/lists';
import type { CalendarItem } from './useRecurringMonth';

export const DATE_HEIGHT = 36;
/**
 * Caps the dots only: five items show three dots, while the count in the label still comes from
 * all five.
 */
const MAX_DOTS = 3;

const DOT_COLORS: Record<RecurringDotStatus, string> = {
  upcoming: 'bg-tag-blue',
  missed: 'bg-tag-red',
  completed: 'bg-tag-green',
  partial: 'bg-tag-yellow',
  unpaid: 'bg-tag-red',
};

/**
 * The helper takes a flag, so the account object on the stream is reduced to whether it exists.
 */
const getDotStatus = (item: CalendarItem) =>
  getRecurringCalendarDotStatus({
    ...item,
    hasCreditReportLiabilityAccount: !!item.stream.creditReportLiabilityAccount,
  });

interface Props {
  isoDate: string;
  isToday: boolean;
  /**
   * `memo` compares by identity, so a parent that builds a new array on each render makes the cell
   * render again.
   */
  items?: readonly CalendarItem[];
  onPress: (isoDate: string) => void;
}

/** A day of the shown month, with a dot for each of its first items. It opens only if it has any. */
export const DateCell = memo(function DateCell({ isoDate, isToday, items = [], onPress }: Props) {
  const hasItems = items.length > 0;
  const day = parseISODate(isoDate);
  const count = pluralize('recurring item', items.length, { inclusive: true });

  return (
    <QelPressable
      useMinimumArea={hasItems}
      disabled={!hasItems}
      onPress={hasItems ? () => onPress(isoDate) : undefined}
      aria-label={hasItems ? `${isoDateToMonthDayAndYear(isoDate)}, ${count}` : undefined}
      aria-current={isToday ? 'date' : undefined}
      style={styles.cell}
      className={cn(
        'items-center justify-center rounded-md',
        isToday && 'bg-background-tertiary',
        hasItems && 'active:bg-background-secondary-hover web:hover:bg-background-secondary-hover',
      )}
    >
      <QelText weight={isToday ? 'medium' : 'book'}>{day.day}</QelText>
      <View className="absolute inset-x-0 flex-row justify-center gap-2xs" style={styles.dots}>
        {items.slice(0, MAX_DOTS).map((item, index) => (
          <View key={index} className={cn('size-1.5 rounded-full', DOT_COLORS[getDotStatus(item)])} />
        ))}
      </View>
    </QelPressable>
  );
});

const styles = StyleSheet.create({ cell: { width: DATE_HEIGHT, height: DATE_HEIGHT }, dots: { bottom: -3 } });
