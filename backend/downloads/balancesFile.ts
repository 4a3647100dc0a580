import { nameAccounts } from '../../common/rules/statements/accountNames.ts';
import { protectText, writeRows } from '../../common/rules/statements/cells.ts';
import { OWN_BALANCE_HEADINGS } from '../../common/rules/statements/columns.ts';
import { countedSince, listAccounts } from '../accounts/accounts.ts';
import { daysBetween, fromDayNumber, toDayNumber } from '../accounts/days.ts';
import { loadWorth } from '../accounts/netWorth.ts';
import type { Scope } from '../frame/context.ts';
import { fromCents } from '../frame/money.ts';
import { typeLabelOf } from './accountNames.ts';

const ACCOUNTS_PER_PART = 10;

/** The first day of which the household knows anything. */
async function readFirstDay({ db, today }: Scope) {
  const { day } = await db
    .selectFrom('balanceHistory')
    .select(({ fn }) => fn.min('firstDay').as('day'))
    .executeTakeFirstOrThrow();
  return day ?? today();
}

/**
 * A part of the accounts' balances as CSV: each day on which one changed, and today, until when the last one has held. What is
 * owed is below 0.
 */
export async function writeBalances(scope: Scope, after: string | null | undefined) {
  const accounts = await listAccounts(scope);
  const names = nameAccounts(accounts);
  const start = Number(after) || 0;
  const today = toDayNumber(scope.today());
  const householdSince = await readFirstDay(scope);
  const rows = start === 0 ? [Object.values<string>(OWN_BALANCE_HEADINGS)] : [];
  for (const account of accounts.slice(start, start + ACCOUNTS_PER_PART)) {
    const worth = await loadWorth(scope, { ...account, countedSince: countedSince(account) });
    const name = protectText(names.get(account.id) ?? '');
    const type = typeLabelOf(account);
    // What was there before it was entered has its balance on every day that charts draw.
    const { heldSince } = account;
    const begin = heldSince ? toDayNumber(heldSince > householdSince ? heldSince : householdSince) : Infinity;
    let before: number | undefined;
    for (const day of daysBetween(Math.min(worth.firstDay, begin), today)) {
      const cents = worth.on(day);
      if (cents !== before || day === today) rows.push([fromDayNumber(day), fromCents(cents).toFixed(2), name, type]);
      before = cents;
    }
  }
  const next = start + ACCOUNTS_PER_PART;
  return {
    text: writeRows(rows),
    next: next < accounts.length ? String(next) : null,
  };
}
