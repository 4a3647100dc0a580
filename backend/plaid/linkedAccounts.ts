import type { AccountBase } from 'plaid';
import { SINCE_EVER } from '../../common/rules/accountTypes.ts';
import { INVESTMENT_TYPE } from '../accounts/accountTypes.ts';
import { listAccounts, requireRoomForAccount, type Account } from '../accounts/accounts.ts';
import { loadHistory, tellBalances, tellOfChange } from '../accounts/balances.ts';
import { toDayNumber } from '../accounts/days.ts';
import { deleteAccount } from '../accounts/editing.ts';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { cutText } from '../frame/input.ts';
import { isAmong } from '../frame/search.ts';
import { isLeft, listConnections } from '../institutions/institutions.ts';
import { takeOver } from '../linking/linkAccounts.ts';
import { isInDollars, toBalance, toTypeColumns } from './accountTypes.ts';
import { findSame, hasItsPurchases, identify, type Holds, type Stored } from './sameAccount.ts';

/** What was bought with each account, by Plaid's id of it. */
export type Purchases = ReadonlyMap<string, Holds['purchases']>;

const NONE: Holds['purchases'] = new Set();

/** The connections whose accounts may go on with a new one. */
const listEnded = async (scope: Scope, institutionId: string) =>
  (await listConnections(scope, institutionId)).filter(isLeft).map(({ id }) => id);

export const listOwn = ({ db }: Scope, credentialIds: string[]) =>
  db
    .selectFrom('account')
    .leftJoin('plaidAccount', 'accountId', 'account.id')
    .selectAll('account')
    .select(['plaidId', 'told'])
    .where(isAmong('credentialId', credentialIds))
    .orderBy('closedOn')
    .orderBy('account.id')
    .execute();

export type Linked = Awaited<ReturnType<typeof listOwn>>[number];

async function readPurchases({ db }: Scope, accounts: Linked[]) {
  const rows = await db
    .selectFrom('plaidTransaction')
    .select(['accountId', 'date', 'cents'])
    .where(
      isAmong(
        'accountId',
        accounts.map(({ id }) => id),
      ),
    )
    .execute();
  const byAccount = Map.groupBy(rows, ({ accountId }) => accountId);
  return (id: string) => new Set(byAccount.get(id)?.map(({ date, cents }) => `${date} ${cents}`));
}

async function toStored(scope: Scope, accounts: Linked[]): Promise<Stored[]> {
  const purchasesOf = await readPurchases(scope, accounts);
  return Promise.all(
    accounts.map(async ({ id, plaidId, told, name, mask, type, subtype }) => ({
      ...{ name, mask, type, subtype, ...told?.identity },
      accountId: id,
      plaidId,
      cents: (await loadHistory(scope, id))?.dailyCents.at(-1) ?? null,
      purchases: type === 'loan' ? NONE : purchasesOf(id),
    })),
  );
}

function toTold(account: AccountBase, purchases?: Purchases) {
  const identity = identify(account);
  const bought = identity.type === 'loan' ? undefined : purchases?.get(account.account_id);
  return {
    ...identity,
    plaidId: account.account_id,
    cents: toBalance(account).cents,
    purchases: bought ?? NONE,
  };
}

