import type { AccountBase } from 'plaid';
import { SINCE_EVER } from '../../common/rules/accountTypes.ts';
import { INVESTMENT_TYPE } from '../accounts/accountTypes.ts';
import { listAccounts, requireRoomForAccount } from '../accounts/accounts.ts';
import { saveBalances, tellOfChange } from '../accounts/balances.ts';
import { toDayNumber } from '../accounts/days.ts';
import { deleteAccount } from '../accounts/editing.ts';
import type { Scope } from '../frame/context.ts';
import { stampAfter } from '../frame/dates.ts';
import { newId } from '../frame/ids.ts';
import { cutText } from '../frame/input.ts';
import { isAmong } from '../frame/search.ts';
import type { Row } from '../frame/tables.ts';
import { dropLogin, noteLogin, readFrom, reopen, settleLogins, settleReplaced } from '../linking/logins.ts';
import { isInDollars, toBalance, toTypeColumns } from './accountTypes.ts';
import { expectAgain, listOwn, match, toToldAccount, type Linked, type Match } from './linkedAccounts.ts';
import { isFromBeginning, WAITING_ENDS_AFTER_MS, type News } from './news.ts';

type Item = Row<'plaidItem'>;

/** Whether a connection is to be read from the beginning since its news were asked for, or is gone by now. */
export async function isAskedAnew({ db }: Scope, { id, cursor, tradesReadOn }: Item) {
  const item = await db.selectFrom('plaidItem').selectAll().where('id', '=', id).executeTakeFirst();
  return item?.cursor !== cursor || item.tradesReadOn !== tradesReadOn;
}

async function addAccount(scope: Scope, credentialId: string, order: number, told: AccountBase) {
  await requireRoomForAccount(scope);
  const accountId = newId();
  const createdAt = scope.now().toISOString();
  const columns = toTypeColumns(told);
  const { cents, ...balance } = toBalance(told);
  await scope.db
    .insertInto('account')
    .values({
      ...columns,
      ...balance,
      id: accountId,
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
    .execute();
  await scope.db.insertInto('plaidAccount').values({ accountId, told: '{}' }).execute();
  await noteLogin(scope, { credentialId, externalId: told.account_id, accountId, isRead: true });
  const today = { firstDay: toDayNumber(scope.today()), dailyCents: [cents ?? 0] };
  await saveBalances(scope, accountId, 'connection', today);
  return accountId;
}

async function addAccounts(scope: Scope, credentialId: string, accounts: AccountBase[]) {
  const last = (await listAccounts(scope, { includeDeleted: true })).at(-1);
  const added: string[] = [];
  for (const [index, told] of accounts.entries()) {
    added.push(await addAccount(scope, credentialId, (last?.order ?? -1) + 1 + index, told));
  }
  return added;
}

/** Lists the ids that a connection has for its accounts, and whether a person has deleted one. */
const listLogins = ({ db }: Scope, credentialId: string) =>
  db
    .selectFrom('accountLogin')
    .innerJoin('account', 'account.id', 'accountId')
    .selectAll('accountLogin')
    .select('deletedAt')
    .where('accountLogin.credentialId', '=', credentialId)
    .execute();

type Login = Awaited<ReturnType<typeof listLogins>>[number];

/** Lists the accounts whose first purchases have come now: by these, they may turn out to be others. */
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
    ({ id, plaidId, isSure, closedOn, deletedAt }) =>
      // An account that may be another login's wasn't added by this one.
      isSure && bought.has(plaidId ?? '') && !hasBegun.has(id) && !closedOn && !deletedAt,
  );
}

/** Notes which ids a connection still lists. Gives the accounts for which that has changed. */
async function noteListedIds({ db }: Scope, logins: Login[], isTold: ReadonlySet<string>) {
  const turned = logins.filter((login) => login.isTold !== isTold.has(login.externalId));
  for (const { credentialId, externalId } of turned) {
    await db
      .updateTable('accountLogin')
      .set({ isTold: isTold.has(externalId) })
      .where('credentialId', '=', credentialId)
      .where('externalId', '=', externalId)
      .execute();
  }
  return turned.map(({ accountId }) => accountId);
}

/** Connects accounts of the household with a login that has them too, by Plaid's ids. */
async function goOn(
  scope: Scope,
  credentialId: string,
  found: ReadonlyMap<string, Match>,
  addedAs: ReadonlyMap<string, string>,
) {
  for (const [externalId, { account, isSure, wasLeft }] of found) {
    const double = addedAs.get(externalId);
    if (double) {
      await deleteAccount(scope, double);
      await scope.db.deleteFrom('account').where('id', '=', double).execute();
    }
    const login = { credentialId, externalId, accountId: account.id };
    await noteLogin(scope, { ...login, isSure });
    if (wasLeft) await reopen(scope, account.id);
    // The old number of a card may be told for a while beside the new one.
    if (isSure && account.credentialId === credentialId && account.plaidId !== externalId) await readFrom(scope, login);
  }
}

/** The news of a connection, and how far it was read before. */
interface Recent {
  news: News;
  item: Item;
}

