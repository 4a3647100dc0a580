import { toNameKey } from '../../common/rules/names.ts';
import type { Scope } from '../frame/context.ts';
import { defineRowLoader } from '../frame/loaders.ts';
import { found } from '../frame/refusal.ts';
import { requireRoom } from '../frame/room.ts';
import type { Row } from '../frame/tables.ts';
import type { AccountFilters } from '../generated/resolvers.ts';

export type Account = Row<'account'>;

const MAX_ACCOUNTS = 1000;

/** The time of deletion of an account that an import is still filling, so that nobody sees it before. */
const UNTIL_FILLED = '9999-12-31T00:00:00.000Z';

export const isBeingFilled = ({ deletedAt }: Account) => deletedAt === UNTIL_FILLED;

export async function hideUntilFilled({ db }: Scope, ids: string[]) {
  await db.updateTable('account').set({ deletedAt: UNTIL_FILLED }).where('id', 'in', ids).execute();
}

export async function showFilled({ db }: Scope, ids: string[]) {
  await db
    .updateTable('account')
    .set({ deletedAt: null })
    .where('id', 'in', ids)
    .where('deletedAt', '=', UNTIL_FILLED)
    .execute();
}

export const requireRoomForAccount = (scope: Scope) =>
  requireRoom(scope, 'account', MAX_ACCOUNTS, 'accounts, with those that were deleted');

/** An account as the schema's `Account`, deleted or not. */
export const loadAccount = defineRowLoader(({ db }, ids) =>
  db.selectFrom('account').selectAll().where('id', 'in', ids).execute(),
);

/** Refuses an unknown or deleted account. */
export async function requireAccount(scope: Scope, id: string | null | undefined) {
  const account = await loadAccount(scope, id);
  return found(account?.deletedAt ? null : account, 'account');
}

type Looks = Pick<Account, 'type' | 'subtype' | 'mask' | 'name'>;

export const areOfOneKind = (one: Looks, other: Looks) => one.type === other.type && one.subtype === other.subtype;

/** Whether two may be the same account by their kind and their last digits, or their names where one has no digits. */
export const lookAlike = (one: Looks, other: Looks) =>
  areOfOneKind(one, other) &&
  (one.mask && other.mask ? one.mask === other.mask : toNameKey(one.name) === toNameKey(other.name));

export const isHidden = ({ hideFromList, closedOn }: Account) => hideFromList || closedOn !== null;

/** Since when an account may be closed: its institution tells nothing of it any more, and no member has said what became of it. */
export const mayBeClosedSince = ({ dayOf }: Scope, { closedOn, isStillOpen, dataProviderDeactivatedAt }: Account) =>
  closedOn === null && !isStillOpen && dataProviderDeactivatedAt ? dayOf(dataProviderDeactivatedAt) : null;

/** The first day on which an account doesn't count any more: one that may be closed counts as if it were, until somebody says otherwise. */
export const countedUntil = (scope: Scope, account: Account) => account.closedOn ?? mayBeClosedSince(scope, account);

/**
 * The first day on which the net worth counts an account, since another one had its money before. Null where a member chose its
 * first day, or its own history shows it: then its balances begin there.
 */
export const countedSince = ({ heldSince, isHeldSinceChosen }: Account) => (isHeldSinceChosen ? null : heldSince);

/** Accounts that a request names. One alone shows all that is known of it, and several together count no money twice. */
export const toRequested = (accounts: readonly Account[]) =>
  accounts.map((account) => ({ ...account, countedSince: accounts.length > 1 ? countedSince(account) : null }));

/** Accounts with the first and the last day on which the net worth counts them. */
export const withCountedTime = (scope: Scope, accounts: readonly Account[]) =>
  accounts.map((account) => ({
    ...account,
    countedSince: countedSince(account),
    closedOn: countedUntil(scope, account),
  }));

/** Accounts as net worth counts them. */
export const toCounted = (scope: Scope, accounts: readonly Account[]) =>
  withCountedTime(
    scope,
    accounts.filter(({ includeInNetWorth }) => includeInNetWorth),
  );

/** Only what is owned and open can fund savings goals. Whether the household wants it to is kept until it can again. */
export const canFundGoals = ({ isAsset, closedOn, deletedAt }: Account) =>
  isAsset && closedOn === null && deletedAt === null;

export const fundsGoals = (account: Account) => account.includeInGoalContributions && canFundGoals(account);

/** An absent or empty list allows everything. */
const allows = (values: readonly string[] | null | undefined, value: string) =>
  !values?.length || values.includes(value);

/** A set of members or businesses, which may include "nobody". One that names nothing allows everything. */
function isInSet(
  ids: readonly string[] | null | undefined,
  includesNone: boolean | null | undefined,
  id: string | null,
) {
  if (!ids?.length && !includesNone) return true;
  return Boolean(id === null ? includesNone : ids?.includes(id));
}

/** Hidden and manual accounts match unless they are ruled out, deleted ones only when they are asked for. */
function matches(account: Account, filters: AccountFilters) {
  const { type, subtype } = account;
  const { ownershipSet: owners, businessEntitySet: businesses } = filters;
  return (
    allows(filters.ids, account.id) &&
    allows(filters.groups, account.isAsset ? 'asset' : 'liability') &&
    allows(filters.accountTypes, type) &&
    allows(filters.accountSubtypes, subtype) &&
    (!filters.accountType || filters.accountType === type) &&
    (!filters.accountSubtype || filters.accountSubtype === subtype) &&
    !filters.excludeAccountTypes?.includes(type) &&
    !filters.excludeAccountSubtypes?.includes(subtype) &&
    (!filters.ignoreHiddenFromNetWorth || account.includeInNetWorth) &&
    (account.deletedAt === null || (filters.includeDeleted === true && !isBeingFilled(account))) &&
    (filters.includeHidden !== false || !isHidden(account)) &&
    (filters.includeManual !== false || !account.isManual) &&
    (!filters.isIncludedInGoalContributions || fundsGoals(account)) &&
    isInSet(owners?.userIds, owners?.includeJointlyOwned, account.ownerUserId) &&
    isInSet(businesses?.businessEntityIds, businesses?.includeUnassigned, account.businessEntityId)
  );
}

/** In the household's own order. A household has a few dozen accounts, so they are filtered here and not in SQL. */
export async function listAccounts(scope: Scope, filters?: AccountFilters | null) {
  const accounts = await scope.db.selectFrom('account').selectAll().orderBy('order').orderBy('id').execute();
  if (!filters) return accounts.filter((account) => matches(account, {}));
  let matching = accounts.filter((account) => matches(account, filters));
  for (const { filterAccounts } of scope.features) {
    if (filterAccounts) matching = await filterAccounts(scope, matching, filters);
  }
  return matching;
}