/** Whether these connections have any of the accounts already that are told of. */
export async function hasAny(scope: Scope, credentialIds: string[], accounts: AccountBase[]) {
  const own = (await listOwn(scope, credentialIds)).filter(({ deletedAt }) => !deletedAt);
  return (
    findSame(
      await toStored(scope, own),
      accounts.map((each) => toTold(each)),
    ).size > 0
  );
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

/** What was bought with an account that has gone, or has another id, may be told once more under other ids. */
export const expectAgain = ({ db }: Scope, accountId: string) =>
  db.updateTable('plaidTransaction').set({ isEarlier: true }).where('accountId', '=', accountId).execute();

/** Has a stored account be what Plaid calls by this id now. */
async function follow(scope: Scope, credentialId: string, account: Linked, plaidId: string) {
  const { db } = scope;
  if (account.credentialId !== credentialId) await takeOver(scope, account, credentialId);
  await db
    .insertInto('plaidAccount')
    .values({ accountId: account.id, plaidId, told: '{}' })
    .onConflict((conflict) => conflict.column('accountId').doUpdateSet({ plaidId }))
    .execute();
  await expectAgain(scope, account.id);
}

/** Counts an account of which nothing is told any more, since a member says that it wasn't closed. */
export async function keepOpen(scope: Scope, accountId: string) {
  const { db } = scope;
  const linked = await db
    .selectFrom('plaidAccount')
    .select('told')
    .where('accountId', '=', accountId)
    .executeTakeFirst();
  if (!linked) return;
  const told = JSON.stringify({ ...linked.told, isStillOpen: true });
  await db.updateTable('plaidAccount').set({ told }).where('accountId', '=', accountId).execute();
  await db.updateTable('account').set({ dataProviderDeactivatedAt: null }).where('id', '=', accountId).execute();
  await tellOfChange(scope, accountId);
}

/**
 * Settles which account of the household each of a connection's is, and adds those that it doesn't have. What a connection has
 * under another id, or as a new account whose purchases are only known now, has to be read anew: then `isAnyOther`, and none is
 * added yet.
 */
export async function settleAccounts(
  scope: Scope,
  credentialId: string,
  institutionId: string,
  accounts: AccountBase[],
  purchases?: Purchases,
) {
  const told = accounts.filter(({ balances }) => isInDollars(balances));
  const own = await listOwn(scope, [credentialId]);
  const known = new Set(own.map(({ plaidId }) => plaidId));
  const begun = await scope.db
    .selectFrom('plaidTransaction')
    .select('accountId')
    .distinct()
    .where(
      isAmong(
        'accountId',
        own.map(({ id }) => id),
      ),
    )
    .execute();
  const hasBegun = new Set(begun.map(({ accountId }) => accountId));
  const beginning = own.filter(
    ({ id, plaidId, closedOn, deletedAt }) =>
      purchases?.has(plaidId ?? '') && !hasBegun.has(id) && !closedOn && !deletedAt,
  );
  const added: Account[] = [];
  if (beginning.length === 0 && told.every(({ account_id }) => known.has(account_id)))
    return { added, isAnyOther: false };

  const left = (await listOwn(scope, await listEnded(scope, institutionId))).filter(({ deletedAt }) => !deletedAt);
  const accountOf = new Map([...own, ...left].map((account) => [account.id, account]));
  const stored = await toStored(scope, [...accountOf.values()]);
  const identified = told.map((each) => toTold(each, purchases));
  const toldIds = new Set(identified.map(({ plaidId }) => plaidId));
  const silent = stored.filter(({ plaidId }) => !toldIds.has(plaidId ?? ''));
  // One that gets its first purchases may turn out to be another.
  const mistaken = beginning.filter(({ plaidId }) => {
    const one = identified.find((each) => each.plaidId === plaidId);
    return one && silent.some((other) => hasItsPurchases(other, one));
  });
  const same = findSame(
    stored.filter(({ accountId }) => !mistaken.some(({ id }) => id === accountId)),
    identified,
  );
  const others = told.flatMap((each) => {
    const account = accountOf.get(same.get(each.account_id) ?? '');
    return account && (account.credentialId !== credentialId || account.plaidId !== each.account_id)
      ? [{ account, plaidId: each.account_id }]
      : [];
  });
  for (const { account, plaidId } of others) {
    const double = mistaken.find((each) => each.plaidId === plaidId);
    if (double) {
      await deleteAccount(scope, double.id);
      await scope.db.deleteFrom('account').where('id', '=', double.id).execute();
    }
    await follow(scope, credentialId, account, plaidId);
  }
  if (own.length > 0 && others.length > 0) return { added, isAnyOther: true };

  let order = ((await listAccounts(scope, { includeDeleted: true })).at(-1)?.order ?? -1) + 1;
  for (const each of told) {
    const goesOn = others.find(({ plaidId }) => plaidId === each.account_id);
    if (goesOn) added.push({ ...goesOn.account, credentialId });
    if (goesOn || known.has(each.account_id)) continue;
    await requireRoomForAccount(scope);
    const account = await addAccount(scope, credentialId, order++, each);
    await scope.db
      .insertInto('plaidAccount')
      .values({ accountId: account.id, plaidId: each.account_id, told: '{}' })
      .execute();
    added.push(account);
  }
  return { added, isAnyOther: false };
}
