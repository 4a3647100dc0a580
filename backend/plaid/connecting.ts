import type { Scope, Services, Transact } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import type { JobScope } from '../frame/jobs.ts';
import { found, Refusal } from '../frame/refusal.ts';
import { hashToken } from '../frame/secrets.ts';
import { readInstitution } from '../institutions/institutions.ts';
import { schedule } from '../refresh/refreshes.ts';
import { isInDollars } from './accountTypes.ts';
import type { Ask } from './client.ts';
import { meetInstitution } from './institutions.ts';
import { listOwn } from './linkedAccounts.ts';
import { settleAccounts } from './settling.ts';

/** An institution that a person has connected on Plaid's page. */
export interface Connected {
  publicToken: string;
  institutionId: string;
  institutionName: string;
}

/** Exchanges a public token for access. That can't be asked for again, so it is saved before anything else can fail. */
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

/** Takes access once, also if it is asked for again meanwhile, as after a lost connection. */
function keepAccess(...args: Parameters<typeof takeAccess>) {
  const publicToken = args[3];
  const item = taking.get(publicToken) ?? takeAccess(...args).finally(() => taking.delete(publicToken));
  taking.set(publicToken, item);
  return item;
}

export async function wantNewsOf(scope: Scope, credentialId: string) {
  for (const feature of scope.features) await feature.onNewsWanted?.(scope, [credentialId]);
}

export const openAccess = ({ secretBox }: Services, { id, sealedToken }: { id: string; sealedToken: string }) =>
  found(secretBox.open(sealedToken, id), 'access');

/**
 * Fetches the accounts that a person has connected, and gives the function that adds them. Done twice, it gives the
 * same connection.
 */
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
    const id = newId();
    const createdAt = scope.now().toISOString();
    await db.insertInto('credential').values({ id, institutionId, dataProvider: 'PLAID', userId, createdAt }).execute();
    await db.updateTable('plaidItem').set({ credentialId: id }).where('id', '=', item.id).execute();
    await settleAccounts(scope, id, institutionId, accounts);
    await schedule(scope, await listOwn(scope, [id]), false);
    await wantNewsOf(scope, id);
    return id;
  };
}
