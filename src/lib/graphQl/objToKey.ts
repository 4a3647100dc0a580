import { canonicalStringify } from '@apollo/client/utilities';

/** One text for all records of equal content, whatever the order of their keys. */
export const objToKey = (record: object): string => canonicalStringify(record);
