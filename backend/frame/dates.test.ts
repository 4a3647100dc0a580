import { untilMorning } from './dates.ts';

test.each([
  // A moment, a time zone, and when a message of that moment goes out
  ['2026-12-10T05:20:00Z', 'America/New_York', '2026-12-10T13:00:00.000Z'],
  ['2026-12-10T13:00:00Z', 'America/New_York', '2026-12-10T13:00:00.000Z'],
  ['2026-12-10T04:59:00Z', 'America/New_York', '2026-12-10T04:59:00.000Z'],
  ['2026-12-10T05:20:00Z', null, '2026-12-10T08:00:00.000Z'],
  // Clocks change in this night, at 2:00 or at midnight itself.
  ['2026-03-08T06:30:00Z', 'America/New_York', '2026-03-08T12:00:00.000Z'],
  ['2026-11-01T04:30:00Z', 'America/New_York', '2026-11-01T13:00:00.000Z'],
  ['2026-04-24T00:30:00Z', 'Africa/Cairo', '2026-04-24T05:00:00.000Z'],
])('what happens at %s in %s goes out at %s', (moment, timezone, expected) => {
  expect(untilMorning(new Date(moment), timezone)).toBe(expected);
});
