import { mapValues, partition } from 'es-toolkit';
import { SINCE_EVER } from '../../common/rules/accountTypes.ts';
import { INVESTMENT_TYPE } from '../accounts/accountTypes.ts';
import type { Account } from '../accounts/accounts.ts';
import {
  centsOn,
  loadHistory,
  markBalanceUpdated,
  readMoves,
  rewriteBalances,
  tellOfChange,
} from '../accounts/balances.ts';
import { toDayNumber } from '../accounts/days.ts';
import { drawHistory } from '../accounts/drawing.ts';
import type { Scope } from '../frame/context.ts';
import { DAY_MS, HOUR_MS, MINUTE_MS, shiftDay, stampAfter } from '../frame/dates.ts';
import { defineJob, type JobScope } from '../frame/jobs.ts';
import type { Row } from '../frame/tables.ts';
import { readPreferences } from '../household/preferences.ts';
import { tellOfConnection } from '../institutions/connectionEvents.ts';
import { isAnyUnderWay } from '../imports/imports.ts';
import { isSyncDisabled, loadCredential, NEEDS_NEW_CONNECTION } from '../institutions/institutions.ts';
import type { ConnectionPart, Trouble } from '../institutions/tables.ts';
import { settleRefreshes } from '../refresh/refreshes.ts';
import { toBalance } from './accountTypes.ts';
import { ENDED, PlaidFailure } from './client.ts';
import { openAccess } from './connecting.ts';
import { readTerms, type Terms } from './debts.ts';
import { takeInHoldings } from './holdings.ts';
import { expectAgain, listOwn, settleAccounts, type Linked } from './linkedAccounts.ts';
import { requirePlaid } from './links.ts';
import { fetchNews, type News } from './news.ts';
import { identify } from './sameAccount.ts';
import { takeInStatements } from './statements.ts';
import type { Told } from './tables.ts';
import { listPurchases, toTold, tradeToTold, type Accounts } from './told.ts';
import { listTakenBack, takeInChanges } from './transactions.ts';

type Item = Row<'plaidItem'>;

/** A fault of the connection, but none that a new login mends: closed accounts stay closed. */
const LOGIN_WONT_HELP = new Set(['PRODUCT_NOT_READY', 'NO_ACCOUNTS']);

/** A member has so long to renew a consent before it ends. */
const WARN_BEFORE_MS = 7 * DAY_MS;

const readItem = ({ db }: Scope, credentialId: string) =>
  db.selectFrom('plaidItem').selectAll().where('credentialId', '=', credentialId).executeTakeFirst();

/** Says whether a connection needs a new login, once. */
async function setLogin(scope: Scope, credentialId: string, updateRequired: boolean) {
  const credential = await loadCredential(scope, credentialId);
  if (!credential || credential.updateRequired === updateRequired) return;
  await scope.db.updateTable('credential').set({ updateRequired }).where('id', '=', credentialId).execute();
  await tellOfConnection(scope, credentialId, updateRequired ? 'broken' : 'repaired');
}

async function endConnection(scope: Scope, credentialId: string) {
  const disconnectedFromDataProviderAt = scope.now().toISOString();
  await scope.db
    .updateTable('credential')
    .set({ disconnectedFromDataProviderAt, updateRequired: false })
    .where('id', '=', credentialId)
    .execute();
  await tellOfConnection(scope, credentialId, 'disabled');
}

async function failRefreshes(scope: Scope, credentialId: string) {
  for (const { id } of await listOwn(scope, [credentialId])) await settleRefreshes(scope, id, { outcome: 'errored' });
}

/** Keeps what can't be read of a connection, by Plaid's codes, and since when. */
export async function noteTrouble(
  scope: Scope,
  credentialId: string,
  codes: Partial<Record<ConnectionPart, string>>,
  consentEndsOn?: string,
) {
  const before = (await loadCredential(scope, credentialId))?.trouble;
  const now = scope.now().toISOString();
  const parts = Object.entries(codes).map(([part, code]) => {
    return [part, { code, since: before?.[part as ConnectionPart]?.since ?? now }] as const;
  });
  const trouble: Trouble = { ...Object.fromEntries(parts), consentEndsOn };
  await scope.db
    .updateTable('credential')
    .set({ trouble: parts.length > 0 || consentEndsOn ? JSON.stringify(trouble) : null })
    .where('id', '=', credentialId)
    .execute();
}

