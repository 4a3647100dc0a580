import { object, type InferType } from 'yup';
import type { Context, Visit } from '../frame/context.ts';
import { HOUR_MS } from '../frame/dates.ts';
import { found, Refusal } from '../frame/refusal.ts';
import { memberRoute, publicRoute, readBody, refusalResponse, type RestRequest } from '../frame/rest.ts';
import { attempts, tooManyTries } from './attempts.ts';
import { emailField, optionalSecretField, secretField } from './fields.ts';
import { logInFailures } from './logIn.ts';
import { createLinkToken, redeemLinkToken } from './oneTimeLinks.ts';
import { checkPasswordRules, hashPassword, verifyPassword } from './passwords.ts';
import { endAllAccess, requireSelf, startSession, trustDevice } from './sessions.ts';
import { findSignIn, listProviders, updateSignIn, type SignIn } from './signIns.ts';

const MAX_LINKS_PER_HOUR = 5;
const MAX_WRONG_PASSWORDS_PER_HOUR = 10;

const NEW_PASSWORD = object({ new_password: secretField(), confirm_password: optionalSecretField() });

const LINK_MAILS = {
  reset: {
    subject: 'Reset your password',
    text: "Open this link within an hour to choose a new password. If you didn't ask for it, nothing has changed.",
  },
  create: { subject: 'Create your password', text: 'Open this link within an hour to create your Quorvan password.' },
};

function checkNewPassword({ new_password, confirm_password }: InferType<typeof NEW_PASSWORD>) {
  checkPasswordRules(new_password, 'new_password');
  if (typeof confirm_password === 'string' && confirm_password !== new_password) {
    throw new Refusal('Does not match New Password', { field: 'confirm_password' });
  }
}

/** Gives the answer for a wrong password, or nothing. The tries are limited: a stolen token must not lead to it. */
export async function checkCurrentPassword(visit: Visit, signIn: SignIn, password: string) {
  const wrongPasswords = attempts(visit, `wrong current passwords ${signIn.userId}`, HOUR_MS);
  if ((await wrongPasswords.count()) >= MAX_WRONG_PASSWORDS_PER_HOUR) throw tooManyTries();
  if (await verifyPassword(password, signIn.passwordHash)) return undefined;
  await wrongPasswords.add();
  return refusalResponse(new Refusal('This password is incorrect.', { field: 'current_password' }));
}

async function setPassword(visit: Visit, signIn: SignIn, password: string) {
  const { unscopedDb: db } = visit;
  await updateSignIn(db, signIn.userId, { passwordHash: await hashPassword(password), passwordNeedsReset: false });
  await logInFailures(visit, signIn.email).clear();
  if (signIn.passwordHash) await endAllAccess(db, signIn.userId);
}

/** False when the member has had too many of them. */
async function mailLink(visit: Visit, signIn: SignIn, kind: keyof typeof LINK_MAILS) {
  if ((await attempts(visit, `password links ${signIn.userId}`, HOUR_MS).add()) > MAX_LINKS_PER_HOUR) return false;
  const link = `${visit.services.publicUrl()}/password/${kind}/${await createLinkToken(visit, signIn, 'password')}`;
  visit.sendMail({ to: signIn.email, ...LINK_MAILS[kind], link });
  return true;
}

async function forgot(visit: Visit, request: RestRequest) {
  const signIn = await findSignIn(visit.unscopedDb, readBody(request, object({ email: emailField() })));
  if (signIn && !signIn.passwordHash) {
    return { available_external_providers: await listProviders(visit.unscopedDb, signIn.userId) };
  }
  // Over the limit the answer stays the same, or it would tell that the account exists.
  if (signIn && !signIn.isDemo) await mailLink(visit, signIn, 'reset');
  return { available_external_providers: [] };
}

async function reset(visit: Visit, request: RestRequest) {
  const body = readBody(request, NEW_PASSWORD.shape({ token: secretField() }));
  checkNewPassword(body);
  const member = await redeemLinkToken(visit, body.token, 'password');
  if (!member) throw new Refusal('This link has expired or was already used. Please ask for a new one.');
  await setPassword(visit, found(await findSignIn(visit.unscopedDb, member), 'member'), body.new_password);
  // The link has shown that this device reads the member's mail, which is all that a mailed code would show.
  await trustDevice(visit, member);
}

async function change(context: Context, request: RestRequest) {
  const body = readBody(request, NEW_PASSWORD.shape({ current_password: secretField() }));
  checkNewPassword(body);
  const signIn = await requireSelf(context);
  const refusal = await checkCurrentPassword(context, signIn, body.current_password);
  if (refusal) return refusal;
  await setPassword(context, signIn, body.new_password);
  return startSession(context, signIn);
}

async function askToCreate(context: Context) {
  const signIn = await requireSelf(context);
  if (signIn.passwordHash) throw new Refusal('You already have a password.');
  if (!(await mailLink(context, signIn, 'create'))) throw tooManyTries();
}

export const passwordRoutes = [
  publicRoute('POST', '/auth/password/forgot/', forgot),
  publicRoute('POST', '/auth/password/reset/', reset),
  memberRoute('POST', '/auth/password/change/', change),
  memberRoute('POST', '/auth/password/create/', askToCreate),
];
