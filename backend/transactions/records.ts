import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import { listTransactions } from './transactions.ts';

/** A month's first transaction is rarely on its first day. */
const QUIET_DAYS = 7;

/** The day of the household's first transaction: before it, nothing spent means nothing known. */
export async function readFirstDay(scope: Scope) {
  const [first] = await listTransactions(scope, {}, { orderBy: 'inverse_date', limit: 1 });
  return first?.date;
}

/** Whether the household's records reach back to this day. */
export const isRecorded = (day: string | undefined, recordsBegin: string | undefined) =>
  !day || !recordsBegin || shiftDay(recordsBegin, { days: -QUIET_DAYS }) <= day;
