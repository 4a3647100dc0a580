/** A member's birthday lies between this day and yesterday. */
export const EARLIEST_BIRTHDAY = '1920-01-01';

/** Where a household can be. The empty text stands for any other country. */
export const COUNTRIES = ['US', 'CA', ''] as const;