/** What Plaid's failure means for a connection. Gives whether it is worth trying again. */
async function heed(scope: Scope, credentialId: string, { code, type }: Pick<PlaidFailure, 'code' | 'type'>) {
  const isLoginNeeded = type === 'ITEM_ERROR' && !LOGIN_WONT_HELP.has(code) && !NEEDS_NEW_CONNECTION.has(code);
  if (ENDED.has(code)) await endConnection(scope, credentialId);
  else if (isLoginNeeded) await setLogin(scope, credentialId, true);
  else {
    await noteTrouble(scope, credentialId, { all: code });
    if (!NEEDS_NEW_CONNECTION.has(code)) return true;
  }
  await failRefreshes(scope, credentialId);
  return false;
}

/** Draws the balances since a day from what the account holds now and from what was booked on it. */
async function drawBalances(scope: Scope, accountId: string, cents: number, since: string) {
  const today = toDayNumber(scope.today());
  const told = { number: 0, source: 'connection', firstDay: today, dailyCents: [cents] };
  const drawn = drawHistory([told], await readMoves(scope, accountId, since), today);
  await rewriteBalances(scope, accountId, since, (_, day) => centsOn(drawn, Math.max(day, drawn.firstDay)));
}

/** The first day of an account's history at its bank: the day before its first transaction. */
async function findOpeningDay({ db, today }: Scope, accountId: string) {
  const { date } = await db
    .selectFrom('transaction')
    .select(({ fn }) => fn.min('date').as('date'))
    .where('accountId', '=', accountId)
    .executeTakeFirstOrThrow();
  return date && date < today() ? shiftDay(date, { days: -1 }) : today();
}

/** Sets what Plaid says anew, unless a person has set something else since. */
function mergeTerms(account: Account, before: Told | null, terms: Terms | undefined) {
  const changes: Partial<Terms> = {};
  for (const name of ['minimumPaymentCents', 'apr', 'interestRate'] as const) {
    const value = terms?.[name];
    if (value !== undefined && account[name] === (before?.[name] ?? null)) changes[name] = value;
  }
  return changes;
}

async function takeInBalances(
  scope: Scope,
  item: Item,
  taking: ReadonlyMap<string, Linked>,
  news: News,
  costs: Map<string, Told['costs']>,
  added: ReadonlySet<string>,
) {
  const terms = readTerms(news.debts ?? { credit: null, mortgage: null, student: null });
  for (const [plaidId, { told: before, ...account }] of taking) {
    const told = news.accounts.find(({ account_id }) => account_id === plaidId);
    if (!told) continue;
    const { cents, ...balance } = toBalance(told);
    const ofDebt = terms.get(plaidId);
    await scope.db
      .updateTable('account')
      .set({ ...balance, ...mergeTerms(account, before, ofDebt) })
      .where('id', '=', account.id)
      .execute();
    const identity = identify(told);
    const now: Told = {
      ...{ ...before, ...ofDebt, identity },
      costs: costs.get(account.id) ?? before?.costs,
      isStillOpen: undefined,
    };
    await scope.db
      .updateTable('plaidAccount')
      .set({ told: JSON.stringify(now) })
      .where('accountId', '=', account.id)
      .execute();
    if (cents !== null) {
      // One that the household has kept from an earlier connection goes on from there.
      const isNew = account.createdAt >= item.createdAt && (added.has(account.id) || !item.hasHistory);
      // Without what has moved it, a balance says nothing of the days before.
      const knownSince = news.failures.transactions ? scope.today() : scope.dayOf(account.balanceUpdatedAt);
      const since = isNew ? await findOpeningDay(scope, account.id) : knownSince;
      await drawBalances(scope, account.id, cents, since);
    }
    await markBalanceUpdated(scope, account.id);
  }
}

/** Notes of which accounts Plaid still tells. Gives whether one is back, which has missed something. */
async function noteWhoIsTold(scope: Scope, own: Linked[], { accounts }: News) {
  const told = new Set(accounts.map(({ account_id }) => account_id));
  let isAnyBack = false;
  for (const { id, plaidId, told: before, dataProviderDeactivatedAt: goneSince } of own) {
    const isTold = told.has(plaidId ?? '');
    if (isTold ? goneSince === null : (goneSince ?? before?.isStillOpen)) continue;
    isAnyBack ||= isTold;
    await scope.db
      .updateTable('account')
      .set({ dataProviderDeactivatedAt: isTold ? null : scope.now().toISOString() })
      .where('id', '=', id)
      .execute();
    if (!isTold) await expectAgain(scope, id);
    await tellOfChange(scope, id);
  }
  return isAnyBack;
}

