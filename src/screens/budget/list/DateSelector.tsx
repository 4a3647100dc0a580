/*
 * Draws a horizontal strip of month tiles and keeps the chosen one centred. MeasureView supplies
 * the width, Strip turns the date into a scroll offset, and a Tile reports a press through
 * onChange. The date belongs to the caller, so a press moves nothing until the new date comes back
 * as a prop, changes the offset and runs the effect.
 */
import { range } from 'es-toolkit';
import type { DateTime } from 'luxon';
import { memo, useEffect, useRef, type ComponentRef } from 'react';
import { ScrollView, View } from 'react-native';
import { MeasureView } from '@/components/kit/layout/MeasureView';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useToday } from '@/lib/hooks/useToday';
import { arrowKeyProps } from '@/platform/inputProps';
import { cn } from '@/theme/classNames';
import { isoDateToMonthAndYear, parseISODate, toISODate } from '@common/lib/dates';

/**
 * Makes 49 tiles: 24 before this month, 24 after, and this month itself.
 */
const MONTHS_EACH_WAY = 24;
const TILE_WIDTH = 70;
/**
 * From the left edge of one tile to that of the next, so the gap is 80 - 70 = 10. The offset, the
 * snapping and the gap all build on it and must change together.
 */
const STEP = 80;

type Props = { date: DateTime; onChange: (month: DateTime) => void };

/**
 * Goes to the first of the month before adding, since Luxon would otherwise clamp late days:
 * January 31 plus one month ends in February's last day. The end of range is exclusive, hence the
 * + 1.
 */
function getDefaultDates(today: string) {
  const thisMonth = parseISODate(today).startOf('month');
  return range(-MONTHS_EACH_WAY, MONTHS_EACH_WAY + 1).map((months) => thisMonth.plus({ months }));
}

/** Two years back and two ahead of this month, in a strip that keeps the chosen month in its middle. */
export const DateSelector = memo(function DateSelector({ date, onChange }: Props) {
  return (
    <MeasureView style={{ height: 60 }}>
      {(layout) => layout && <Strip {...{ date, onChange }} width={layout.width} />}
    </MeasureView>
  );
});

function Strip({ date, onChange, width }: Props & { width: number }) {
  const today = useToday();
  const dates = getDefaultDates(today);
  // This month has index 24, so its offset is 24 * 80 = 1920. A date outside the strip gives -1,
  // which is raised to 0 and leads to the first tile.
  const offset =
    Math.max(
      0,
      dates.findIndex((month) => month.hasSame(date, 'month')),
    ) * STEP;
  const strip = useRef<ComponentRef<typeof ScrollView>>(null);
  const center = useStableCallback((animated: boolean) => strip.current?.scrollTo({ x: offset, animated }));
  // It opens in place: a browser adds what is left of a smooth scroll to the jump that follows the first layout.
  const isOpen = useRef(false);
  // Runs when the offset changes. The first run jumps, and later ones glide.
  useEffect(() => {
    center(isOpen.current);
    isOpen.current = true;
  }, [center, offset]);

  // With a width of 390 the side padding is (390 - 70) / 2 = 160. Tile 24 then starts at 160 +
  // 1920 = 2080 and, scrolled by 1920, stands at 160, with equal space on both sides.
  return (
    <ScrollView
      ref={strip}
      horizontal
      contentOffset={{ x: offset, y: 0 }}
      showsHorizontalScrollIndicator={false}
      onContentSizeChange={() => center(false)}
      snapToInterval={STEP}
      decelerationRate="fast"
      // So that the first and the last month can stand in the middle, too.
      contentContainerStyle={{ paddingHorizontal: (width - TILE_WIDTH) / 2 }}
    >
      <View
        role="radiogroup"
        aria-label="Month"
        className="flex-row"
        style={{ gap: STEP - TILE_WIDTH }}
        {...arrowKeyProps}
      >
        {dates.map((month) => (
          <Tile
            key={toISODate(month)}
            isoDate={toISODate(month)}
            isChosen={month.hasSame(date, 'month')}
            isThisMonth={month.hasSame(parseISODate(today), 'month')}
            onChange={onChange}
          />
        ))}
      </View>
    </ScrollView>
  );
}

/**
 * The month travels as a string because the dates are rebuilt on each render. Equal strings let
 * memo skip the tiles whose flags and handler haven't changed.
 */
type TileProps = { isoDate: string; isChosen: boolean; isThisMonth: boolean; onChange: Props['onChange'] };

/**
 * Only the chosen tile is in the tab order, as is usual in a radio group.
 */
const Tile = memo(function Tile({ isoDate, isChosen, isThisMonth, onChange }: TileProps) {
  const month = parseISODate(isoDate);
  const color = isChosen ? 'white' : 'primary';
  return (
    <QelPressable
      aria-label={isoDateToMonthAndYear(isoDate)}
      role="radio"
      aria-checked={isChosen}
      tabIndex={isChosen ? 0 : -1}
      onPress={() => onChange(month)}
      style={{ width: TILE_WIDTH }}
      className={cn(
        'h-15 items-center justify-center rounded-md border',
        isChosen
          ? 'border-transparent bg-background-brand'
          : 'border-border-primary active:bg-background-primary-hover web:hover:bg-background-primary-hover',
        isThisMonth && !isChosen && 'bg-background-secondary',
      )}
    >
      <QelText size="lg" weight="medium" color={color} className="uppercase">
        {month.toFormat('MMM', { locale: 'en-US' })}
      </QelText>
      <QelText size="2xs" weight="medium" color={isChosen ? 'white' : 'secondary'}>
        {month.year}
      </QelText>
    </QelPressable>
  );
});
