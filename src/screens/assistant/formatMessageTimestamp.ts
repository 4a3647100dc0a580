import { DateTime } from 'luxon';
import { formatISODate, parseISODate } from '@common/lib/dates';

/** "Monday, Jan 5, 12:30pm", with the year if it is another. */
export function formatMessageTimestamp(timestamp: string) {
  const year = parseISODate(timestamp).hasSame(DateTime.now(), 'year') ? '' : ' y,';
  return formatISODate(timestamp, `cccc, MMM d,${year} h:mm`) + formatISODate(timestamp, 'a').toLowerCase();
}
