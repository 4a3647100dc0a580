import { object, string, type InferType } from 'yup';
import { DEFAULT_REQUIRED_MESSAGE } from '../../common/rules/texts.ts';
import type { Transact, Visit } from '../frame/context.ts';
import { HOUR_MS, MINUTE_MS } from '../frame/dates.ts';
import { blockedHouseholdRefusal, Refusal } from '../frame/refusal.ts';
import { json, readBody, refusalResponse, type RestRequest } from '../frame/rest.ts';
import { isExposed, isPublished } from '../settings.ts';
import { attempts, tooManyTries } from './attempts.ts';
import { redeemAuthenticatorCode, redeemRecoveryCode } from './authenticator.ts';
import { redeemBotCheck } from './botCheck.ts';
import { optionalSecretField, secretField } from './fields.ts';
import { checkCode, discardCode, openedMailedLinks, sendCode, wrongCode } from './mailedCodes.ts';
import { verifyPassword } from './passwords.ts';
import { findProven, noteProof, onDevice } from './repeats.ts';
import { isKnownDevice, startSession } from './sessions.ts';
import { findSignIn, type SignIn } from './signIns.ts';

const FAILURES_BEFORE_BOT_CHECK = 5;
/** The attempt that brings a code can't carry the check's token too, so a passed check holds for a few. */
const TRIES_PER_BOT_CHECK = 4;
/** From here on only the member's known devices may try, so a stranger can neither guess on nor shut them out. */
const MAX_FAILURES_PER_HOUR = 30;
const MAX_WRONG_AUTHENTICATOR_CODES_PER_HOUR = 10;

const PUBLISHED_TEXT =
  'Anybody can read this password in what comes with Quorvan, so it opens nothing here. Please reset it, or ask whoever runs ' +
  'the server.';

const CREDENTIALS = object({
  username: string().trim().lowercase().required(DEFAULT_REQUIRED_MESSAGE),
  password: secretField(),
  totp: optionalSecretField(),
  recovery_code: optionalSecretField(),
  email_otp: optionalSecretField(),
  captcha_token: optionalSecretField(),
});

type Credentials = Pick<InferType<typeof CREDENTIALS>, 'username' | 'password'> &
  Partial<InferType<typeof CREDENTIALS>>;

const RESULTS = {
  CAPTCHA_REQUIRED: 'Please confirm that you are a person.',
  SUSPICIOUS_HOUSEHOLD_BLOCKED: blockedHouseholdRefusal().message,
  PASSWORD_NEEDS_RESET: 'Please reset your password.',
  MFA_REQUIRED: 'Please enter the code from your authenticator app.',
  EMAIL_OTP_REQUIRED: 'Please enter the code that we emailed you.',
};

export const logInResult = (code: keyof typeof RESULTS) => json({ error_code: code, detail: RESULTS[code] }, 403);

/** Counted for any address, with an account or without, so that the answers don't tell which it is. */
export const logInFailures = (visit: Visit, email: string) => attempts(visit, `log-in failures ${email}`, HOUR_MS);

async function hasPassedBotCheck(visit: Visit, { username, captcha_token }: Credentials) {
  const tries = attempts(visit, `tries since bot check ${username} ${visit.deviceId}`, 15 * MINUTE_MS);
  if (captcha_token && (await redeemBotCheck(visit, captcha_token))) await tries.clear();
  else if ((await tries.count()) === 0) return false;
  return (await tries.add()) <= TRIES_PER_BOT_CHECK;
}

/** The checks below give the answer that stops the log-in, or nothing when it may go on. */
export async function checkAuthenticator(
  visit: Visit,
  signIn: SignIn,
  { totp, recovery_code }: Pick<Credentials, 'totp' | 'recovery_code'>,
) {
  if (!totp && !recovery_code) return logInResult('MFA_REQUIRED');
  const wrongCodes = attempts(visit, `wrong authenticator codes ${signIn.userId}`, HOUR_MS);
  if ((await wrongCodes.count()) >= MAX_WRONG_AUTHENTICATOR_CODES_PER_HOUR) throw tooManyTries();

  const isRight = totp
    ? await redeemAuthenticatorCode(visit, signIn, totp.replace(/\s/g, ''))
    : await redeemRecoveryCode(visit, signIn, recovery_code ?? '');
  if (isRight) return undefined;
  await wrongCodes.add();
  await logInFailures(visit, signIn.email).add();
  return wrongCode();
}

