import { DateTime } from 'luxon';
import { useEffect, useRef, useState, type ChangeEvent, type KeyboardEvent } from 'react';
import { DayPicker, type ClassNames } from 'react-day-picker';
import type { DateCalendarProps } from './dateChooser';

const YEARS_BACK = 120;
const YEARS_AHEAD = 60;

const NAV_BUTTON =
  'flex size-10 cursor-pointer items-center justify-center rounded-full web:hover:bg-background-tertiary web:aria-disabled:pointer-events-none web:aria-disabled:opacity-30';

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

const toISODate = (day: Date) => DateTime.fromJSDate(day).toISODate() ?? '';

/** None while the date is half typed or out of bounds. */
const readDay = ({ value, validity }: HTMLInputElement) =>
  value && validity.valid ? DateTime.fromISO(value).toJSDate() : undefined;

/** The browser's calendar, under a field for those who would rather type. Loaded on demand by `dateChooser.web.tsx`. */
export function BrowserCalendar({ selected, shownDay, min, max, onPick }: DateCalendarProps) {
  const input = useRef<HTMLInputElement>(null);
  const [typedDay, setTypedDay] = useState<Date>();
  const [month, setMonth] = useState(shownDay);
  const year = shownDay.getFullYear();
  const first = min ?? new Date(year - YEARS_BACK, 0, 1);
  const last = max ?? new Date(year + YEARS_AHEAD, 11, 31);

  // The sheet is still below the edge, and the page must not scroll there.
  useEffect(() => input.current?.focus({ preventScroll: true }), []);

  function handleChange({ currentTarget }: ChangeEvent<HTMLInputElement>) {
    const day = readDay(currentTarget);
    setTypedDay(day);
    if (day) setMonth(day);
  }
  function handleKeyDown({ key, currentTarget }: KeyboardEvent<HTMLInputElement>) {
    const day = readDay(currentTarget);
    if (key === 'Enter' && day) onPick(day);
  }

  return (
    <>
      <input
        ref={input}
        type="date"
        aria-label="Date"
        defaultValue={selected && toISODate(selected)}
        min={toISODate(first)}
        max={toISODate(last)}
        onChange={handleChange}
        onKeyDown={handleKeyDown}
        className="typed-date mb-sm h-11 w-full rounded-sm border border-input-default-border bg-background-primary px-sm font-primary-book text-base text-content-primary web:focus:border-input-focus-border"
      />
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
