import type { AccountBase } from 'plaid';
import { SINCE_EVER } from '../../common/rules/accountTypes.ts';
import { INVESTMENT_TYPE } from '../accounts/accountTypes.ts';
import { listAccounts, requireRoomForAccount, type Account } from '../accounts/accounts.ts';
import { tellBalances } from '../accounts/balances.ts';
import { toDayNumber } from '../accounts/days.ts';
import type { Scope, Services, Transact } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { cutText } from '../frame/input.ts';
import type { JobScope } from '../frame/jobs.ts';
import { found, Refusal } from '../frame/refusal.ts';
import { hashToken } from '../frame/secrets.ts';
import { readInstitution } from '../institutions/institutions.ts';
import { refuseAddedMeanwhile, takeOver } from '../linking/linkAccounts.ts';
import { schedule } from '../refresh/refreshes.ts';
import { isInDollars, toBalance, toTypeColumns } from './accountTypes.ts';
import type { Ask } from './client.ts';
import { meetInstitution } from './institutions.ts';

/** What a person has gone through with at Plaid. */
export interface Connected {
  publicToken: string;
  institutionId: string;
  institutionName: string;
}

/** The accounts that the household has kept from earlier connections to an institution, which have come to their end. */
const listLeft = ({ db }: Scope, institutionId: string) =>
  db
    .selectFrom('account')
    .innerJoin('credential', 'credential.id', 'credentialId')
    .selectAll('account')
    .where('institutionId', '=', institutionId)
    .where(({ or, eb }) =>
      or([eb('syncDisabledAt', 'is not', null), eb('disconnectedFromDataProviderAt', 'is not', null)]),
    )
    .where('deletedAt', 'is', null)
    .orderBy('closedOn')
    .orderBy('account.id')
    .execute();

const isSame = (account: Account, told: AccountBase) =>
  account.type === toTypeColumns(told).type && (told.mask ? account.mask === told.mask : account.name === told.name);

/**
 * Plaid gives an account a new id where it can't tell that it is the same, as after a new name. As a second account, its
 * balance would count twice. Gives whether there was one.
 */
export async function followAccountIds(
  { db }: Scope,
  own: readonly (Account & { plaidId: string })[],
  told: AccountBase[],
) {
  const toldIds = new Set(told.map(({ account_id }) => account_id));
  const ownIds = new Set(own.map(({ plaidId }) => plaidId));
  const left = own.filter(({ plaidId }) => !toldIds.has(plaidId));
  let isAny = false;
  for (const each of told.filter(({ account_id }) => !ownIds.has(account_id))) {
    const at = left.findIndex((account) => isSame(account, each));
    const [known] = at < 0 ? [] : left.splice(at, 1);
    if (!known) continue;
    await db.updateTable('plaidAccount').set({ plaidId: each.account_id }).where('accountId', '=', known.id).execute();
    isAny = true;
  }
  return isAny;
}

