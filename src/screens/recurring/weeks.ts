import type { DateTime } from 'luxon';

const getSunday = (day: DateTime) => day.startOf('day').minus({ days: day.weekday % 7 });

/** How many weeks from Sunday to Saturday hold a day of the period. */
export function getNumRowsForWeekWithSundayStart(start: DateTime, end: DateTime): number {
  return Math.round(getSunday(end).diff(getSunday(start), 'weeks').weeks) + 1;
}

/** The day in a row and column of the grid that begins on the Sunday on or before `start`. Sunday is column 0. */
export function getCellDateForWeekWithSundayStart(start: DateTime, row: number, weekday: number): DateTime {
  return getSunday(start).plus({ weeks: row, days: weekday });
}
