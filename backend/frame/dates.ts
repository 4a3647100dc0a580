import { DateTime, type DurationLike } from 'luxon';

export const MINUTE_MS = 60_000;
export const HOUR_MS = 60 * MINUTE_MS;
export const DAY_MS = 24 * HOUR_MS;

let last = { minute: NaN, timezone: '', day: '' };

/** The calendar day of a moment, as yyyy-MM-dd; without a time zone, in the server's. Long work asks for today's again and again. */
export function toDay(moment: Date, timezone?: string | null) {
  const [minute, zone] = [Math.floor(moment.getTime() / MINUTE_MS), timezone ?? ''];
  if (minute !== last.minute || zone !== last.timezone) {
    const day = DateTime.fromJSDate(moment, { zone: timezone ?? undefined }).toFormat('yyyy-MM-dd');
    last = { minute, timezone: zone, day };
  }
  return last.day;
}

const MORNING_HOUR = 8;

/** The moment itself, or in the night the morning that follows it in a time zone. */
export function untilMorning(moment: Date, timezone?: string | null) {
  const local = DateTime.fromJSDate(moment, { zone: timezone ?? undefined });
  const morning = local.startOf('day').set({ hour: MORNING_HOUR });
  return (local < morning ? morning : local).toJSDate().toISOString();
}

/** `shiftDay('2026-03-31', { months: -1 })` is '2026-02-28'. */
export function shiftDay(day: string, by: DurationLike) {
  return DateTime.fromISO(day, { zone: 'utc' }).plus(by).toFormat('yyyy-MM-dd');
}

/** On a trip, a member's device may be a day ahead of the chosen time zone, and its "today" is no day in the future. */
export const getLatestToday = ({ today }: { today: () => string }) => shiftDay(today(), { days: 1 });

/** The time stamp that lies `ms` after a moment. Stamps are stored as ISO texts in UTC, which compare as texts. */
export function stampAfter(moment: Date, ms: number) {
  return new Date(moment.getTime() + ms).toISOString();
}
