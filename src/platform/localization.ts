/** The device's IANA time zone, such as "America/Denver". */
export function getDeviceTimeZone(): string {
  return Intl.DateTimeFormat().resolvedOptions().timeZone;
}

/** What the device's keyboards offer for the decimals: "." or ",". */
export const decimalMark = Intl.NumberFormat().format(1.5).charAt(1);