export async function checkMailedCode(visit: Visit, signIn: SignIn, { email_otp }: Pick<Credentials, 'email_otp'>) {
  const key = { purpose: 'logIn', owner: signIn.userId } as const;
  const verdict = email_otp ? await checkCode(visit, key, email_otp) : 'gone';
  if (verdict === 'gone') {
    await sendCode(visit, key, signIn.email);
    return logInResult('EMAIL_OTP_REQUIRED');
  }
  if (verdict === 'wrong') {
    await logInFailures(visit, signIn.email).add();
    return wrongCode();
  }
  await discardCode(visit, key);
  return undefined;
}

/** Gives the answer of an attempt that isn't let through to the password's check, or what that check needs. */
async function admit(visit: Visit, credentials: Credentials) {
  if (isExposed(visit.services.settings) && isPublished(credentials.password)) throw new Refusal(PUBLISHED_TEXT);
  const signIn = await findSignIn(visit.unscopedDb, { email: credentials.username });
  const isKnown = signIn !== undefined && (await isKnownDevice(visit, signIn.userId));

  const failures = logInFailures(visit, credentials.username);
  const failureCount = await failures.count();
  if (failureCount >= MAX_FAILURES_PER_HOUR && !isKnown) throw tooManyTries();
  if (failureCount >= FAILURES_BEFORE_BOT_CHECK && !(await hasPassedBotCheck(visit, credentials))) {
    return logInResult('CAPTCHA_REQUIRED');
  }
  // Counted before the slow check, or any number could be under way at once.
  await failures.add();
  return { passwordHash: signIn?.passwordHash, knownUserId: isKnown ? signIn.userId : undefined };
}

/** Does what needs a member's address and password, or gives the answer that stops the attempt. The tries are limited. */
export async function withCredentials<T>(
  transact: Transact<Visit>,
  credentials: Credentials,
  peer: string,
  work: (visit: Visit, signIn: SignIn) => Promise<T>,
) {
  const admission = await transact((visit) => admit(visit, credentials));
  if (admission instanceof Response) return admission;

  const { passwordHash, knownUserId } = admission;
  const isRight = await verifyPassword(credentials.password, passwordHash, knownUserId ?? peer);
  // By itself, because a refusal undoes all that the next transaction has written.
  if (isRight) await transact((visit) => logInFailures(visit, credentials.username).takeBack());
  return transact(async (visit) => {
    const signIn = await findSignIn(visit.unscopedDb, { email: credentials.username });
    // The password may have been changed meanwhile.
    if (isRight && signIn && signIn.passwordHash === passwordHash) return work(visit, signIn);
    return refusalResponse(new Refusal('The email or password is incorrect.'));
  });
}

export function logIn(transact: Transact<Visit>, request: RestRequest) {
  const credentials = readBody(request, CREDENTIALS);
  return withCredentials(transact, credentials, request.peer, (visit, signIn) => enter(visit, signIn, credentials));
}

/** An authenticator's code works once, and again for a device that has just signed in with it: its answer may be lost. */
async function checkAuthenticatorOrRepeat(visit: Visit, signIn: SignIn, credentials: Credentials) {
  const code = credentials.totp || credentials.recovery_code;
  const proof = onDevice(visit, 'log-in', signIn.userId, code ?? '');
  if (await findProven(visit, proof)) return undefined;
  const obstacle = await checkAuthenticator(visit, signIn, credentials);
  if (!obstacle) await noteProof(visit, signIn, proof);
  return obstacle;
}

/** Signs the member in, once the password has been found right, unless something else stands in the way. */
async function enter(visit: Visit, signIn: SignIn, credentials: Credentials) {
  if (signIn.isBlocked) return logInResult('SUSPICIOUS_HOUSEHOLD_BLOCKED');
  if (signIn.passwordNeedsReset) return logInResult('PASSWORD_NEEDS_RESET');

  const openedLinks = openedMailedLinks(visit, signIn.userId);
  let obstacle: Response | undefined;
  if (signIn.totpSecret) obstacle = await checkAuthenticatorOrRepeat(visit, signIn, credentials);
  else if (
    signIn.asksForMailedCode &&
    !(await isKnownDevice(visit, signIn.userId)) &&
    (await openedLinks.count()) === 0
  ) {
    obstacle = await checkMailedCode(visit, signIn, credentials);
  }
  if (obstacle) return obstacle;

  await logInFailures(visit, signIn.email).clear();
  await openedLinks.clear();
  return startSession(visit, signIn);
}
