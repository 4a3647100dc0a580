import { lazy, Suspense } from 'react';
import type { DateCalendarProps, DateDialog } from './dateChooser';

// The field and six weeks, so that the sheet keeps its size while the calendar loads and from month to month.
const CALENDAR_HEIGHT = 400;

const BrowserCalendar = lazy(() => import('./BrowserCalendar').then((m) => ({ default: m.BrowserCalendar })));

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
