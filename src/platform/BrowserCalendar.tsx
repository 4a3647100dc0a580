/*
 * Joins a typed date and a clickable calendar that share one `DayPicker` view. Typing moves the
 * month and the mark in the calendar, while a click goes straight to `onPick`. The bounds from
 * `getCalendarBounds` limit which months can be reached, and `min` and `max` decide which days can
 * be chosen.
 */
import { useState } from 'react';
import { DayPicker, type ClassNames } from 'react-day-picker';
import type { DateCalendarProps } from './dateChooser';
import { getCalendarBounds, TypedDate } from './TypedDate';

const NAV_BUTTON =
  'flex size-10 cursor-pointer items-center justify-center rounded-full web:hover:bg-background-tertiary web:aria-disabled:pointer-events-none web:aria-disabled:opacity-30';

/**
 * The `dropdown` lies unseen over its whole root, so a press on the visible `caption_label` lands
 * on the real select. It needs the `relative` of `dropdown_root` to stay within it.
 */
const CLASS_NAMES: Partial<ClassNames> = {
  root: 'relative font-primary-book text-base text-content-primary select-none',
  nav: 'absolute top-0 right-0 flex flex-row',
  button_previous: NAV_BUTTON,
  button_next: NAV_BUTTON,
  chevron: 'size-4.5 fill-content-secondary',
  month_caption: 'flex h-10 flex-row items-center',
  dropdowns: 'flex flex-row',
  dropdown_root:
    'relative rounded-sm web:hover:bg-background-tertiary web:has-focus-visible:outline-2 web:has-focus-visible:outline-input-focus-border',
  dropdown: 'absolute inset-0 w-full cursor-pointer bg-background-primary text-content-primary opacity-0',
  caption_label: 'flex h-10 flex-row items-center gap-2xs px-sm font-primary-medium',
  month_grid: 'w-full web:table-fixed web:border-collapse',
  weekday: 'h-10 text-xs font-normal text-content-secondary',
  day: 'h-11 p-0 text-center',
  day_button:
    'mx-auto size-10 cursor-pointer rounded-full tabular-nums web:enabled:hover:bg-background-tertiary web:disabled:cursor-default web:disabled:opacity-30',
  today: 'font-primary-medium text-content-brand',
  selected: 'web:*:bg-background-brand! web:*:font-primary-medium web:*:text-content-white',
};

/** The browser's calendar, under a field for those who would rather type. Loaded on demand by `dateChooser.web.tsx`. */
export function BrowserCalendar(props: DateCalendarProps) {
  const { selected, shownDay, min, max, onPick } = props;
  const [typedDay, setTypedDay] = useState<Date>();
  // `shownDay` counts only at the first render; from then on the month follows typing and the
  // calendar's own navigation.
  const [month, setMonth] = useState(shownDay);
  const { first, last } = getCalendarBounds(props);

  function handleType(day?: Date) {
    // Without a day the typed one is dropped, so the mark falls back to `selected`, but the month
    // stays where it was.
    setTypedDay(day);
    if (day) setMonth(day);
  }

  // `min` and `max` themselves can be chosen, as only days strictly outside them are disabled.
  // With `required`, a click on the marked day keeps it and still gives `onPick` a day.
  return (
    <>
      <TypedDate {...props} onType={handleType} />
      <DayPicker
        required
        mode="single"
        captionLayout="dropdown"
        navLayout="after"
        selected={typedDay ?? selected}
        month={month}
        onMonthChange={setMonth}
        startMonth={first}
        endMonth={last}
        disabled={(day) => (min !== undefined && day < min) || (max !== undefined && day > max)}
        classNames={CLASS_NAMES}
        onSelect={(day) => onPick(day)}
      />
    </>
  );
}
