// Decimal units, as the phones' own file browsers show them.
export const BYTES_PER_KILOBYTE = 1000;
const KILOBYTES_PER_MEGABYTE = 1000;
export const MEGABYTES_PER_GIGABYTE = 1000;
export const BYTES_PER_MEGABYTE = BYTES_PER_KILOBYTE * KILOBYTES_PER_MEGABYTE;
