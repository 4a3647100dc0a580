/*
 * Issues and redeems the one-time codes with which a member connects Coinbase or signs in to it
 * again. grantCode stores a grant and returns its code, and both linkCoinbase and repairCoinbase
 * must redeem such a code before they write anything else. Linking then adds the accounts at once.
 * A repair merely leaves a finished session behind, which resumeAfterRepair looks for before it
 * takes the connection up again.
 */
import { createHash } from 'node:crypto';
import type { Context, Visit } from '../frame/context.ts';
import { MINUTE_MS, stampAfter } from '../frame/dates.ts';
import { newId } from '../frame/ids.ts';
import { found, Refusal } from '../frame/refusal.ts';
import { hashToken, newToken } from '../frame/secrets.ts';
import type { Row } from '../frame/tables.ts';
import type { CreateCoinbaseAccountInput, FixCoinbaseCredentialInput } from '../generated/resolvers.ts';
import { findInstitution } from '../institutions/institutions.ts';
import { linkAccounts } from './linkAccounts.ts';
import { requireRepairable } from './sessions.ts';

/**
 * Also how long the session from a repair can be used to resume the connection.
 */
const CODE_LASTS_MS = 10 * MINUTE_MS;

export const readCoinbase = () => found(findInstitution('coinbase'), 'institution');

type Grant = Omit<Row<'coinbaseGrant'>, 'codeHash' | 'expiresAt'>;

/** Gives the one-time code of an authorisation. Only who made its challenge can use it. */
export async function grantCode({ unscopedDb, now }: Visit, grant: Grant) {
  // The table keeps a hash alone, so the code can't be read back from it later.
  const code = newToken();
  await unscopedDb.deleteFrom('coinbaseGrant').where('expiresAt', '<=', now().toISOString()).execute();
  await unscopedDb
    .insertInto('coinbaseGrant')
    .values({ ...grant, codeHash: hashToken(code), expiresAt: stampAfter(now(), CODE_LASTS_MS) })
    .execute();
  return code;
}

/**
 * The S256 method of PKCE: the hash of the verifier, in unpadded base64url, must equal the
 * challenge stored with the grant.
 */
const toChallenge = (verifier: string) => createHash('sha256').update(verifier).digest('base64url');

/** Uses a code up, which must come with all that its authorisation was made with. */
async function redeemCode({ unscopedDb }: Context, input: CreateCoinbaseAccountInput) {
  const { code, codeVerifier, clientId, redirectUri } = input;
  // One delete both checks the grant and uses it up, so two calls with the same code can't both
  // succeed. If a field doesn't match, no row is deleted and the grant remains.
  const grant = await unscopedDb
    .deleteFrom('coinbaseGrant')
    .where('codeHash', '=', hashToken(code ?? ''))
    .where('codeChallenge', '=', toChallenge(codeVerifier ?? ''))
    .where('clientId', '=', clientId ?? '')
    .where('redirectUri', '=', redirectUri ?? '')
    .where('expiresAt', '>', new Date().toISOString())
    .returning('codeHash')
    .executeTakeFirst();
  if (!grant) throw new Refusal('Coinbase could not confirm this. Please try again.');
}

export async function linkCoinbase(context: Context, input: CreateCoinbaseAccountInput) {
  await redeemCode(context, input);
  const coinbase = readCoinbase();
  return linkAccounts(context, coinbase, 'COINBASE', coinbase.products);
}

/** Notes that a connection's member has authorised it anew. */
export async function repairCoinbase(context: Context, { credentialId, ...input }: FixCoinbaseCredentialInput) {
  // Checked before the code is redeemed, so that a credential that can't be repaired doesn't cost
  // the member the code.
  const credential = await requireRepairable(context, credentialId ?? '', 'COINBASE');
  await redeemCode(context, input);
  const { db, now, userId } = context;
  // The session is finished from the start, as there is no visit to go through, and its token is
  // thrown away after hashing. exchangedAt stays unset, which marks the repair as not yet taken
  // up.
  await db
    .insertInto('connectSession')
    .values({
      id: newId(),
      userId,
      dataProvider: 'COINBASE',
      tokenHash: hashToken(newToken()),
      credentialId: credential.id,
      institutionId: credential.institutionId,
      createdAt: now().toISOString(),
      finishedAt: now().toISOString(),
      expiresAt: stampAfter(now(), CODE_LASTS_MS),
    })
    .execute();
  return credential;
}
