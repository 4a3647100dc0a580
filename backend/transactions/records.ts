import type { ExpressionBuilder } from 'kysely';
import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import type { Tables } from '../frame/tables.ts';
import { hasArrived } from './filters.ts';
import { listTransactions } from './transactions.ts';

/** How many days later than asked the records may begin. A month's first transaction is rarely on its first day. */
const QUIET_DAYS = 7;

/** The day of the household's first transaction: before it, nothing spent means nothing known. */
export async function readFirstDay(scope: Scope) {
  const [first] = await listTransactions(scope, {}, { orderBy: 'inverse_date', limit: 1 });
  return first?.date;
}

/** For a column beside each account: the day of its first or its last transaction. */
export const selectDay = (account: ExpressionBuilder<Tables, 'account'>, which: 'first' | 'last') =>
  account
    .selectFrom('transaction')
    .whereRef('accountId', '=', 'account.id')
    .where(hasArrived)
    .select('date')
    .orderBy('date', which === 'first' ? 'asc' : 'desc')
    .limit(1);

/** The day of each account's first transaction. */
export async function readFirstDaysOfAccounts({ db }: Scope) {
  const accounts = await db
    .selectFrom('account')
    .select((account) => ['account.id', selectDay(account, 'first').as('firstDay')])
    .where('deletedAt', 'is', null)
    .execute();
  return new Map(accounts.flatMap(({ id, firstDay }) => (firstDay ? [[id, firstDay] as const] : [])));
}

/** Whether the household's records reach back to this day. */
export const isRecorded = (day: string | undefined, recordsBegin: string | undefined) =>
  !day || !recordsBegin || shiftDay(recordsBegin, { days: -QUIET_DAYS }) <= day;
