import type { AccountBase } from 'plaid';
import { SINCE_EVER } from '../../common/rules/accountTypes.ts';
import { INVESTMENT_TYPE } from '../accounts/accountTypes.ts';
import { listAccounts, requireRoomForAccount } from '../accounts/accounts.ts';
import { tellBalances, tellOfChange } from '../accounts/balances.ts';
import { toDayNumber } from '../accounts/days.ts';
import { deleteAccount } from '../accounts/editing.ts';
import type { Scope } from '../frame/context.ts';
import { DAY_MS, stampAfter } from '../frame/dates.ts';
import { newId } from '../frame/ids.ts';
import { cutText } from '../frame/input.ts';
import { isAmong } from '../frame/search.ts';
import type { Row } from '../frame/tables.ts';
import { dropLogin, noteLogin, readFrom, reopen, settleLogins, settleReplaced } from '../linking/logins.ts';
import { isInDollars, toBalance, toTypeColumns } from './accountTypes.ts';
import { expectAgain, listOwn, match, toToldAccount, type Linked } from './linkedAccounts.ts';
import { isFromBeginning, type News } from './news.ts';

type Item = Row<'plaidItem'>;

/** Whether a connection was to be read from the beginning since somebody began to read it. */
async function isAskedAnew({ db }: Scope, { id, cursor, tradesReadOn }: Item) {
  const item = await db.selectFrom('plaidItem').selectAll().where('id', '=', id).executeTakeFirst();
  return item?.cursor !== cursor || item.tradesReadOn !== tradesReadOn;
}

async function addAccount(scope: Scope, credentialId: string, order: number, told: AccountBase) {
  const createdAt = scope.now().toISOString();
  const columns = toTypeColumns(told);
  const { cents, ...balance } = toBalance(told);
  const account = await scope.db
    .insertInto('account')
    .values({
      ...columns,
      ...balance,
      id: newId(),
      credentialId,
      name: cutText(told.name),
      mask: told.mask,
      order,
      isManual: false,
      // The institution says what its positions come to.
      trackingMethod: columns.type === INVESTMENT_TYPE ? 'balances' : null,
      // Its money didn't come with the connection. How much there was before its first known day, nobody says.
      heldSince: SINCE_EVER,
      balanceUpdatedAt: createdAt,
      createdAt,
    })
    .returningAll()
    .executeTakeFirstOrThrow();
  const today = { firstDay: toDayNumber(scope.today()), dailyCents: [cents ?? 0] };
  await tellBalances(scope, account.id, 'connection', today);
  return account;
}

/** What a connection calls its accounts, and whether a person has deleted one. */
const listNames = ({ db }: Scope, credentialId: string) =>
  db
    .selectFrom('accountLogin')
    .innerJoin('account', 'account.id', 'accountId')
    .selectAll('accountLogin')
    .select('deletedAt')
    .where('accountLogin.credentialId', '=', credentialId)
    .execute();

type Name = Awaited<ReturnType<typeof listNames>>[number];

/** Those of which the first purchases are told now, by which they may turn out to be others. */
async function listBeginning({ db }: Scope, own: Linked[], { transactions, trades }: News) {
  const bought = new Set([...(transactions?.told ?? []), ...(trades?.told ?? [])].map(({ account_id }) => account_id));
  const begun = await db
    .selectFrom('account')
    .select('id')
    .where(isAmong('id', own))
    .where(({ exists, selectFrom, or }) =>
      or(
        (['plaidTransaction', 'transaction'] as const).map((table) =>
          exists(selectFrom(table).select('accountId').whereRef('accountId', '=', 'account.id')),
        ),
      ),
    )
    .execute();
  const hasBegun = new Set(begun.map(({ id }) => id));
  return own.filter(
    ({ id, plaidId, closedOn, deletedAt }) => bought.has(plaidId ?? '') && !hasBegun.has(id) && !closedOn && !deletedAt,
  );
}

/** Notes which of its names a connection still tells. Gives the accounts of which it tells otherwise than before. */
async function noteNames({ db }: Scope, names: Name[], accounts: AccountBase[]) {
  const isTold = new Set(accounts.map(({ account_id }) => account_id));
  const turned = names.filter((name) => name.isTold !== isTold.has(name.externalId));
  for (const name of turned) {
    name.isTold = !name.isTold;
    await db
      .updateTable('accountLogin')
      .set({ isTold: name.isTold })
      .where('credentialId', '=', name.credentialId)
      .where('externalId', '=', name.externalId)
      .execute();
  }
  return turned.map(({ accountId }) => accountId);
}

const WAITING_ENDS_AFTER_MS = DAY_MS;

/**
 * Settles which account of the household each of a connection's is, and adds those that it doesn't have. What a connection has
 * under another id, or as a new account whose purchases are only known now, has to be read anew: then `isAnyOther`, and none is
 * added yet. Of one that may be told of by another login already, the purchases decide, and nothing is taken in before.
 */
