/*
 * Connects an institution's accounts to a household, and guards the restoring of deleted ones. The
 * credential is written first, because the loop hands its id to every ticked account: one the
 * household knows gets a further login, another is inserted with its holdings and balances.
 * Transactions wait until the logins are settled, and the balances of new accounts are worked out
 * again after that. Restoring takes the opposite view: it looks for a newer account that has taken
 * the deleted one's place.
 */
import { SINCE_EVER } from '../../common/rules/accountTypes.ts';
import { INVESTMENT_TYPE, typeColumns } from '../accounts/accountTypes.ts';
import { listAccounts, loadAccount, lookAlike, requireRoomForAccount, type Account } from '../accounts/accounts.ts';
import { saveBalances, tellOfComingOrGoing, updateBalances } from '../accounts/balances.ts';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { insertMany } from '../frame/insertMany.ts';
import { found, Refusal } from '../frame/refusal.ts';
import type { DataProviderLegacy } from '../generated/resolvers.ts';
import {
  isLeft,
  listConnections,
  loadCredential,
  type Institution,
  type Product,
} from '../institutions/institutions.ts';
import type { MadeUpAccount } from '../refresh/standIn/madeUpAccounts.ts';
import { listOfferedAccounts } from '../refresh/standIn/offeredAccounts.ts';
import { updateConnection } from '../refresh/updates.ts';
import { takeInEntries } from '../transactions/sync.ts';
import { noteFurtherLogin, reopen, settleLogins, settleReplaced } from './logins.ts';

/**
 * Writes the account, its holdings and its daily balances, but no transactions: the caller gathers
 * the entries of all new accounts and takes them in together.
 */
async function addAccount(scope: Scope, credentialId: string, order: number, offered: MadeUpAccount) {
  const { name, mask, traits, firstDay, dailyCents, holdings } = offered;
  const createdAt = scope.now().toISOString();
  const account = await scope.db
    .insertInto('account')
    .values({
      ...typeColumns(traits.type, traits.subtype),
      id: newId(),
      credentialId,
      name,
      mask,
      order,
      isManual: false,
      trackingMethod: traits.type === INVESTMENT_TYPE ? 'holdings' : null,
      heldSince: SINCE_EVER,
      providerLimitCents: traits.limitCents,
      apr: traits.apr,
      interestRate: traits.interestRate,
      balanceUpdatedAt: createdAt,
      createdAt,
    })
    .returningAll()
    .executeTakeFirstOrThrow();
  await insertMany(
    scope.db,
    'holding',
    holdings.map((holding) => ({ ...holding, id: newId(), accountId: account.id, isManual: false })),
  );
  await saveBalances(scope, account.id, 'connection', { firstDay, dailyCents });
  return account;
}

/**
 * Adds a login to an account that the household has already, which may go on with it. As a second account, its days and its
 * balance would count twice.
 */
async function addLogin(scope: Scope, account: Account, credentialId: string) {
  const earlier = await loadCredential(scope, account.credentialId);
  await noteFurtherLogin(scope, account, credentialId);
  // An account whose own connection was left may have been closed in the meantime, so it is opened
  // again to go on. Where that connection still runs, the further login is only noted.
  if (earlier && isLeft(earlier)) await reopen(scope, account.id);
}

/** Adds a connection with the accounts that a person ticked, and with what has happened on them. */
export async function linkAccounts(
  scope: Scope,
  institution: Institution,
  dataProvider: DataProviderLegacy,
  products: readonly Product[],
) {
  const { db, userId } = scope;
  // Products that the institution does not offer simply drop out here, so a choice made of nothing
  // else counts as empty and is refused before anything is written.
  const chosen = (await listOfferedAccounts(scope, institution)).filter(({ product }) => products.includes(product));
  if (chosen.length === 0) throw new Refusal('Please choose at least one account.');

  const credentialId = newId();
  const createdAt = scope.now().toISOString();
  const credential = { id: credentialId, institutionId: institution.id, dataProvider, userId, createdAt };
  await db.insertInto('credential').values(credential).execute();

  // Deleted accounts count as well, so that new ones do not take the place in the order of one
  // that may be restored.
  const last = (await listAccounts(scope, { includeDeleted: true })).at(-1);
  const added: Parameters<typeof takeInEntries>[1] = [];
  for (const [index, offered] of chosen.entries()) {
    if (offered.known) await addLogin(scope, offered.known, credentialId);
    else {
      // Asked again for each new account, as those inserted earlier in this loop take up room too.
      // A known account needs none.
      await requireRoomForAccount(scope);
      // With 4 as the last order, new accounts at index 0 and 2 get 5 and 7; a known one at index
      // 1 leaves a gap. Without any accounts, the order starts at 0.
      const account = await addAccount(scope, credentialId, (last?.order ?? -1) + 1 + index, offered);
      added.push({ account, entries: offered.entries });
    }
  }
  await settleLogins(
    scope,
    chosen.flatMap(({ known }) => known?.id ?? []),
  );
  await settleReplaced(scope, credentialId);
  await takeInEntries(scope, added, 'firstImport');
  // The transactions of an account's first day show what there was before it.
  for (const { account } of added) await updateBalances(scope, account.id);
  await tellOfComingOrGoing(scope);
  await updateConnection(scope, credentialId);
  return credentialId;
}

/** Refuses to restore an account that was connected anew since its deletion: its days would count twice. */
export async function requireNoSuccessor(scope: Scope, accountId: string) {
  const account = found(await loadAccount(scope, accountId), 'account');
  const credential = await loadCredential(scope, account.credentialId);
  if (!credential) return;
  const connectionIds = (await listConnections(scope, credential.institutionId)).map(({ id }) => id);
  // Only an account created after the deleted one's last update can have followed it. If that
  // update was on 1 May, a lookalike from 2 May blocks the restoring, while one from April existed
  // beside it and does not.
  const successor = (await listAccounts(scope)).find(
    (other) =>
      connectionIds.includes(other.credentialId ?? '') &&
      other.createdAt > account.balanceUpdatedAt &&
      lookAlike(other, account),
  );
  if (!successor) return;
  throw new Refusal(
    `${successor.name} has been connected again. To restore the earlier one, delete the new one first.`,
  );
}
