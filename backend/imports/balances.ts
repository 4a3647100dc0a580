import { isEqual, sortBy } from 'es-toolkit';
import { loadAccount, requireAccount, type Account } from '../accounts/accounts.ts';
import { centsOn, lastDayOf, loadHistory, saveHistory, type History } from '../accounts/balances.ts';
import { daysBetween, toDayNumber } from '../accounts/days.ts';
import { detachFromManualBalance, hasManualBalance } from '../accounts/manualBalances.ts';
import type { Scope } from '../frame/context.ts';
import { found } from '../frame/refusal.ts';
import { makeChosen } from './choices.ts';
import { changeImport, requireImport } from './imports.ts';
import { selectNew } from './steps.ts';

export interface ChangedHistory {
  accountId: string;
  before: History;
  after: History;
}

interface Balance {
  day: number;
  cents: number;
}

/**
 * A history with the balances of a file, each of which holds until the next. A bank knows the days better that it has told
 * itself, so there they only go before its own.
 */
function mergeBalances(before: History, balances: readonly Balance[], { isNew = false, isSynced = false }): History {
  const [first, last] = [balances[0], balances.at(-1)];
  if (!first || !last) return before;
  const firstDay = isNew ? first.day : Math.min(before.firstDay, first.day);
  let next = 0;
  let told: number | undefined;
  const dailyCents = daysBetween(firstDay, Math.max(lastDayOf(before), last.day)).map((day) => {
    while ((balances[next]?.day ?? Infinity) <= day) told = balances[next++]?.cents;
    const isOwn = day >= before.firstDay && !isNew && (isSynced || told === undefined || day > last.day);
    return isOwn ? centsOn(before, day) : (told ?? 0);
  });
  return { firstDay, dailyCents };
}

/** Some files write what is owed as an amount above 0, others below. Hardly any debt is more often paid in advance. */
function asOwed(balances: readonly Balance[]) {
  const above = balances.filter(({ cents }) => cents > 0).length;
  return above * 2 > balances.length ? balances.map(({ day, cents }) => ({ day, cents: -cents })) : balances;
}

async function changeHistory(scope: Scope, account: Account, balances: readonly Balance[]) {
  const before = found(await loadHistory(scope, account.id), 'account');
  // Nobody has said yet what is in it.
  const isNew = account.isManual && before.dailyCents.every((cents) => cents === 0);
  const after = mergeBalances(before, balances, { isNew, isSynced: !account.isManual });
  await saveHistory(scope, account.id, after);
  // It is right as it stands, whatever is corrected among earlier transactions.
  if (hasManualBalance(account)) await detachFromManualBalance(scope, account.id);
  return { accountId: account.id, before, after };
}

/** Brings the balances of a file into its accounts, all at once. */
export async function importBalances(scope: Scope, importId: string) {
  const { choices, isOwn } = await requireImport(scope, importId);
  const made = await makeChosen(scope, choices, () => Promise.resolve(0));
  const rows = await selectNew(scope, importId).select(['accountName', 'date', 'cents']).execute();
  const today = scope.today();
  const changed: ChangedHistory[] = [];
  for (const [name, ofAccount] of Map.groupBy(rows, ({ accountName }) => accountName)) {
    const id = made.accounts[name];
    if (typeof id !== 'string') continue;
    const account = await requireAccount(scope, id);
    const known = ofAccount.filter(({ date }) => date <= today);
    const balances = sortBy(
      known.map(({ date, cents }) => ({ day: toDayNumber(date), cents })),
      ['day'],
    );
    const signed = isOwn || account.isAsset ? balances : asOwed(balances);
    changed.push(await changeHistory(scope, account, signed));
  }
  await changeImport(scope, importId, {
    choices: JSON.stringify(made),
    changedHistories: JSON.stringify(changed),
    status: 'imported',
    doneCount: rows.length,
  });
}

/** Takes a file's balances back. What has moved a balance since stays. */
export async function restoreHistory(scope: Scope, { accountId, before, after }: ChangedHistory) {
  const now = await loadHistory(scope, accountId);
  if (!now || !(await loadAccount(scope, accountId))) return;
  if (isEqual(now, after)) return saveHistory(scope, accountId, before);
  const dailyCents = daysBetween(Math.min(now.firstDay, before.firstDay), lastDayOf(now)).map((day) =>
    day > lastDayOf(after) ? centsOn(now, day) : centsOn(now, day) - centsOn(after, day) + centsOn(before, day),
  );
  const firstDay = Math.min(now.firstDay, before.firstDay);
  const drawnOut = Math.max(0, before.firstDay - firstDay);
  return saveHistory(scope, accountId, { firstDay: firstDay + drawnOut, dailyCents: dailyCents.slice(drawnOut) });
}
