import { sortBy } from 'es-toolkit';
import type { AccountBase } from 'plaid';
import { loadHistory } from '../accounts/balances.ts';
import type { Scope } from '../frame/context.ts';
import { isAmong } from '../frame/search.ts';
import { isLeft, isWorking, listConnections } from '../institutions/institutions.ts';
import { toBalance } from './accountTypes.ts';
import { listPurchases } from './bankTransactions.ts';
import { isAllTold, isFromBeginning, type News } from './news.ts';
import {
  findCommon,
  findSame,
  hasItsPurchases,
  haveOtherBookings,
  identify,
  isToldTwice,
  type Stored,
  type ToldAccount,
} from './sameAccount.ts';

export const listOwn = ({ db }: Scope, credentialIds: readonly (string | { id: string })[]) =>
  db
    .selectFrom('account')
    .leftJoin('plaidAccount', 'plaidAccount.accountId', 'account.id')
    .leftJoin('accountLogin', (join) => join.onRef('accountLogin.accountId', '=', 'account.id').on('isRead', '=', true))
    .selectAll('account')
    .select(['externalId as plaidId', 'isSure', 'told'])
    .where(isAmong('account.credentialId', credentialIds))
    .orderBy('closedOn')
    .orderBy('account.id')
    .execute();

export type Linked = Awaited<ReturnType<typeof listOwn>>[number];

/**
 * Notes that the transactions of an account may come again under other ids, since it is no longer listed or has another
 * id itself.
 */
export const expectAgain = ({ db }: Scope, accountId: string) =>
  db.updateTable('plaidTransaction').set({ isEarlier: true }).where('accountId', '=', accountId).execute();

const NONE: ReadonlySet<string> = new Set();

/** What was booked on each account, and what is pending. */
async function readPurchases({ db }: Scope, accounts: Linked[]) {
  const rows = await db
    .selectFrom('plaidTransaction')
    .leftJoin('transaction', 'transaction.id', 'transactionId')
    .select([
      'plaidId as id',
      'plaidTransaction.accountId',
      'plaidTransaction.date',
      'plaidTransaction.cents',
      'pending',
    ])
    .where(isAmong('plaidTransaction.accountId', accounts))
    .execute();
  return Map.groupBy(rows, ({ accountId }) => accountId);
}

async function toStored(scope: Scope, accounts: Linked[], hasAll: ReadonlySet<string | null>): Promise<Stored[]> {
  const purchasesOf = await readPurchases(scope, accounts);
  return Promise.all(
    accounts.map(async ({ id, plaidId, told, name, mask, type, subtype, credentialId, balanceUpdatedAt }) => {
      const bought = type === 'loan' ? [] : (purchasesOf.get(id) ?? []);
      return {
        ...{ name, mask, type, subtype, ...told?.identity },
        accountId: id,
        plaidId,
        cents: (await loadHistory(scope, id))?.dailyCents.at(-1) ?? null,
        purchases: new Set(bought.map(({ date, cents }) => `${date} ${cents}`)),
        bookings: bought.filter(({ pending }) => !pending),
        isWhole: hasAll.has(credentialId),
        lastDay: scope.dayOf(balanceUpdatedAt),
      };
    }),
  );
}

/** The first day of which anything is told, by the accounts of one type: banks go back further for some than for others. */
function findToldSince({ accounts, transactions, trades }: News, type: AccountBase['type']) {
  const alike = new Set(accounts.flatMap((each) => (each.type === type ? each.account_id : [])));
  const told = [...(transactions?.told ?? []), ...(trades?.told ?? [])];
  return told
    .flatMap(({ account_id, date }) => (alike.has(account_id) ? date : []))
    .sort()
    .at(0);
}

/** An account as its bank lists it, with its purchases once these are known. */
export function toToldAccount(account: AccountBase, news?: News): ToldAccount {
  const identity = identify(account);
  const id = account.account_id;
  const bought = identity.type === 'loan' ? undefined : news && listPurchases(news, id);
  return {
    ...identity,
    plaidId: id,
    toldSince: news && findToldSince(news, account.type),
    cents: toBalance(account).cents,
    purchases: bought?.purchases ?? NONE,
    bookings: bought?.bookings ?? [],
    isWhole: news !== undefined && isAllTold(news) && !news.failures.investments && isFromBeginning(news),
  };
}

/**
 * Reads the accounts that the household has at an institution, and the logins that list them, but for those that have
 * ended.
 */
