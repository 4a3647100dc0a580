import { DateTime } from 'luxon';
import { useEffect, useRef, useState } from 'react';
import type { DateCalendarProps } from './dateChooser';

const YEARS_BACK = 120;
const YEARS_AHEAD = 60;

const toISODate = (day: Date) => DateTime.fromJSDate(day).toISODate() ?? '';

/** None while the date is half typed or out of bounds. */
const readDay = ({ value, validity }: HTMLInputElement) =>
  value && validity.valid ? DateTime.fromISO(value).toJSDate() : undefined;

/** The first and the last day that can be chosen. */
export function getCalendarBounds({ shownDay, min, max }: Pick<DateCalendarProps, 'shownDay' | 'min' | 'max'>) {
  const year = shownDay.getFullYear();
  return { first: min ?? new Date(year - YEARS_BACK, 0, 1), last: max ?? new Date(year + YEARS_AHEAD, 11, 31) };
}

type Props = DateCalendarProps & { onType?: (day?: Date) => void };

/** The browser's own date field. Enter picks, and so does a button, since a phone's keyboard for dates has no such key. */
export function TypedDate({ selected, onPick, onType, ...range }: Props) {
  const input = useRef<HTMLInputElement>(null);
  const [typedDay, setTypedDay] = useState<Date>();
  const { first, last } = getCalendarBounds(range);

  // The sheet is still below the edge, and the page must not scroll there.
  useEffect(() => input.current?.focus({ preventScroll: true }), []);

  return (
    <div className="mb-sm flex h-11 rounded-sm border border-input-default-border bg-background-primary pl-sm web:focus-within:border-input-focus-border">
      <div className="min-w-0 flex-1 overflow-clip">
        <input
          ref={input}
          type="date"
          aria-label="Date"
          defaultValue={selected && toISODate(selected)}
          min={toISODate(first)}
          max={toISODate(last)}
          onChange={({ currentTarget }) => {
            const day = readDay(currentTarget);
            setTypedDay(day);
            onType?.(day);
          }}
          onKeyDown={({ key, currentTarget }) => {
            const day = readDay(currentTarget);
            if (key === 'Enter' && day) onPick(day);
          }}
          className="typed-date h-full w-full bg-transparent font-primary-book text-base text-content-primary"
        />
      </div>
      {typedDay && (
        <button
          onClick={() => onPick(typedDay)}
          className="cursor-pointer px-sm font-primary-medium text-sm text-content-brand"
        >
          Choose this day
        </button>
      )}
    </div>
  );
}
