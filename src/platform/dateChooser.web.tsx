import { lazy, Suspense, useState } from 'react';
import type { DateCalendarProps, DateDialog } from './dateChooser';
import { TypedDate } from './TypedDate';

// The field and six weeks, so that the sheet keeps its size while the calendar loads and from month to month.
const CALENDAR_HEIGHT = 400;

/** For when the calendar doesn't load. */
function DateForm(props: DateCalendarProps) {
  const [day, setDay] = useState(props.selected);
  return (
    <>
      <TypedDate {...props} onType={setDay} />
      <button
        disabled={!day}
        onClick={() => day && props.onPick(day)}
        className="h-11 w-full cursor-pointer rounded-sm bg-background-brand font-primary-medium text-base text-content-white web:disabled:opacity-50"
      >
        Choose this day
      </button>
    </>
  );
}

// It would take the form that asks for the date away if it failed.
const BrowserCalendar = lazy(() =>
  import('./BrowserCalendar').then(
    (m) => ({ default: m.BrowserCalendar }),
    () => ({ default: DateForm }),
  ),
);

export const dateDialog: DateDialog | undefined = undefined;

export const isPickFinal: boolean = true;

export function DateCalendar(props: DateCalendarProps) {
  return (
    <div style={{ height: CALENDAR_HEIGHT, flexShrink: 0 }}>
      <Suspense>
        <BrowserCalendar {...props} />
      </Suspense>
    </div>
  );
}
