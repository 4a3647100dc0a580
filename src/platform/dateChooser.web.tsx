import { lazy, Suspense } from 'react';
import type { DateCalendarProps, DateDialog } from './dateChooser';
import { TypedDate } from './TypedDate';

// The field and six weeks, so that the sheet keeps its size while the calendar loads and from month to month.
const CALENDAR_HEIGHT = 400;

// If the calendar failed, it would take the form that asks for the date away. So then the field stands alone.
const BrowserCalendar = lazy(() =>
  import('./BrowserCalendar').then(
    (m) => ({ default: m.BrowserCalendar }),
    () => ({ default: TypedDate }),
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
