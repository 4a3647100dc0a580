import { randomBytes } from 'node:crypto';
import { sql } from 'kysely';
import { Secret, TOTP } from 'otpauth';
import type { Services, Visit } from '../frame/context.ts';
import { Refusal } from '../frame/refusal.ts';
import { SEALED_PREFIX } from '../frame/secretBox.ts';
import { hashToken } from '../frame/secrets.ts';
import { updateSignIn, type SignIn } from './signIns.ts';

const STEP_MS = 30_000;
const RECOVERY_CODE_COUNT = 8;

/** Recovery codes are typed from paper, so case, blanks and hyphens don't count. */
const hashRecoveryCode = (code: string) => hashToken(code.toLowerCase().replace(/[\s-]/g, ''));

const newRecoveryCode = () =>
  randomBytes(10)
    .toString('hex')
    .replace(/.{5}(?!$)/g, '$&-');

async function turnOn(
  { unscopedDb: db }: Visit,
  { userId, householdId }: SignIn,
  totpSecret: string,
  totpLastStep: number,
) {
  const recoveryCodes = Array.from({ length: RECOVERY_CODE_COUNT }, newRecoveryCode);
  await updateSignIn(db, userId, { totpSecret, totpLastStep, newTotpSecret: null });
  await db.deleteFrom('recoveryCode').where('userId', '=', userId).execute();
  await db
    .insertInto('recoveryCode')
    .values(recoveryCodes.map((code) => ({ userId, householdId, codeHash: hashRecoveryCode(code) })))
    .execute();
  return recoveryCodes;
}

/** Gives a member a new authenticator. Its recovery codes can be read this once. */
export async function setUpAuthenticator(visit: Visit, signIn: SignIn) {
  const secret = new Secret().base32;
  const recoveryCodes = await turnOn(visit, signIn, visit.services.secretBox.seal(secret, signIn.userId), 0);
  return { secret, recoveryCodes };
}

/** Makes the secret of an authenticator that counts for nothing until its first code has arrived. */
export async function prepareAuthenticator({ unscopedDb, services }: Visit, signIn: SignIn): Promise<SignIn> {
  const newTotpSecret = services.secretBox.seal(new Secret().base32, signIn.userId);
  await updateSignIn(unscopedDb, signIn.userId, { newTotpSecret });
  return { ...signIn, newTotpSecret };
}

const openNewSecret = ({ services }: Visit, { newTotpSecret, userId }: SignIn) =>
  newTotpSecret ? services.secretBox.open(newTotpSecret, userId) : undefined;

/** What an authenticator app needs of a prepared authenticator: the address for its QR code, and the key to type. */
export function describeNewAuthenticator(visit: Visit, signIn: SignIn) {
  const secret = openNewSecret(visit, signIn);
  return secret && { secret, address: new TOTP({ issuer: 'Quorvan', label: signIn.email, secret }).toString() };
}

/** Turns a prepared authenticator on with its first code, and gives the recovery codes. */
export async function confirmAuthenticator(visit: Visit, signIn: SignIn, code: string) {
  const secret = openNewSecret(visit, signIn);
  const step = secret && findStep(visit, secret, code);
  return signIn.newTotpSecret && step ? turnOn(visit, signIn, signIn.newTotpSecret, step) : undefined;
}

export async function removeAuthenticator({ unscopedDb: db }: Visit, { userId }: SignIn) {
  await updateSignIn(db, userId, { totpSecret: null, totpLastStep: 0, newTotpSecret: null });
  await db.deleteFrom('recoveryCode').where('userId', '=', userId).execute();
}

/** The time step that a code belongs to, if it is this one or one next to it. */
function findStep(visit: Visit, secret: string, code: string) {
  if (!/^\d{6}$/.test(code)) return undefined;
  const timestamp = visit.now().getTime();
  const drift = new TOTP({ secret }).validate({ token: code, timestamp, window: 1 });
  return drift === null ? undefined : Math.floor(timestamp / STEP_MS) + drift;
}

/** Encrypts the secrets of a database that still holds them in the clear. */
export async function sealPlainSecrets({ database, secretBox }: Services) {
  const plain = await database
    .selectFrom('signIn')
    .select(['userId', 'totpSecret'])
    .where('totpSecret', 'not like', `${SEALED_PREFIX}%`)
    .$narrowType<{ totpSecret: string }>()
    .execute();
  if (plain.length === 0) return;
  for (const { userId, totpSecret } of plain) {
    await updateSignIn(database, userId, { totpSecret: secretBox.seal(totpSecret, userId) });
  }
  // The old texts would stay readable in the file's free space and in its log.
  await sql`vacuum`.execute(database);
  await sql`pragma wal_checkpoint(truncate)`.execute(database);
}

/** Tells by its look what was typed into a field that takes both kinds of codes. */
export function toProof(code: string) {
  const digits = code.replace(/\s/g, '');
  return /^\d{6}$/.test(digits) ? { totp: digits } : { recovery_code: code };
}

/** Takes a code of this time step or one next to it, once. */
export async function redeemAuthenticatorCode(visit: Visit, signIn: SignIn, code: string) {
  if (!signIn.totpSecret) return false;
  const secret = visit.services.secretBox.open(signIn.totpSecret, signIn.userId);
  if (!secret) throw new Refusal("This server can't check your authenticator's codes. Please use a recovery code.");
  const step = findStep(visit, secret, code);
  if (!step || step <= signIn.totpLastStep) return false;
  await updateSignIn(visit.unscopedDb, signIn.userId, { totpLastStep: step });
  return true;
}

export async function redeemRecoveryCode({ unscopedDb }: Visit, { userId }: SignIn, code: string) {
  const { numDeletedRows } = await unscopedDb
    .deleteFrom('recoveryCode')
    .where('userId', '=', userId)
    .where('codeHash', '=', hashRecoveryCode(code))
    .executeTakeFirstOrThrow();
  return numDeletedRows > 0;
}
