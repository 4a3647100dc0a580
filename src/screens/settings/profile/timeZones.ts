import { compact, uniqBy } from 'es-toolkit';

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

/** Browsers go on listing these places by the names that they had. */
const PRESENT_NAMES: Record<string, string> = {
  'Africa/Asmera': 'Africa/Asmara',
  'America/Godthab': 'America/Nuuk',
  'Asia/Calcutta': 'Asia/Kolkata',
  'Asia/Katmandu': 'Asia/Kathmandu',
  'Asia/Rangoon': 'Asia/Yangon',
  'Asia/Saigon': 'Asia/Ho_Chi_Minh',
  'Atlantic/Faeroe': 'Atlantic/Faroe',
  'Europe/Kiev': 'Europe/Kyiv',
  'Pacific/Enderbury': 'Pacific/Kanton',
  'Pacific/Ponape': 'Pacific/Pohnpei',
  'Pacific/Truk': 'Pacific/Chuuk',
};

/** As people write it: "America/New York". */
export const nameTimeZone = (zone: string) => (PRESENT_NAMES[zone] ?? zone).replaceAll('_', ' ');

/** Every zone that the device knows, and the stored one, which may go by another name here. */
export function getTimeZoneOptions(stored?: string | null) {
  const listed = Intl.supportedValuesOf?.('timeZone') ?? COMMON_ZONES;
  // Some engines leave the last one out.
  return uniqBy(compact([stored, ...listed, 'UTC']), nameTimeZone)
    .map((zone) => ({ value: zone, title: nameTimeZone(zone), otherNames: zone }))
    .sort((first, second) => first.title.localeCompare(second.title));
}