/** Whether all of the past must have come by now: some banks never say so. */
const isLate = ({ now }: Scope, { news, item }: Recent) =>
  isFromBeginning(news) && item.createdAt < stampAfter(now(), -WAITING_ENDS_AFTER_MS);

/**
 * Finds out which account of the household each account of a connection is, and adds the others. If one has another id
 * by now, or its first purchases show that it is an older account, the connection has to be read from the beginning,
 * and none is added before. If another login may have the account already, its purchases decide, and nothing is taken
 * in until then.
 */
export async function settleAccounts(
  scope: Scope,
  credentialId: string,
  institutionId: string,
  accounts: AccountBase[],
  recent?: Recent,
) {
  const logins = await listLogins(scope, credentialId);
  const isTold = new Set(accounts.map(({ account_id }) => account_id));
  const turned = await noteListedIds(scope, logins, isTold);
  const own = await listOwn(scope, [credentialId]);
  const beginning = recent ? await listBeginning(scope, own, recent.news) : [];
  const addedAs = new Map(beginning.map(({ id, plaidId }) => [plaidId ?? '', id]));
  const isSettled = new Set(
    logins.flatMap(({ externalId, isSure, deletedAt }) => (isSure || deletedAt ? externalId : [])),
  );
  const open = accounts.filter(
    ({ account_id, balances }) => isInDollars(balances) && (!isSettled.has(account_id) || addedAs.has(account_id)),
  );
  if (open.length === 0) {
    await settleLogins(scope, turned);
    return { added: [], isToldAnew: false, isAnyOpen: false };
  }

  const toldIds = new Set(logins.flatMap(({ externalId, accountId }) => (isTold.has(externalId) ? accountId : [])));
  const found = await match(scope, institutionId, {
    credentialId,
    told: open.map((each) => toToldAccount(each, recent?.news)),
    lost: new Set(logins.flatMap(({ accountId }) => (toldIds.has(accountId) ? [] : accountId))),
    addedAs,
    isLate: recent !== undefined && isLate(scope, recent),
  });
  const mistaken = logins.filter(
    ({ externalId, accountId, isSure }) => !isSure && found.get(externalId)?.account.id !== accountId,
  );
  for (const { externalId } of mistaken) await dropLogin(scope, credentialId, externalId);
  await goOn(scope, credentialId, found, addedAs);
  const matches = [...found.values()];
  await settleLogins(scope, [
    ...turned,
    ...mistaken.map(({ accountId }) => accountId),
    ...matches.map(({ account }) => account.id),
  ]);
  const isAnyOpen = matches.some(({ isSure }) => !isSure);
  if (!isAnyOpen) await settleReplaced(scope, credentialId);
  const isToldAnew =
    recent !== undefined && ((isAnyOpen && !isFromBeginning(recent.news)) || (await isAskedAnew(scope, recent.item)));
  const unknown = open.filter(({ account_id }) => !found.has(account_id) && !addedAs.has(account_id));
  return { added: isToldAnew ? [] : await addAccounts(scope, credentialId, unknown), isToldAnew, isAnyOpen };
}

/** Notes which accounts are still listed by the login that updates them. Gives whether any is back, or gone. */
async function noteListedAccounts(scope: Scope, own: Linked[], { accounts }: News) {
  const told = new Set(accounts.map(({ account_id }) => account_id));
  let [isAnyBack, isAnyGone] = [false, false];
  for (const { id, plaidId, dataProviderDeactivatedAt: goneSince } of own) {
    const isTold = told.has(plaidId ?? '');
    if (isTold === (goneSince === null)) continue;
    if (isTold) isAnyBack = true;
    else isAnyGone = true;
    await scope.db
      .updateTable('account')
      .set({ dataProviderDeactivatedAt: isTold ? null : scope.now().toISOString(), isStillOpen: false })
      .where('id', '=', id)
      .execute();
    if (!isTold) await expectAgain(scope, id);
    await tellOfChange(scope, id);
  }
  return { isAnyBack, isAnyGone };
}

export interface Settled {
  own: Linked[];
  /** Those that this connection hadn't before. */
  added: ReadonlySet<string>;
  /** Whether one of them is no longer listed from now on. */
  isAnyGone: boolean;
  /** Whether it is still open which account of the household one of them is. Nothing is taken in of it until then. */
  isAnyOpen: boolean;
}

/**
 * Finds out which accounts of the household the news of a connection are about. Gives nothing if it has to be read from the
 * beginning.
 */
export async function settleByNews(
  scope: Scope,
  item: Item,
  { id, institutionId }: Row<'credential'>,
  news: News,
): Promise<Settled | undefined> {
  const settled = await settleAccounts(scope, id, institutionId, news.accounts, { news, item });
  const own = (await listOwn(scope, [id])).filter(({ isSure }) => isSure);
  const { isAnyBack, isAnyGone } = await noteListedAccounts(scope, own, news);
  // An account that is back has missed something, and the transactions of one with another id have other ids too.
  if (isAnyBack || settled.isToldAnew) return undefined;
  return { own, added: new Set(settled.added), isAnyGone, isAnyOpen: settled.isAnyOpen };
}
