import { uniq } from 'es-toolkit';
import { sql, type SqlBool } from 'kysely';
import { toOwnBalances } from '../../common/rules/statements/lastBalances.ts';
import { loadAccount, requireAccount, type Account } from '../accounts/accounts.ts';
import { findLastTold, noteTold, tellOfComingOrGoing, updateBalances, workOutBalances } from '../accounts/balances.ts';
import { daysBetween, fromDayNumber, toDayNumber } from '../accounts/days.ts';
import type { GivenBalances } from '../accounts/dailyBalances.ts';
import { forgetMoves } from '../accounts/keptMoves.ts';
import { dayInBalance, hasManualBalance } from '../accounts/manualBalances.ts';
import { asDisplayed } from '../accounts/netWorth.ts';
import type { Scope } from '../frame/context.ts';
import { fromCents, toCents } from '../frame/money.ts';
import { isAmong } from '../frame/search.ts';
import { makeChosen, type Choices } from './choices.ts';
import { changeImport, requireImport, type FileImport } from './imports.ts';
import { noteMade } from './made.ts';
import { selectNew } from './steps.ts';

type Balance = [date: string, cents: number];

/** Gives the balances of a file the form of `toldBalance`. In a file of this app, each holds until the next. */
function toGivenBalances(
  balances: readonly Balance[],
  { isHeld = false } = {},
): Pick<GivenBalances, 'firstDay' | 'dailyCents'> {
  const byDay = new Map(balances.map(([date, cents]) => [toDayNumber(date), cents]));
  const days = [...byDay.keys()].sort((one, other) => one - other);
  const firstDay = days[0] ?? 0;
  let held: number | null = null;
  const dailyCents = daysBetween(firstDay, days.at(-1) ?? -1).map((day) => {
    const cents = byDay.get(day) ?? (isHeld ? held : null);
    held = cents;
    return cents;
  });
  return { firstDay, dailyCents };
}

/**
 * Gives debts as amounts below 0, though some files write them above. Hardly any debt is paid in advance most of the
 * time.
 */
function asOwed(balances: readonly Balance[]) {
  const above = balances.filter(([, cents]) => cents > 0).length;
  return above * 2 > balances.length ? balances.map(([date, cents]): Balance => [date, -cents]) : balances;
}

/** Brings the balances of a file into its accounts, all at once. */
export async function importBalances(scope: Scope, importId: string) {
  const file = await requireImport(scope, importId);
  const made = await noteMade(scope, importId, () => makeChosen(scope, file));
  const rows = await selectNew(scope, importId).select(['accountName', 'date', 'cents']).orderBy('line').execute();
  for (const [name, ofAccount] of Map.groupBy(rows, ({ accountName }) => accountName)) {
    const id = made.accounts[name];
    if (typeof id !== 'string') continue;
    const { isAsset } = await requireAccount(scope, id);
    const balances = ofAccount.flatMap(({ date, cents }): Balance[] => (date <= scope.today() ? [[date, cents]] : []));
    if (balances.length === 0) continue;
    const signed = file.isOwn || isAsset ? balances : asOwed(balances);
    await noteTold(scope, id, importId, toGivenBalances(signed, { isHeld: file.isOwn }));
    await updateBalances(scope, id);
  }
  await tellOfComingOrGoing(scope);
  await changeImport(scope, importId, {
    choices: JSON.stringify(made),
    status: 'imported',
    doneCount: rows.length,
  });
}

/**
 * Lists the balances that a file of transactions gives for an account, unless several of its accounts have become one.
 */
function listSaid({ balances, choices }: FileImport, account: Account, today: string) {
  const { id } = account;
  const names = Object.keys(choices.accounts).filter((name) => choices.accounts[name] === id);
  const said = names.length === 1 && choices.balances[id] !== null ? balances?.[names[0]!] : undefined;
  return said ? toOwnBalances(said, account).filter(([date]) => date <= today) : [];
}

/**
 * Saves the balances that a file of transactions gives, and those that were typed beside it. Gives the function that
 * then updates the balances of all days.
 */