async function readKnown(scope: Scope, institutionId: string) {
  const connections = await listConnections(scope, institutionId);
  const accounts = (await listOwn(scope, connections)).filter(({ deletedAt }) => !deletedAt);
  const logins = await scope.db
    .selectFrom('accountLogin')
    .selectAll()
    .where(isAmong('accountId', accounts))
    .where('isSure', '=', true)
    .where('isTold', '=', true)
    .execute();
  const items = await scope.db
    .selectFrom('plaidItem')
    .select('credentialId')
    .where('hasHistory', '=', true)
    .where(isAmong('credentialId', connections))
    .execute();
  const hasAll = new Set([
    ...items.map(({ credentialId }) => credentialId),
    ...connections.filter((each) => !isWorking(each)).map(({ id }) => id),
  ]);
  const hasEnded = new Set(connections.filter(isLeft).map(({ id }) => id));
  const stored = await toStored(scope, accounts, hasAll);
  const loginsOf = Map.groupBy(
    logins.filter(({ credentialId }) => !hasEnded.has(credentialId)),
    ({ accountId }) => accountId,
  );
  return { accounts, stored, loginsOf };
}

export interface Match {
  account: Linked;
  isSure: boolean;
  /** Whether no login lists the account any more. */
  wasLeft: boolean;
}

interface Sought {
  credentialId: string;
  told: readonly ToldAccount[];
  /** The accounts that this connection no longer lists, at least not under the ids that it had for them. */
  lost: ReadonlySet<string>;
  /** Those that have just been added, by Plaid's ids: they may be doubles of others. */
  addedAs: ReadonlyMap<string, string>;
  isLate: boolean;
}

/** Finds which of the household's accounts these are. */
export async function match(scope: Scope, institutionId: string, sought: Sought) {
  const { credentialId, told, lost, addedAs, isLate } = sought;
  const { accounts, stored, loginsOf } = await readKnown(scope, institutionId);
  const justAdded = new Set(addedAs.values());
  const others = stored.filter(({ accountId }) => !justAdded.has(accountId));
  const pairs = await Promise.all(
    others.flatMap((other) => told.map(async (one) => ({ other, one, common: await findCommon(other, one) }))),
  );
  const found = new Map<string, Match>();
  const unsure = new Map<string, Match>();
  const toMatch = (accountId: string, isSure: boolean, wasLeft = false) => ({
    account: accounts.find(({ id }) => id === accountId)!,
    isSure,
    wasLeft,
  });

  const taken = new Set<string>();
  const nearestFirst = sortBy(pairs, [
    ({ common }) => -common.same.length,
    ({ one, other }) => Math.abs((one.cents ?? 0) - (other.cents ?? 0)),
  ]);
  for (const { one, other, common } of nearestFirst) {
    const { plaidId } = one;
    const { accountId } = other;
    const logins = lost.has(accountId) ? undefined : loginsOf.get(accountId);
    if (!logins || taken.has(accountId) || found.has(plaidId)) continue;
    const hasOtherId = logins.some((login) => login.credentialId === credentialId && login.externalId !== plaidId);
    const isSame = isToldTwice(other, one, common, { hasOtherId, isLate });
    if (isSame) {
      found.set(plaidId, toMatch(accountId, true));
      taken.add(accountId);
    } else if (isSame === undefined && !unsure.has(plaidId) && !addedAs.has(plaidId)) {
      unsure.set(plaidId, toMatch(accountId, false));
    }
  }

  // Accounts that this connection has lost, or that no login lists any more, go on with less proof.
  const left = others.filter(
    ({ accountId }) => !taken.has(accountId) && (lost.has(accountId) || !loginsOf.has(accountId)),
  );
  const rest = told.filter(({ plaidId }) => !found.has(plaidId));
  const same = findSame(left, rest, (other, one) => {
    const { common } = pairs.find((pair) => pair.other === other && pair.one === one)!;
    return haveOtherBookings(common) || (addedAs.has(one.plaidId) && !hasItsPurchases(other, one));
  });
  for (const { plaidId, bookings, isWhole } of rest) {
    const accountId = same.get(plaidId);
    const mayBe = unsure.get(plaidId);
    if (accountId) {
      const isOwn = lost.has(accountId);
      found.set(plaidId, toMatch(accountId, isOwn || isLate || isWhole || bookings.length > 0, !isOwn));
    } else if (mayBe) found.set(plaidId, mayBe);
  }
  return found;
}
