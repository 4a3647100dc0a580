/** The choice in a bulk edit that leaves a field of each record as it is. */
export const NO_CHANGE_VALUE = '__no_change__';
export const NO_CHANGE_PLACEHOLDER = 'No change';
export const NO_CHANGE_OPTION = { value: NO_CHANGE_VALUE, name: NO_CHANGE_PLACEHOLDER, title: NO_CHANGE_PLACEHOLDER };