export async function noteBalances(scope: Scope, importId: string) {
  const file = await requireImport(scope, importId);
  const ids = uniq(Object.values(file.choices.accounts).filter((choice) => typeof choice === 'string'));
  for (const id of ids) {
    const account = await loadAccount(scope, id);
    if (!account) continue;
    const said = listSaid(file, account, scope.today());
    if (said.length > 0) await noteTold(scope, id, importId, toGivenBalances(said));
    const typed = file.choices.balances[id];
    if (typeof typed !== 'number') continue;
    await noteTold(scope, id, 'member', toGivenBalances([[scope.today(), asDisplayed(account, toCents(typed))]]));
  }
  return async () => {
    for (const id of ids) if (await loadAccount(scope, id)) await updateBalances(scope, id);
  };
}

/**
 * Deletes the balances that a file gave, and what is kept of its transactions. Gives the function that then updates the
 * balances of all days.
 */
export async function forgetBalances(scope: Scope, importId: string) {
  const told = await scope.db.deleteFrom('toldBalance').where('source', '=', importId).returning('accountId').execute();
  const ids = [...told.map(({ accountId }) => accountId), ...(await forgetMoves(scope, importId))];
  return async () => {
    for (const id of uniq(ids)) await updateBalances(scope, id);
    // Accounts that stay may have begun with it.
    if (told.length > 0) await tellOfComingOrGoing(scope);
  };
}

/** Reads which of each account's balances a member typed last. */
export async function readTypedBalances(scope: Scope, accountIds: readonly string[]) {
  const typed: Choices['moved'] = {};
  for (const id of accountIds) {
    const told = await findLastTold(scope, id, 'member');
    if (told) typed[id] = { number: told.number, day: fromDayNumber(told.firstDay + told.dailyCents.length - 1) };
  }
  return typed;
}

/** Reads by how much the new rows of a file change an account's balance, and on which days. */
async function readMoves(scope: Scope, { id: importId, choices }: FileImport, account: Account) {
  const names = Object.keys(choices.accounts).filter((name) => choices.accounts[name] === account.id);
  const bookedOn = sql<string>`coalesce(entry ->> '$.inBalanceFrom', date)`;
  const rows = await selectNew(scope, importId)
    .select(({ fn }) => [bookedOn.as('date'), fn.sum<number>('cents').as('cents')])
    .where(isAmong('accountName', names))
    // A row that changes no balance says so.
    .where(sql<SqlBool>`json_type(entry, '$.inBalanceFrom') is not 'null'`)
    .groupBy(bookedOn)
    .execute();
  return rows.flatMap(({ date, cents }) => {
    const day = dayInBalance(scope, account, date);
    return day === null ? [] : { day: toDayNumber(day), cents, toldBefore: null };
  });
}

/**
 * Lists the accounts whose balance somebody typed on a day of which a file has new rows, with what they come to if
 * these are in it and if they aren't.
 */
export async function listTypedBalances(scope: Scope, file: FileImport) {
  const { choices, hasBalances, id: source } = file;
  const ids = hasBalances ? [] : uniq(Object.values(choices.accounts).filter((choice) => typeof choice === 'string'));
  const typed = await readTypedBalances(scope, ids);
  const listed: { account: Account; balance: number; balanceWithRows: number }[] = [];
  for (const [id, { number, day }] of Object.entries(typed)) {
    const account = await loadAccount(scope, id);
    if (!account || account.deletedAt || !hasManualBalance(account)) continue;
    const moves = await readMoves(scope, file, account);
    const said = listSaid(file, account, scope.today());
    const told = said.length > 0 ? [{ number: Infinity, source, ...toGivenBalances(said) }] : [];
    const readBalance = async (toldBefore: number | null) => {
      const typedDay = toDayNumber(day);
      const all = moves.map((move) => (move.day === typedDay ? { ...move, toldBefore } : move));
      const { dailyCents } = await workOutBalances(scope, account, { told, moves: all });
      return fromCents(asDisplayed(account, dailyCents.at(-1) ?? 0));
    };
    const [balance, balanceWithRows] = [await readBalance(null), await readBalance(number)];
    if (balance !== balanceWithRows) listed.push({ account, balance, balanceWithRows });
  }
  return listed;
}
