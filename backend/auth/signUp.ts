import { object } from 'yup';
import { readTreatments } from '../flags/treatments.ts';
import type { Transact, Visit } from '../frame/context.ts';
import { HOUR_MS } from '../frame/dates.ts';
import type { Flag } from '../frame/feature.ts';
import { Refusal } from '../frame/refusal.ts';
import { publicRoute, readBody, slowRoute, type RestRequest } from '../frame/rest.ts';
import { createHousehold } from '../household/createHousehold.ts';
import type { Settings } from '../settings.ts';
import { attempts, tooManyTries } from './attempts.ts';
import { emailField, nameField, secretField, timezoneField } from './fields.ts';
import { checkCode, discardCode, sendCode, wrongCode } from './mailedCodes.ts';
import { checkPasswordRules, hashPassword } from './passwords.ts';
import { findRepeating, inTurnWith, noteProof, onDevice } from './repeats.ts';
import { startSession } from './sessions.ts';
import { addSignIn, findSignIn } from './signIns.ts';

export const BLOCK_SIGN_UPS_FLAG = 'block-signups-with-message';
/** Tells the app that only the addresses in a setting can sign up. */
export const LIMIT_SIGN_UPS_FLAG = 'limit-signups';

const NOT_ADDED_HERE =
  "New households can't be added here. If you were invited, open the link in your invitation. Whoever runs this server " +
  'can let you in with QUORVAN_SIGN_UPS.';

/**
 * Where codes wait in the mailbox, only whoever can read it may begin a household. Others could ask for codes for one made-up
 * address after the other until a guess is right, so guesses are limited for all of them together.
 */
const MAX_WRONG_CODES_PER_HOUR = 100;

const ADDRESS = object({ email: emailField() });
const CODE = ADDRESS.shape({ code: secretField() });
const ACCOUNT = CODE.shape({ password: secretField(), name: nameField().nullable(), timezone: timezoneField() });

/** Until a sign-up is finished, its code is all that exists of it, so an address can always start again. */
const codeOf = (email: string) => ({ purpose: 'signUp', owner: email }) as const;

async function readBlockingFlag({ services, unscopedDb, deviceId }: Visit) {
  const flag = (await readTreatments(services, unscopedDb, { deviceId }))[BLOCK_SIGN_UPS_FLAG];
  return flag?.treatment === 'on' ? flag : undefined;
}

/** Where nobody may sign up, the app says so before it asks for an address. Where some may, it invites nobody else to. */
export function limitSignUps({ signUps }: Settings): Record<string, Flag> {
  if (!signUps) return {};
  if (signUps.length > 0) return { [LIMIT_SIGN_UPS_FLAG]: { treatment: 'on' } };
  const config = { title: 'Sign-ups are closed', message: NOT_ADDED_HERE };
  return { [BLOCK_SIGN_UPS_FLAG]: { treatment: 'on', config } };
}

/** Refuses whoever may not begin a household. The flag can only close sign-ups further. */
export async function requireSignUp(visit: Visit, email: string) {
  const { signUps } = visit.services.settings;
  if (signUps && !signUps.includes(email)) throw new Refusal(NOT_ADDED_HERE);
  if (await readBlockingFlag(visit)) throw new Refusal("We can't take new sign-ups right now. Please check back soon.");
}

export async function requireFreeAddress({ unscopedDb }: Visit, email: string, field?: string) {
  if (await findSignIn(unscopedDb, { email })) {
    throw new Refusal('An account with this email already exists.', { field });
  }
}

async function start(visit: Visit, request: RestRequest) {
  const { email } = readBody(request, ADDRESS);
  await requireSignUp(visit, email);
  await requireFreeAddress(visit, email, 'email');
  await sendCode(visit, codeOf(email), email);
}

async function isRightCode(visit: Visit, email: string, code: string) {
  const wrongCodes = attempts(visit, 'wrong sign-up codes', HOUR_MS);
  const isLimited = !visit.services.settings.mail;
  if (isLimited && (await wrongCodes.count()) >= MAX_WRONG_CODES_PER_HOUR) throw tooManyTries();
  const verdict = await checkCode(visit, codeOf(email), code);
  if (isLimited && verdict === 'wrong') await wrongCodes.add();
  return verdict === 'right';
}

async function verify(visit: Visit, request: RestRequest) {
  const { email, code } = readBody(request, CODE);
  return (await isRightCode(visit, email, code)) ? undefined : wrongCode();
}

async function finish(transact: Transact<Visit>, request: RestRequest) {
  const { email, code, password, name, timezone } = readBody(request, ACCOUNT);
  checkPasswordRules(password, 'password', { needsSymbol: true });
  const proof = await transact((visit) => onDevice(visit, 'sign-up', email, code.trim()));
  return inTurnWith(proof, async () => {
    const member = await findRepeating(transact, proof, password, request.peer);
    if (member && !member.totpSecret) return transact((visit) => startSession(visit, member));

    const passwordHash = await hashPassword(password, request.peer);
    return transact(async (visit) => {
      await requireSignUp(visit, email);
      if (!(await isRightCode(visit, email, code))) return wrongCode();
      await requireFreeAddress(visit, email);

      await discardCode(visit, codeOf(email));
      const scope = await createHousehold(visit, { email, name: name ?? '', timezone, hasSignedUpOnMobileApp: true });
      await addSignIn(scope, scope.userId, { passwordHash });
      await noteProof(visit, scope, proof);
      return startSession(visit, scope);
    });
  });
}

export const signUpRoutes = [
  publicRoute('POST', '/auth/signup/', start),
  publicRoute('POST', '/auth/signup/resend/', start),
  publicRoute('POST', '/auth/signup/verify/', verify),
  slowRoute('POST', '/auth/signup/finish/', finish),
  publicRoute('GET', '/signup-blocking-message/', async (visit): Promise<unknown> =>
    JSON.parse((await readBlockingFlag(visit))?.config ?? 'null'),
  ),
];
