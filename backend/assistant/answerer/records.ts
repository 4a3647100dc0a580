import { isRecorded } from '../../transactions/records.ts';
import type { Period } from './periods.ts';
import { formatDay } from './sentences.ts';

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
