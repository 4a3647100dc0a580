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

/** Gives a member a new authenticator. Its recovery codes can be read this once. */
export async function setUpAuthenticator({ unscopedDb: db, services }: Visit, { userId, householdId }: SignIn) {
  const secret = new Secret().base32;
  const recoveryCodes = Array.from({ length: RECOVERY_CODE_COUNT }, newRecoveryCode);
  await updateSignIn(db, userId, { totpSecret: services.secretBox.seal(secret, userId), totpLastStep: 0 });
  await db.deleteFrom('recoveryCode').where('userId', '=', userId).execute();
  await db
    .insertInto('recoveryCode')
    .values(recoveryCodes.map((code) => ({ userId, householdId, codeHash: hashRecoveryCode(code) })))
    .execute();
  return { secret, recoveryCodes };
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

/** Takes a code of this time step or one next to it, once. */
export async function redeemAuthenticatorCode(visit: Visit, signIn: SignIn, code: string) {
  if (!signIn.totpSecret || !/^\d{6}$/.test(code)) return false;
  const secret = visit.services.secretBox.open(signIn.totpSecret, signIn.userId);
  if (!secret) throw new Refusal("This server can't check your authenticator's codes. Please use a recovery code.");
  const timestamp = visit.now().getTime();
  const drift = new TOTP({ secret }).validate({ token: code, timestamp, window: 1 });
  if (drift === null) return false;
  const step = Math.floor(timestamp / STEP_MS) + drift;
  if (step <= signIn.totpLastStep) return false;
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
