import { randomBytes } from 'node:crypto';
import { Secret, TOTP } from 'otpauth';
import type { Visit } from '../frame/context.ts';
import { hashToken } from '../frame/secrets.ts';
import type { Db } from '../frame/tables.ts';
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
export async function setUpAuthenticator(db: Db, { userId, householdId }: Pick<SignIn, 'userId' | 'householdId'>) {
  const secret = new Secret().base32;
  const recoveryCodes = Array.from({ length: RECOVERY_CODE_COUNT }, newRecoveryCode);
  await updateSignIn(db, userId, { totpSecret: secret, totpLastStep: 0 });
  await db.deleteFrom('recoveryCode').where('userId', '=', userId).execute();
  await db
    .insertInto('recoveryCode')
    .values(recoveryCodes.map((code) => ({ userId, householdId, codeHash: hashRecoveryCode(code) })))
    .execute();
  return { secret, recoveryCodes };
}

/** Takes a code of this time step or one next to it, once. */
export async function redeemAuthenticatorCode(visit: Visit, signIn: SignIn, code: string) {
  if (!signIn.totpSecret || !/^\d{6}$/.test(code)) return false;
  const timestamp = visit.now().getTime();
  const drift = new TOTP({ secret: signIn.totpSecret }).validate({ token: code, timestamp, window: 1 });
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
