/*
 * Signs a person in with an Apple or Google identity token, and signs them up if nobody matches.
 * The token is verified between two transactions; the second finds the member or creates one. A
 * newcomer usually calls twice: the first answer says that no account exists, and the second call,
 * with `skipConfirmation`, creates the household. A name given at the first call is kept for the
 * second.
 */
import { boolean, object, type InferType } from 'yup';
import type { Transact, Visit } from '../frame/context.ts';
import { DAY_MS, stampAfter } from '../frame/dates.ts';
import { Refusal } from '../frame/refusal.ts';
import { readBody, slowRoute, type RestRequest } from '../frame/rest.ts';
import { createHousehold } from '../household/createHousehold.ts';
import type { ProviderName } from '../settings.ts';
import { nameField, secretField } from './fields.ts';
import { verifyIdentityToken, type ProviderIdentity } from './identityTokens.ts';
import { logInResult } from './logIn.ts';
import { startSession } from './sessions.ts';
import { addSignIn, findSignIn } from './signIns.ts';
import { requireSignUp } from './signUp.ts';

const PROVIDERS: ProviderName[] = ['apple', 'google'];

const PAYLOAD = object({
  idToken: secretField(),
  skipConfirmation: boolean().default(false),
  user: object({ name: nameField().nullable() }).nullable(),
});

/**
 * The provider's own id for a person. Links are looked up by it and not by address, so they
 * survive a change of email on either side.
 */
interface Account {
  provider: ProviderName;
  subject: string;
}

async function link({ unscopedDb }: Visit, account: Account, member: { userId: string; householdId: string }) {
  await unscopedDb
    .insertInto('providerIdentity')
    .values({ ...account, userId: member.userId, householdId: member.householdId })
    .execute();
}

/** The member whom the provider's account is linked to; failing that, the one with its address, who is linked now. */
async function findMember(visit: Visit, account: Account, email: string) {
  const db = visit.unscopedDb;
  const linked = await db
    .selectFrom('providerIdentity')
    .select('userId')
    .where((where) => where.and(account))
    .executeTakeFirst();
  // A link wins over the address: if the account is linked to one member and its email now belongs
  // to another, the linked member is signed in.
  const signIn = await findSignIn(db, linked ?? { email });
  if (signIn && !linked) {
    // Linking by address alone would open a way in that doesn't ask for the authenticator.
    if (signIn.totpSecret) throw new Refusal('This account uses an authenticator. Please sign in with your password.');
    await link(visit, account, signIn);
  }
  return signIn;
}

/** Apple tells a person's name at the first call only, which may be the one that ends in "Would you like to sign up?". */
async function keepName({ unscopedDb, now }: Visit, account: Account, name: string) {
  // A repeated call replaces the name and starts the day anew.
  const values = { name, expiresAt: stampAfter(now(), DAY_MS) };
  await unscopedDb
    .insertInto('pendingProviderName')
    .values({ ...account, ...values })
    .onConflict((conflict) => conflict.doUpdateSet(values))
    .execute();
}

/**
 * Reads and deletes in one statement. If the person still hasn't confirmed, `signInAs` stores the
 * name again.
 */
async function takeKeptName({ unscopedDb }: Visit, account: Account) {
  const kept = await unscopedDb
    .deleteFrom('pendingProviderName')
    .where((where) => where.and(account))
    .returning('name')
    .executeTakeFirst();
  return kept?.name;
}

async function signInWith(provider: ProviderName, transact: Transact<Visit>, request: RestRequest) {
  const payload = readBody(request, PAYLOAD);
  // This transaction just hands out `services` and `now`, so none stays open while keys are
  // fetched.
  const { services, now } = await transact((visit) => visit);
  // The provider's keys may have to be fetched.
  const identity = await verifyIdentityToken(services.settings, provider, payload.idToken, now());
  return transact((visit) => signInAs(visit, provider, identity, payload));
}

async function signInAs(
  visit: Visit,
  provider: ProviderName,
  { subject, email, ...identity }: ProviderIdentity,
  { skipConfirmation, user }: InferType<typeof PAYLOAD>,
) {
  const account = { provider, subject };

  const member = await findMember(visit, account, email);
  // Comes before `startSession`, so a blocked member gets an answer but no session.
  if (member?.isBlocked) return logInResult('SUSPICIOUS_HOUSEHOLD_BLOCKED');
  if (member) return { ...(await startSession(visit, member)), exists: true, is_new: false };

  // Its result isn't used, so it can stop a sign-up only by throwing, and then no name is kept and
  // no household made.
  await requireSignUp(visit, email);
  const keptName = await takeKeptName(visit, account);
  // `||` rather than `??`, so that an empty name falls through to the next source. A name sent now
  // beats the token's, and that beats the kept one.
  const name = user?.name || identity.name || keptName || '';
  if (!skipConfirmation) {
    if (name) await keepName(visit, account, name);
    // Nothing is created yet. Both flags are false here; a finished sign-up answers with `is_new`
    // true, and a known member with `exists` true.
    return { email, exists: false, is_new: false };
  }

  const scope = await createHousehold(visit, { email, name, hasSignedUpOnMobileApp: true });
  // The household comes first, as its scope supplies the user id for the sign-in and the link. The
  // null hash marks an account without a password, for which `forgot` names the providers instead
  // of mailing a link.
  await addSignIn(scope, scope.userId, { passwordHash: null });
  await link(visit, account, scope);
  return { ...(await startSession(visit, scope)), exists: false, is_new: true };
}

/**
 * One route for each provider, such as `/auth/providers/apple/`. The provider comes from the path,
 * never from the body.
 */
export const providerRoutes = PROVIDERS.map((provider) =>
  slowRoute('POST', `/auth/providers/${provider}/`, (transact, request) => signInWith(provider, transact, request)),
);
