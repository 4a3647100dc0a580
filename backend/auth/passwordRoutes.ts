/*
 * Handles a forgotten password, a reset by link, a change by a signed-in member and the request to
 * create a first password. Hashing and checking a password are slow, so they run between
 * transactions; whatever was read before them is read again or redeemed afterwards, in the
 * transaction that writes. Mailed links of either kind come back to `reset` with a token. Both
 * `reset` and `change` end in `setPassword`, which also ends the access that the old password
 * gave.
 */
import { object, type InferType } from 'yup';
import type { Context, Transact, Visit } from '../frame/context.ts';
import { HOUR_MS } from '../frame/dates.ts';
import { found, Refusal } from '../frame/refusal.ts';
import {
  memberRoute,
  publicRoute,
  readBody,
  refusalResponse,
  slowMemberRoute,
  slowRoute,
  type RestRequest,
} from '../frame/rest.ts';
import { attempts, tooManyTries } from './attempts.ts';
import { emailField, optionalSecretField, secretField } from './fields.ts';
import { logInFailures } from './logIn.ts';
import { createLinkToken, redeemLinkToken } from './oneTimeLinks.ts';
import { checkPasswordRules, hashPassword, verifyPassword } from './passwords.ts';
import { findRepeating, inTurnWith, noteProof } from './repeats.ts';
import { endAllAccess, requireSelf, startSession, trustDevice } from './sessions.ts';
import { findSignIn, listProviders, updateSignIn, type SignIn } from './signIns.ts';

/**
 * Counted per member, with reset and create links together: a count of 5 still mails, 6 doesn't.
 */
const MAX_LINKS_PER_HOUR = 5;
/**
 * A right password takes its try back, so what stays counted is wrong ones and those still being
 * checked.
 */
const MAX_WRONG_PASSWORDS_PER_HOUR = 10;

const NEW_PASSWORD = object({ new_password: secretField(), confirm_password: optionalSecretField() });

const LINK_MAILS = {
  reset: {
    subject: 'Reset your password',
    text: "Open this link within an hour to choose a new password. If you didn't ask for it, nothing has changed.",
  },
  create: { subject: 'Create your password', text: 'Open this link within an hour to create your Quorvan password.' },
};

/**
 * The confirmation may be left out: a missing or null one passes, while an empty string is
 * compared and refused.
 */
function checkNewPassword({ new_password, confirm_password }: InferType<typeof NEW_PASSWORD>) {
  checkPasswordRules(new_password, 'new_password');
  if (typeof confirm_password === 'string' && confirm_password !== new_password) {
    throw new Refusal('Does not match New Password', { field: 'confirm_password' });
  }
}

/**
 * Does what needs the caller's current password, or gives the answer for a wrong one. The tries are limited: a stolen
 * token must not lead to the password.
 */
export async function withCurrentPassword<T>(
  transact: Transact<Context>,
  password: string,
  work: (context: Context, signIn: SignIn) => Promise<T>,
) {
  // Built anew for each transaction, since a counter belongs to the context it was made with; the
  // key stays the same.
  const triesOf = (context: Context) => attempts(context, `wrong current passwords ${context.userId}`, HOUR_MS);
  const { userId, passwordHash } = await transact(async (context) => {
    const signIn = await requireSelf(context);
    // Counted before the slow check, or any number could be under way at once.
    if ((await triesOf(context).add()) > MAX_WRONG_PASSWORDS_PER_HOUR) throw tooManyTries();
    return signIn;
  });
  // Outside a transaction, and in turn under the member's id. For a member without a password the
  // hash is null, which gives false after the same work.
  const isRight = await verifyPassword(password, passwordHash, userId);
  // By itself, because a refusal undoes all that the work has written.
  if (isRight) await transact((context) => triesOf(context).takeBack());
  return transact(async (context) => {
    // The password may have been changed during the check. One that was right for the old hash
    // must not count for the new one, so the hashes are compared before the work runs.
    const signIn = await requireSelf(context);
    if (isRight && signIn.passwordHash === passwordHash) return work(context, signIn);
    return refusalResponse(new Refusal('This password is incorrect.', { field: 'current_password' }));
  });
}

/**
 * `signIn` must be as it was read before the update: its old hash decides whether this is a change
 * or a first password.
 */
