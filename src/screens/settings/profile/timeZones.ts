/** For engines that don't list their zones. */
const COMMON_ZONES = [
  'America/Anchorage',
  'America/Chicago',
  'America/Denver',
  'America/Edmonton',
  'America/Halifax',
  'America/Los_Angeles',
  'America/New_York',
  'America/Phoenix',
  'America/Puerto_Rico',
  'America/Regina',
  'America/St_Johns',
  'America/Toronto',
  'America/Vancouver',
  'America/Winnipeg',
  'Europe/Berlin',
  'Europe/London',
  'Pacific/Honolulu',
  'UTC',
];

/** Every zone that the device knows, and the stored one, which may go by another name here. */
export function getTimeZones(stored?: string | null) {
  const zones = Intl.supportedValuesOf?.('timeZone') ?? COMMON_ZONES;
  return !stored || zones.includes(stored) ? zones : [stored, ...zones];
}
