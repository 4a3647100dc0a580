import { nameAccounts } from '../../common/rules/statements/accountNames.ts';
import { protectText, writeRows } from '../../common/rules/statements/cells.ts';
import { OWN_BALANCE_HEADINGS } from '../../common/rules/statements/columns.ts';
import { listAccounts } from '../accounts/accounts.ts';
import { daysBetween, fromDayNumber, toDayNumber } from '../accounts/days.ts';
import { loadWorth } from '../accounts/netWorth.ts';
import type { Scope } from '../frame/context.ts';
import { fromCents } from '../frame/money.ts';
import { typeLabelOf } from './accountNames.ts';

const ACCOUNTS_PER_PART = 10;

/** A part of the accounts' balances as CSV: each day on which one changed. What is owed is below 0. */
export async function writeBalances(scope: Scope, after: string | null | undefined) {
  const accounts = await listAccounts(scope);
  const names = nameAccounts(accounts);
  const start = Number(after) || 0;
  const today = toDayNumber(scope.today());
  const rows = start === 0 ? [Object.values<string>(OWN_BALANCE_HEADINGS)] : [];
  for (const account of accounts.slice(start, start + ACCOUNTS_PER_PART)) {
    const worth = await loadWorth(scope, account);
    const name = protectText(names.get(account.id) ?? '');
    const type = typeLabelOf(account);
    let before: number | undefined;
    for (const day of daysBetween(worth.firstDay, today)) {
      const cents = worth.on(day);
      if (cents !== before) rows.push([fromDayNumber(day), fromCents(cents).toFixed(2), name, type]);
      before = cents;
    }
  }
  const next = start + ACCOUNTS_PER_PART;
  return {
    text: writeRows(rows),
    next: next < accounts.length ? String(next) : null,
  };
}