/** Whether somebody has added one of these since this person has opened Plaid's page. Nobody was asked if both are meant. */
async function isAnyAddedSince({ db, userId }: Scope, institutionId: string, told: AccountBase[]) {
  const page = await db
    .selectFrom('plaidLink')
    .select('createdAt')
    .where('userId', '=', userId)
    .where('credentialId', 'is', null)
    .orderBy('createdAt', 'desc')
    .executeTakeFirst();
  if (!page) return false;
  const accounts = await db
    .selectFrom('account')
    .innerJoin('credential', 'credential.id', 'credentialId')
    .selectAll('account')
    .where('institutionId', '=', institutionId)
    .where('credential.createdAt', '>', page.createdAt)
    .where('deletedAt', 'is', null)
    .execute();
  return accounts.some((account) => told.some((each) => isSame(account, each)));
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

/** Adds those accounts of a connection that the household doesn't have yet. One that it has kept goes on. */
export async function addAccounts(scope: Scope, credentialId: string, institutionId: string, told: AccountBase[]) {
  const left = await listLeft(scope, institutionId);
  let order = ((await listAccounts(scope, { includeDeleted: true })).at(-1)?.order ?? -1) + 1;
  const added: Account[] = [];
  for (const each of told.filter(({ balances }) => isInDollars(balances))) {
    const known = left.find((account) => isSame(account, each));
    if (!known) await requireRoomForAccount(scope);
    else {
      left.splice(left.indexOf(known), 1);
      await takeOver(scope, known, credentialId);
      // Plaid has other ids for a new connection.
      await scope.db.deleteFrom('plaidAccount').where('accountId', '=', known.id).execute();
      await scope.db.deleteFrom('plaidTransaction').where('accountId', '=', known.id).execute();
    }
    const account = known ? { ...known, credentialId } : await addAccount(scope, credentialId, order++, each);
    await scope.db
      .insertInto('plaidAccount')
      .values({ accountId: account.id, plaidId: each.account_id, told: '{}' })
      .execute();
    added.push(account);
  }
  return added;
}

/** Access that was given once can't be asked for again, so it is kept before anything else can fail. */
async function takeAccess({ secretBox }: Services, ask: Ask, transact: Transact<JobScope>, publicToken: string) {
  const publicTokenHash = hashToken(publicToken);
  const known = await transact(({ db }) =>
    db.selectFrom('plaidItem').selectAll().where('publicTokenHash', '=', publicTokenHash).executeTakeFirst(),
  );
  if (known) return known;
  const { access_token } = await ask((api, options) =>
    api.itemPublicTokenExchange({ public_token: publicToken }, options),
  );
  const id = newId();
  return transact(({ db, now }) =>
    db
      .insertInto('plaidItem')
      .values({ id, publicTokenHash, sealedToken: secretBox.seal(access_token, id), createdAt: now().toISOString() })
      .returningAll()
      .executeTakeFirstOrThrow(),
  );
}

const taking = new Map<string, ReturnType<typeof takeAccess>>();

/** Who asks for the same a second time meanwhile, as after a lost connection, gets it as well. */
function keepAccess(...args: Parameters<typeof takeAccess>) {
  const publicToken = args[3];
  const item = taking.get(publicToken) ?? takeAccess(...args).finally(() => taking.delete(publicToken));
  taking.set(publicToken, item);
  return item;
}

export const openAccess = ({ secretBox }: Services, { id, sealedToken }: { id: string; sealedToken: string }) =>
  found(secretBox.open(sealedToken, id), 'access');

/** Fetches what a person has connected, and gives what adds it. Done twice, it gives the same connection. */
export async function connect(services: Services, ask: Ask, transact: Transact<JobScope>, connected: Connected) {
  const { publicToken, institutionName } = connected;
  const item = await keepAccess(services, ask, transact, publicToken);
  const findConnection = async ({ db }: Scope) =>
    (await db.selectFrom('plaidItem').select('credentialId').where('id', '=', item.id).executeTakeFirst())
      ?.credentialId;
  if (item.credentialId) return async (scope: Scope) => found(await findConnection(scope), 'connection');
  const access_token = openAccess(services, item);
  const { accounts, item: told } = await ask((api, options) => api.accountsGet({ access_token }, options));
  const institutionId = told.institution_id ?? connected.institutionId;
  await meetInstitution(ask, transact, institutionId, institutionName);

  return async (scope: Scope) => {
    const { db, userId } = scope;
    const known = await findConnection(scope);
    if (known) return known;
    const { name } = found(await readInstitution(scope, institutionId), 'institution');
    if (!accounts.some(({ balances }) => isInDollars(balances))) {
      throw new Refusal(`${name} keeps these accounts in another currency. Quorvan counts in dollars alone.`);
    }
    if (await isAnyAddedSince(scope, institutionId, accounts)) throw refuseAddedMeanwhile(name);
    const id = newId();
    const createdAt = scope.now().toISOString();
    await db.insertInto('credential').values({ id, institutionId, dataProvider: 'PLAID', userId, createdAt }).execute();
    await db.updateTable('plaidItem').set({ credentialId: id }).where('id', '=', item.id).execute();
    await schedule(scope, await addAccounts(scope, id, institutionId, accounts), false);
    return id;
  };
}