export async function settleAccounts(
  scope: Scope,
  credentialId: string,
  institutionId: string,
  accounts: AccountBase[],
  recent?: { news: News; readOn: Item },
) {
  const news = recent?.news;
  const names = await listNames(scope, credentialId);
  const concerned = new Set(await noteNames(scope, names, accounts));
  const own = await listOwn(scope, [credentialId]);
  const beginning = news ? await listBeginning(scope, own, news) : [];
  const addedAs = new Map(beginning.map(({ id, plaidId }) => [plaidId ?? '', id]));
  const isSettled = new Set(
    names.flatMap(({ externalId, isSure, deletedAt }) => (isSure || deletedAt ? externalId : [])),
  );
  const open = accounts.filter(
    ({ account_id, balances }) => isInDollars(balances) && (!isSettled.has(account_id) || addedAs.has(account_id)),
  );
  const added: string[] = [];
  if (open.length === 0) {
    await settleLogins(scope, [...concerned]);
    return { added, isAnyOther: false, isAnyOpen: false };
  }

  // Some banks never say that all of the past has come.
  const isLate =
    recent !== undefined &&
    isFromBeginning(recent.news) &&
    recent.readOn.createdAt < stampAfter(scope.now(), -WAITING_ENDS_AFTER_MS);
  const isTold = new Set(names.flatMap((name) => (name.isTold ? name.accountId : [])));
  const found = await match(scope, institutionId, {
    credentialId,
    told: open.map((each) => toToldAccount(each, news)),
    lost: new Set(names.flatMap(({ accountId }) => (isTold.has(accountId) ? [] : accountId))),
    addedAs,
    isLate,
  });
  for (const { externalId, accountId } of names.filter(({ isSure }) => !isSure)) {
    if (found.get(externalId)?.account.id === accountId) continue;
    await dropLogin(scope, credentialId, externalId);
    concerned.add(accountId);
  }
  for (const [plaidId, { account, isSure, wasLeft }] of found) {
    const double = addedAs.get(plaidId);
    if (double) {
      await deleteAccount(scope, double);
      await scope.db.deleteFrom('account').where('id', '=', double).execute();
    }
    const login = { credentialId, externalId: plaidId, accountId: account.id };
    await noteLogin(scope, { ...login, isSure });
    if (wasLeft) await reopen(scope, account.id);
    // The old number of a card may be told for a while beside the new one.
    if (isSure && account.credentialId === credentialId && account.plaidId !== plaidId) await readFrom(scope, login);
    concerned.add(account.id);
  }
  await settleLogins(scope, [...concerned]);
  const isAnyOpen = [...found.values()].some(({ isSure }) => !isSure);
  if (!isAnyOpen) await settleReplaced(scope, credentialId);
  const isAnyOther =
    recent !== undefined && ((isAnyOpen && !isFromBeginning(recent.news)) || (await isAskedAnew(scope, recent.readOn)));
  if (isAnyOther) return { added, isAnyOther, isAnyOpen };

  let order = ((await listAccounts(scope, { includeDeleted: true })).at(-1)?.order ?? -1) + 1;
  for (const each of open) {
    const goesOn = found.get(each.account_id)?.account;
    if (goesOn || addedAs.has(each.account_id)) continue;
    await requireRoomForAccount(scope);
    const { id: accountId } = await addAccount(scope, credentialId, order++, each);
    const login = { credentialId, externalId: each.account_id, accountId };
    await noteLogin(scope, { ...login, isRead: true });
    await scope.db.insertInto('plaidAccount').values({ accountId, told: '{}' }).execute();
    added.push(accountId);
  }
  return { added, isAnyOther: false, isAnyOpen };
}

/** Notes of which accounts Plaid still tells. Gives whether one is back, which has missed something. */
async function noteWhoIsTold(scope: Scope, own: Linked[], { accounts }: News) {
  const told = new Set(accounts.map(({ account_id }) => account_id));
  let isAnyBack = false;
  for (const { id, plaidId, dataProviderDeactivatedAt: goneSince } of own) {
    const isTold = told.has(plaidId ?? '');
    if (isTold === (goneSince === null)) continue;
    isAnyBack ||= isTold;
    await scope.db
      .updateTable('account')
      .set({ dataProviderDeactivatedAt: isTold ? null : scope.now().toISOString(), isStillOpen: false })
      .where('id', '=', id)
      .execute();
    if (!isTold) await expectAgain(scope, id);
    await tellOfChange(scope, id);
  }
  return isAnyBack;
}

export interface Settled {
  own: Linked[];
  /** Those that this connection hadn't before. */
  added: ReadonlySet<string>;
  /** Whether it's still open what one of them is, of which nothing is taken in until then. */
  isAnyOpen: boolean;
}

/** Settles which account is which by the news of a connection. Nothing where they have to be told anew from the beginning. */
export async function settleByNews(
  scope: Scope,
  readOn: Item,
  { id, institutionId }: Row<'credential'>,
  news: News,
): Promise<Settled | undefined> {
  const { added, isAnyOther, isAnyOpen } = await settleAccounts(scope, id, institutionId, news.accounts, {
    news,
    readOn,
  });
  const own = (await listOwn(scope, [id])).filter(({ isSure }) => isSure);
  // The transactions of such an account have other ids too.
  if ((await noteWhoIsTold(scope, own, news)) || isAnyOther) return undefined;
  return { own, added: new Set(added), isAnyOpen };
}
