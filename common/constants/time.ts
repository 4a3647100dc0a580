export const MS_PER_SECOND = 1000;
export const MS_PER_MINUTE = 60 * MS_PER_SECOND;

/** How long typing must pause before a search is applied. */
export const TYPEAHEAD_DEBOUNCE_TIME_MS = 300;