async function setPassword(visit: Visit, signIn: SignIn, passwordHash: string) {
  await updateSignIn(visit.unscopedDb, signIn.userId, { passwordHash, passwordNeedsReset: false });
  await logInFailures(visit, signIn.email).clear();
  // A first password replaces nothing, so the member's devices stay signed in and no warning is
  // mailed.
  if (!signIn.passwordHash) return;
  await endAllAccess(visit, signIn.userId);
  visit.sendMail({
    to: signIn.email,
    subject: 'Your password was changed',
    text:
      "Other devices were signed out, and any access that you gave to an advisor or to support has ended. If it wasn't " +
      'you, choose "Forgot password?" where you sign in, and set a new one.',
  });
}

/** False when the member has had too many of them. */
async function mailLink(visit: Visit, signIn: SignIn, kind: keyof typeof LINK_MAILS) {
  // Counted before a token is made. Over the limit, `createLinkToken` isn't reached, so the link
  // mailed last keeps working.
  if ((await attempts(visit, `password links ${signIn.userId}`, HOUR_MS).add()) > MAX_LINKS_PER_HOUR) return false;
  // Both kinds store the purpose "password", so `reset` redeems either, and a new link of one kind
  // ends an earlier one of the other.
  const link = `${visit.services.publicUrl()}/password/${kind}/${await createLinkToken(visit, signIn, 'password')}`;
  visit.sendMail({ to: signIn.email, ...LINK_MAILS[kind], link });
  return true;
}

/**
 * An account without a password gets no link; the answer names the providers it signs in with
 * instead.
 */
async function forgot(visit: Visit, request: RestRequest) {
  const signIn = await findSignIn(visit.unscopedDb, readBody(request, object({ email: emailField() })));
  if (signIn && !signIn.passwordHash) {
    return { available_external_providers: await listProviders(visit.unscopedDb, signIn.userId) };
  }
  // Over the limit the answer stays the same, or it would tell that the account exists.
  if (signIn && !signIn.isDemo) await mailLink(visit, signIn, 'reset');
  return { available_external_providers: [] };
}

/**
 * The rules are checked before the token is redeemed, so a password that breaks them doesn't cost
 * the member their link.
 */
async function reset(transact: Transact<Visit>, request: RestRequest) {
  const body = readBody(request, NEW_PASSWORD.shape({ token: secretField() }));
  checkNewPassword(body);
  const proof = [body.token, 'password link'];
  return inTurnWith(proof, async () => {
    // The first request has deleted the link, so a repeat of it would be refused below. It ends
    // here like a success instead.
    if (await findRepeating(transact, proof, body.new_password, request.peer)) return undefined;

    const passwordHash = await hashPassword(body.new_password, request.peer);
    return transact(async (visit) => {
      const member = await redeemLinkToken(visit, body.token, 'password');
      if (!member) throw new Refusal('This link has expired or was already used. Please ask for a new one.');
      await setPassword(visit, found(await findSignIn(visit.unscopedDb, member), 'member'), passwordHash);
      // The link has shown that this device reads the member's mail, which is all that a mailed code would show.
      await trustDevice(visit, member);
      await noteProof(visit, member, proof);
    });
  });
}

async function change(transact: Transact<Context>, request: RestRequest) {
  const body = readBody(request, NEW_PASSWORD.shape({ current_password: secretField() }));
  checkNewPassword(body);
  const passwordHash = await hashPassword(body.new_password, request.caller?.userId);
  // The new hash is ready by now, which keeps slow work out of the transaction that
  // `withCurrentPassword` opens for this callback.
  return withCurrentPassword(transact, body.current_password, async (context, signIn) => {
    await setPassword(context, signIn, passwordHash);
    // Must follow `setPassword`, which ends all access of the member; a session started earlier
    // would end with the rest.
    return startSession(context, signIn);
  });
}

/**
 * A session alone doesn't set a password: the link goes to the member's address, and whoever opens
 * it chooses one there.
 */
async function askToCreate(context: Context) {
  const signIn = await requireSelf(context);
  if (signIn.passwordHash) throw new Refusal('You already have a password.');
  if (!(await mailLink(context, signIn, 'create'))) throw tooManyTries();
}

export const passwordRoutes = [
  publicRoute('POST', '/auth/password/forgot/', forgot),
  slowRoute('POST', '/auth/password/reset/', reset),
  slowMemberRoute('POST', '/auth/password/change/', change),
  memberRoute('POST', '/auth/password/create/', askToCreate),
];