/** What a bank moves on its way may gain or lose so much. */
const MOST_MOVED = 0.1;

/** Between the end of one account and the beginning of the next, money is on its way for so long. */
const MOVED_WITHIN_DAYS = 14;

/** A new account that began with what a closed one held has its money since then, or the days before would have it twice. */
async function followMoney(scope: Scope, own: Linked[], { accounts }: News) {
  const told = new Set(accounts.map(({ account_id }) => account_id));
  const [standing, gone] = partition(own, ({ plaidId }) => told.has(plaidId ?? ''));
  const isNear = (one: string, other: string) =>
    Math.abs(Date.parse(one) - Date.parse(other)) <= MOVED_WITHIN_DAYS * DAY_MS;
  for (const { id, type, createdAt, dataProviderDeactivatedAt: goneSince } of gone) {
    const left = (await loadHistory(scope, id))?.dailyCents.at(-1) ?? 0;
    for (const account of standing) {
      if (account.heldSince !== SINCE_EVER || account.type !== type || account.createdAt <= createdAt) continue;
      if (!isNear(account.createdAt, goneSince ?? scope.now().toISOString())) continue;
      const [begun = 0] = (await loadHistory(scope, account.id))?.dailyCents ?? [];
      if (begun === 0 || Math.abs(begun - left) > Math.abs(left) * MOST_MOVED) continue;
      await scope.db.updateTable('account').set({ heldSince: null }).where('id', '=', account.id).execute();
    }
  }
}

/** What has changed on the accounts. Those of which nothing else is told any more keep what they have. */
async function readChanges(scope: Scope, accounts: Accounts, { transactions, trades, accounts: standing }: News) {
  const [investments, others] = partition(
    standing.flatMap(({ account_id }) => accounts.get(account_id) ?? []),
    ({ type }) => type === INVESTMENT_TYPE,
  );
  const booked = (transactions?.told ?? []).flatMap((each) => toTold(accounts, each));
  const traded = (trades?.told ?? []).flatMap((each) => tradeToTold(accounts, each));
  return {
    told: [...booked, ...traded],
    removed: [
      ...(transactions?.removed ?? []),
      ...(transactions ? await listTakenBack(scope, others, booked, transactions) : []),
      ...(trades ? await listTakenBack(scope, investments, traded, trades) : []),
    ],
  };
}

/** Takes in all news of a connection at once, so that no figure sees a part of them. */
async function takeIn(scope: Scope, readFrom: Item, news: News) {
  const { db, now } = scope;
  const credentialId = readFrom.credentialId ?? '';
  const [item, credential] = [await readItem(scope, credentialId), await loadCredential(scope, credentialId)];
  if (!item || !credential || isSyncDisabled(credential)) return;
  // An account takes part again, and what it has missed isn't among these. They are asked for anew already.
  if (item.cursor !== readFrom.cursor || item.tradesReadOn !== readFrom.tradesReadOn) return;
  // What comes or goes with a file may be what this bank tells.
  if (await isAnyUnderWay(scope)) return wantNews(scope, credentialId, FIRST_PAUSE_MS);
  const { transactions, trades, holdings } = news;
  const purchases = listPurchases([...(transactions?.told ?? []), ...(trades?.told ?? [])]);
  const settled = await settleAccounts(scope, credentialId, credential.institutionId, news.accounts, purchases);
  const own = await listOwn(scope, [credentialId]);
  // The transactions of such an account have other ids too.
  if ((await noteWhoIsTold(scope, own, news)) || settled.isAnyOther) return readAnew(scope, credentialId);

  await followMoney(scope, own, news);

  const added = new Set(settled.added.map(({ id }) => id));
  const open = new Map(
    own.flatMap((account) =>
      account.plaidId && !account.closedOn && !account.deletedAt ? [[account.plaidId, account] as const] : [],
    ),
  );
  const isTold = new Set(news.accounts.map(({ account_id }) => account_id));
  const taking = new Map([...open].filter(([plaidId]) => isTold.has(plaidId)));
  const changes = await takeInChanges(scope, open, {
    ...(await readChanges(scope, open, news)),
    isPast: (accountId) => !item.hasHistory || added.has(accountId),
  });
  const toldOf = new Map(own.map(({ id, told }) => [id, told ?? {}]));
  const costs = holdings ? await takeInHoldings(scope, taking, holdings, toldOf) : new Map<string, Told['costs']>();
  await takeInBalances(scope, item, taking, news, costs, added);

  if (news.debts) await takeInStatements(scope, taking, news.debts);

  const hasHistory = news.isReady && !news.failures.transactions && (transactions?.isWhole ?? true);
  await db
    .updateTable('plaidItem')
    .set({
      // Until all is there, it is told from the beginning, or nobody would know what isn't told any more.
      cursor: transactions?.isWhole ? transactions.cursor : item.cursor,
      hasHistory: item.hasHistory || hasHistory,
      tradesReadOn: news.trades ? scope.today() : item.tradesReadOn,
    })
    .where('id', '=', item.id)
    .execute();
  const endsSoon = news.endsAt !== null && Date.parse(news.endsAt) < now().getTime() + WARN_BEFORE_MS;
  const codes = mapValues(news.failures, (failure) => failure?.code);
  await noteTrouble(scope, credentialId, codes, endsSoon ? scope.dayOf(news.endsAt ?? '') : undefined);
  if (
    news.error &&
    news.error.error_code !== 'NO_ACCOUNTS' &&
    !(await heed(scope, credentialId, { code: news.error.error_code, type: news.error.error_type }))
  )
    return;
  await setLogin(scope, credentialId, endsSoon);
  for (const { id } of own) {
    await settleRefreshes(scope, id, {
      // What nobody asked for keeps nobody from asking within the hour.
      outcome: item.cursor === null && !item.hasHistory ? 'skipped' : 'completed',
      newTransactionCount: changes.countNew(id),
      updatedTransactionCount: changes.countUpdated(id),
    });
  }
  if (!hasHistory) await askAgain(scope, credentialId, item);
  else if (changes.isWaiting) await wantNews(scope, credentialId, PENDING_PAUSE_MS);
}

