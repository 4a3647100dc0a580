import { shiftDay } from '../../frame/dates.ts';
import type { Period } from './periods.ts';
import { formatDay } from './sentences.ts';

/** A month's first transaction is rarely on its first day. */
const QUIET_DAYS = 7;

/** Whether the household's records reach back to this day. */
export const isRecorded = (day: string | undefined, recordsBegin: string | undefined) =>
  !day || !recordsBegin || shiftDay(recordsBegin, { days: -QUIET_DAYS }) <= day;

/** Says so where a sum can't be that of the whole period. */
export const tellOfGap = ({ startDate }: Period, recordsBegin: string | undefined) =>
  recordsBegin && !isRecorded(startDate, recordsBegin)
    ? `Your records begin on ${formatDay(recordsBegin)}.`
    : undefined;

/** The same where there is nothing at all to compare with. */
export const tellOfNoPast = ({ endDate = '' }: Period, recordsBegin: string | undefined) =>
  recordsBegin && endDate < recordsBegin
    ? `Your records begin on ${formatDay(recordsBegin)}, so there is nothing earlier to compare this with.`
    : undefined;
