import type { Scope } from '../frame/context.ts';
import { isAmong } from '../frame/search.ts';
import type { Row } from '../frame/tables.ts';
import type { Account } from './accounts.ts';
import { addToBalances, notAfterToday } from './balances.ts';

type Move = Pick<Row<'transaction'>, 'accountId' | 'date' | 'cents'>;

/** Whether the household itself says what the balance is, so that it can follow what is entered. */
export const hasManualBalance = ({ isManual, trackingMethod }: Account) => isManual && trackingMethod !== 'holdings';

/** What these transactions have added to their balances, each under the day from which it counts. */
const readMoves = ({ db }: Scope, ids: string[]): Promise<Move[]> =>
  db
    .selectFrom('transaction')
    .select((eb) => ['accountId', 'cents', eb.ref('inBalanceFrom').$notNull().as('date')])
    .where(isAmong('id', ids))
    .where('inBalanceFrom', 'is not', null)
    .execute();

const reverse = (move: Move) => ({ ...move, cents: -move.cents });

/** Writes each account's history once, however many transactions a bulk change takes. */
async function applyMoves(scope: Scope, moves: Move[]) {
  for (const [accountId, ofAccount] of Map.groupBy(moves, (move) => move.accountId)) {
    await addToBalances(scope, accountId, ofAccount);
  }
}

/** Adds those of the new transactions that are to move their balance. */
export const addToManualBalances = (
  scope: Scope,
  added: { accountId: string; cents: number; inBalanceFrom?: string | null }[],
) =>
  applyMoves(
    scope,
    added.flatMap(({ inBalanceFrom, ...move }) => (inBalanceFrom ? { ...move, date: inBalanceFrom } : [])),
  );

/** Call it before the transactions are given this date or amount. */
export async function changeInManualBalances(scope: Scope, ids: string[], changes: { date?: string; cents?: number }) {
  if (changes.date === undefined && changes.cents === undefined) return;
  const before = await readMoves(scope, ids);
  if (before.length === 0) return;

  const newDate = changes.date && notAfterToday(scope, changes.date);
  const after = before.map((move) => ({ ...move, date: newDate ?? move.date, cents: changes.cents ?? move.cents }));
  await applyMoves(scope, [...before.map(reverse), ...after]);
  if (!newDate) return;
  await scope.db
    .updateTable('transaction')
    .set({ inBalanceFrom: newDate })
    .where(isAmong('id', ids))
    .where('inBalanceFrom', 'is not', null)
    .execute();
}

/** Call it before the transactions are deleted. */
export async function takeFromManualBalances(scope: Scope, ids: string[]) {
  await applyMoves(scope, (await readMoves(scope, ids)).map(reverse));
}

/** For a balance that is right as it stands, such as one typed in: correcting an earlier transaction must not move it. */
export async function detachFromManualBalance({ db }: Scope, accountId: string) {
  await db
    .updateTable('transaction')
    .set({ inBalanceFrom: null })
    .where('accountId', '=', accountId)
    .where('inBalanceFrom', 'is not', null)
    .execute();
}
