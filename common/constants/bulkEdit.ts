/** The choice in a bulk edit that leaves a field of each record as it is. */
export const NO_CHANGE_VALUE = '__no_change__';
export const NO_CHANGE_PLACEHOLDER = 'No change';