const FIRST_PAUSE_MS = 10_000;
const PENDING_PAUSE_MS = 11 * MINUTE_MS;

/** Plaid needs minutes to fetch a long history. The longer it takes, the more seldom it is asked. */
async function askAgain(scope: Scope, credentialId: string, { createdAt }: Item) {
  const age = scope.now().getTime() - Date.parse(createdAt);
  await wantNews(scope, credentialId, Math.min(HOUR_MS, Math.max(FIRST_PAUSE_MS, age / 2)));
}

export const wantNews = (scope: Scope, credentialId: string, afterMs = 0) =>
  scope.schedule(syncConnection, { credentialId }, { key: credentialId, dueAt: stampAfter(scope.now(), afterMs) });

/** Has all told again that there is. What an account has missed can only be had together with all that came before. */
export async function readAnew(scope: Scope, credentialId: string) {
  const { numUpdatedRows } = await scope.db
    .updateTable('plaidItem')
    .set({ cursor: null, tradesReadOn: null })
    .where('credentialId', '=', credentialId)
    .executeTakeFirstOrThrow();
  if (numUpdatedRows > 0n) await wantNews(scope, credentialId);
}

/** Brings a connection up to date. */
export const syncConnection = defineJob<{ credentialId: string }>({
  name: 'plaid.sync',
  pausesMs: [30_000, 2 * MINUTE_MS, 10 * MINUTE_MS, HOUR_MS],
  async run({ data: { credentialId }, transact, signal }) {
    const wanted = await transact(async (scope: JobScope) => {
      const [item, credential] = [await readItem(scope, credentialId), await loadCredential(scope, credentialId)];
      if (!item || !credential || isSyncDisabled(credential) || !scope.services.settings.plaid) return undefined;
      const { investmentTransactionsEnabled } = await readPreferences(scope);
      return {
        item,
        ask: requirePlaid(scope.services, signal),
        accessToken: openAccess(scope.services, item),
        cursor: item.cursor,
        trades: investmentTransactionsEnabled ? { readOn: item.tradesReadOn } : undefined,
        today: scope.today(),
      };
    });
    if (!wanted) return;
    const { item, ask, ...rest } = wanted;
    let news: News;
    try {
      news = await fetchNews(ask, rest);
    } catch (error) {
      if (!(error instanceof PlaidFailure)) throw error;
      if (await transact((scope) => heed(scope, credentialId, error))) throw error;
      return;
    }
    await transact(async (scope) => {
      await takeIn(scope, item, news);
    });
    // What came is taken in. The rest is tried again.
    for (const failure of Object.values(news.failures)) throw failure;
  },
  giveUp: (scope, { credentialId }) => failRefreshes(scope, credentialId),
});
