/*
 * Takes an invitation from the owner's request to a new member with a password. The database keeps
 * only a hash of the link's token, and an invitation is open while it is unused, unrevoked and not
 * yet expired. Opening the link shows a form and changes nothing; posting it runs `accept`, which
 * hashes the password first and then calls `join` in one transaction. Both ways go through
 * `findInvitation`, which gives either the invitation or a finished page of refusal, so callers
 * must test for a `Response` before they go on.
 */
import { INVALID_EMAIL_MESSAGE, INVITED_HAS_ACCOUNT_MESSAGE } from '../../common/rules/texts.ts';
import { createScope, type Context, type Scope, type Transact, type Visit } from '../frame/context.ts';
import { DAY_MS, stampAfter } from '../frame/dates.ts';
import type { Sample } from '../frame/feature.ts';
import { tellOfChange } from '../frame/householdChanges.ts';
import { newId } from '../frame/ids.ts';
import { markup, page } from '../frame/page.ts';
import { found, Refusal, tooManyRequests } from '../frame/refusal.ts';
import { publicRoute, slowRoute, type RestRequest } from '../frame/rest.ts';
import { hashToken, newToken } from '../frame/secrets.ts';
import type { InviteUserToHouseholdMutationInput } from '../generated/resolvers.ts';
import { addMember } from '../household/createHousehold.ts';
import { displayNameOf, listMembers, MAX_NAME_LENGTH, readMe, requireOwner } from '../household/members.ts';
import { emailField } from './fields.ts';
import { openedMailedLinks } from './mailedCodes.ts';
import { checkPasswordRules, hashPassword } from './passwords.ts';
import { findRepeating, inTurnWith, noteProof } from './repeats.ts';
import { requireSelf } from './sessions.ts';
import { addSignIn, findSignIn, type SignIn } from './signIns.ts';

/**
 * Sets both the stored expiry and the number of days that the mail promises, so the two change
 * together.
 */
const LIFE_DAYS = 7;
const MAX_INVITATIONS_PER_DAY = 10;

/**
 * Names no household itself, so it must get a scope's `db` and not `unscopedDb`.
 */
export function listInvitations({ db, now }: Scope, includeInactive?: boolean | null) {
  const all = db.selectFrom('householdInvite').selectAll().orderBy('id');
  // The stamps are ISO strings in UTC, which sort as text in the order of time. An invitation is
  // closed from the very instant of `expiresAt`, as in `findInvitation`.
  const open = all
    .where('isRevoked', '=', false)
    .where('usedAt', 'is', null)
    .where('expiresAt', '>', now().toISOString());
  return (includeInactive ? all : open).execute();
}

/** Mails an invitation, which takes the place of an open one to the same address. */
export async function invite(context: Context, input: InviteUserToHouseholdMutationInput) {
  const { db, now } = context;
  // An invitation would outlast the visit of somebody who is acting as this member, so they are
  // turned away before anything else happens.
  await requireSelf(context);
  await requireOwner(context);
  // Whatever the validation throws becomes one refusal that names the field. The steps below use
  // the validated address, not the raw input.
  const invitedEmail = await emailField()
    .validate(input.email)
    .catch(() => Promise.reject(new Refusal(INVALID_EMAIL_MESSAGE, { field: 'email' })));
  // Searches all households, since an account anywhere stands in the way. The answer then depends
  // on whether it belongs to this one.
  const signIn = await findSignIn(context.unscopedDb, { email: invitedEmail });
  if (signIn) {
    const isMember = signIn.householdId === context.householdId;
    const reason = isMember ? 'This is already a member of your household.' : INVITED_HAS_ACCOUNT_MESSAGE;
    throw new Refusal(reason, { field: 'email', code: 'ACCOUNT_ALREADY_EXISTS' });
  }
  // Counts used, revoked and expired invitations too, so revoking or resending doesn't win back a
  // place. With ten created in the last 24 hours the eleventh is refused, until the oldest of them
  // is a day old.
  const recent = (await listInvitations(context, true)).filter(
    ({ createdAt }) => createdAt > stampAfter(now(), -DAY_MS),
  );
  if (recent.length >= MAX_INVITATIONS_PER_DAY) throw tooManyRequests();

  const token = newToken();
  // Has to come before the insert below, or the new row, which has the same address, would be
  // revoked with the old ones. Used rows are left as they are.
  await db
    .updateTable('householdInvite')
    .set({ isRevoked: true })
    .where('invitedEmail', '=', invitedEmail)
    .where('usedAt', 'is', null)
    .execute();
  const inviter = displayNameOf(await readMe(context));
  // The only place where the token itself goes out. The row below gets its hash, so the link can't
  // be rebuilt later, and resending has to make a new one.
  context.sendMail({
    to: invitedEmail,
    subject: `${inviter} invited you to Quorvan`,
    text: `Join ${inviter}'s household to see your finances together. The link works for ${LIFE_DAYS} days.`,
    link: `${context.services.publicUrl()}/invitations/${token}`,
  });
  // An invitation made on 1 March at noon expires on 8 March at noon. The row is returned to the
  // caller, with its new id.
  return db
    .insertInto('householdInvite')
    .values({
      id: newId(),
      invitedEmail,
      invitedBy: context.userId,
      relationshipToOwner: input.relationshipToOwner,
      tokenHash: hashToken(token),
      createdAt: now().toISOString(),
      expiresAt: stampAfter(now(), LIFE_DAYS * DAY_MS),
    })
    .returningAll()
    .executeTakeFirstOrThrow();
}

/** One that is still waiting for its answer. Nobody has its link. */
export async function addSampleInvitation({ db, now }: Scope, { ownerId }: Sample) {
  // Dated two days back with 7 - 2 = 5 days left, so it has the same total life as a real one.
  await db
    .insertInto('householdInvite')
    .values({
      id: newId(),
      invitedEmail: 'jamie@example.com',
      invitedBy: ownerId,
      relationshipToOwner: 'family_member',
      tokenHash: hashToken(newToken()),
      createdAt: stampAfter(now(), -2 * DAY_MS),
      expiresAt: stampAfter(now(), (LIFE_DAYS - 2) * DAY_MS),
    })
    .execute();
}

/**
 * A used, revoked or expired invitation isn't in the default list, so its id is treated just like
 * one that doesn't exist.
 */
async function requireOpenInvitation(context: Context, id: string) {
  await requireOwner(context);
  return found(
    (await listInvitations(context)).find((invitation) => invitation.id === id),
    'invitation',
  );
}

/** Mails a new link, and the old one ends. */
export async function resendInvitation(context: Context, id: string) {
  const { invitedEmail, relationshipToOwner } = await requireOpenInvitation(context, id);
  // Goes through all of `invite` again: it counts towards the day's limit, is refused if the
  // address has an account by now, and gives a row with a new id.
  return invite(context, { email: invitedEmail, relationshipToOwner });
}

export async function revokeInvitation(context: Context, id: string) {
  // Makes sure that there is a row to update, and keeps a used invitation from being marked as
  // revoked.
  await requireOpenInvitation(context, id);
  return context.db
    .updateTable('householdInvite')
    .set({ isRevoked: true })
    .where('id', '=', id)
    .returningAll()
    .executeTakeFirstOrThrow();
}

/**
 * The 410 tells a link that can't be used now from the 400 with which the form comes back for
 * another try.
 */
const refuse = (title: string, content: Parameters<typeof page>[1]) => page(title, content, { status: 410 });

const SIGN_IN = markup`<a class="button" href="/sign-in">Sign in</a>`;

const USED = markup`<p>If it was you, sign in with the address that it came to. If you can't, ask for a new one.</p>
  ${SIGN_IN}`;

/** What somebody with an account has to do before they can join, and what it costs. */
async function refuseMember({ unscopedDb }: Visit, signIn: SignIn, { householdId }: { householdId: string }) {
  if (signIn.householdId === householdId) {
    return refuse("You're already a member", markup`<p>Sign in to see the household.</p>${SIGN_IN}`);
  }
  // The count includes the account itself. With one member nobody else loses anything when the
  // household is deleted; with two or more the advice is to leave it, so that the others keep
  // theirs.
  const members = await unscopedDb
    .selectFrom('user')
    .select('id')
    .where('householdId', '=', signIn.householdId)
    .execute();
  const wayOut =
    members.length > 1
      ? markup`<p>It belongs to another household. To join this one, sign in and leave that household first, in
          Settings &gt; Members. What you added to it stays there. Then open this link again.</p>`
      : markup`<p>It has a household of its own. To join this one, sign in and delete that household first, in
          Settings &gt; Security, which erases all of its data. Then open this link again.</p>`;
  return refuse(
    'You already have an account',
    markup`${wayOut}<p>Or ask for an invitation to another address.</p>${SIGN_IN}`,
  );
}

/** What a link stands for, or the page that says why nobody can join by it. */
async function findInvitation(visit: Visit, { params }: RestRequest) {
  const { unscopedDb, now } = visit;
  // The visitor has no household yet, so this searches all of them by the token's hash. The join
  // adds the owner's address for the form, and the role condition keeps other members from
  // matching. Without an owner there is no row, and the link counts as one that no longer works.
  const invitation = await unscopedDb
    .selectFrom('householdInvite')
    .innerJoin('user as owner', 'owner.householdId', 'householdInvite.householdId')
    .selectAll('householdInvite')
    .select('owner.email as ownerEmail')
    .where('owner.householdRole', '=', 'owner')
    .where('tokenHash', '=', hashToken(params.token ?? ''))
    .executeTakeFirst();
  // Comes before the check of the expiry, so a used link still says so after its seven days are
  // over.
  if (invitation?.usedAt) return refuse('This invitation was already used', USED);
  if (!invitation || invitation.isRevoked || invitation.expiresAt <= now().toISOString()) {
    return refuse(
      'This invitation no longer works',
      markup`<p>Look for a newer one in your mail, or ask whoever invited you.</p>`,
    );
  }
  // Checked at each opening, because the address may have got an account since the mail went out.
  // The invitation stays open meanwhile and works once that account is gone.
  const signIn = await findSignIn(unscopedDb, { email: invitation.invitedEmail });
  return signIn ? refuseMember(visit, signIn, invitation) : invitation;
}

/**
 * Follows the columns of the query above, so a column added there reaches the form's type by
 * itself.
 */
type OpenInvitation = Exclude<Awaited<ReturnType<typeof findInvitation>>, Response>;

/** Names the owner by their address, which was verified: anybody can take any name. */
const formPage = ({ invitedEmail, ownerEmail }: OpenInvitation, name = '', problem?: string) =>
  page(
    'Join the household',
    markup`<p>You are invited to the household of <strong>${ownerEmail}</strong>.</p>
      <p>Its members see all of its accounts and transactions, including those that you add.</p>
      ${problem && markup`<p role="alert">${problem}</p>`}
      <form method="post">
        <fieldset>
          <label>Email <input type="email" autocomplete="username" value="${invitedEmail}" readonly></label>
          <label>Full name <input name="name" autocomplete="name" placeholder="Your name" value="${name}" required maxlength="${String(MAX_NAME_LENGTH)}"></label>
          <label>Password <input name="password" type="password" autocomplete="new-password" placeholder="Your new password" required></label>
        </fieldset>
        <p class="small">At least 8 characters, with a number and a symbol.</p>
        <button>Join</button>
      </form>`,
    { status: problem ? 400 : 200 },
  );

/**
 * Joining starts no session: the new member signs in separately, with the password just chosen.
 */
const welcomePage = (email: string) =>
  page(
    "You're in",
    markup`<p>Sign in as <strong>${email}</strong> to see the household.</p>
      ${SIGN_IN}
      <p class="small">If another account is open here, sign out of it first.</p>`,
  );

/**
 * Names the proof of one finished join. Looking for a repeat and noting the proof must use the
 * same value, or a repeated request would not be recognised.
 */
const proofOf = ({ params }: RestRequest) => [params.token, 'invitation'];

/**
 * Gets `transact` and not an open visit, so that it can do the hashing between two transactions.
 */
async function accept(transact: Transact<Visit>, request: RestRequest) {
  const form = new URLSearchParams(request.body.toString());
  const password = form.get('password') ?? '';
  return inTurnWith(proofOf(request), async () => {
    // Must come before `join`, which finds the invitation used after a success and would answer
    // 410 to somebody whose first answer was lost.
    const member = await findRepeating(transact, proofOf(request), password, request.peer);
    if (member) return welcomePage(member.email);
    // Done outside the transaction, which therefore doesn't stay open for it. The password's rules
    // are checked later in `join`, and if that refuses, the hash is simply dropped.
    const passwordHash = await hashPassword(password, request.peer);
    return transact((visit) => join(visit, request, form, passwordHash));
  });
}

async function join(visit: Visit, request: RestRequest, form: URLSearchParams, passwordHash: string) {
  // Read in the same transaction that marks it as used further down, not carried over from when
  // the form was shown.
  const invitation = await findInvitation(visit, request);
  if (invitation instanceof Response) return invitation;
  const [name, password] = [form.get('name')?.trim() ?? '', form.get('password') ?? ''];
  // The form's `required` and `maxlength` bind only a browser, so both are checked again here. A
  // name of nothing but spaces is empty after the trim.
  if (!name || name.length > MAX_NAME_LENGTH) return formPage(invitation, name, 'Please enter your name.');
  try {
    checkPasswordRules(password, 'password', { needsSymbol: true });
  } catch (error) {
    // Nothing has been written yet, so the form comes back with the name filled in and the
    // invitation still open. Other errors are no fault of the input and go on up.
    if (error instanceof Refusal) return formPage(invitation, name, error.message);
    throw error;
  }

  // The visit belongs to nobody, so this makes a scope for the invitation's household. The user's
  // id is chosen here, before the user exists, because the scope and the rows below share it.
  const scope = createScope(visit, { householdId: invitation.householdId, userId: newId(), timezone: null });
  // The address comes from the invitation and never from the form, whose email field has no name
  // and so isn't sent. Otherwise a link could be used for an address that it wasn't mailed to.
  const { invitedEmail: email, relationshipToOwner } = invitation;
  await addMember(scope, { email, name, financialProfile: JSON.stringify({ relationshipToOwner }) }, scope.userId);
  await addSignIn(scope, scope.userId, { passwordHash });
  // The link has shown that the mailbox is theirs. `enter` counts this and skips the mailed code
  // at the first sign-in, then clears it.
  await openedMailedLinks(visit, scope.userId).add();
  const usedAt = visit.now().toISOString();
  await scope.db.updateTable('householdInvite').set({ usedAt }).where('id', '=', invitation.id).execute();
  // The new member is already in the list and is skipped. Inside the loop `email` is the
  // receiver's address, which is why the text takes the new member's from `invitation`.
  for (const { id, email } of await listMembers(scope)) {
    if (id === scope.userId) continue;
    visit.sendMail({
      to: email,
      subject: `${name} joined your household`,
      text: `${name} now signs in as ${invitation.invitedEmail}, and sees all of its accounts and transactions.`,
    });
  }
  // Waits for the commit, so that nobody is told of a member who can't be read yet, or who is
  // undone by a later failure.
  visit.afterCommit(() => tellOfChange(visit.services, scope, ['household']));
  // Written in the same transaction as the member, so a join that is rolled back leaves no proof
  // behind.
  await noteProof(visit, scope, proofOf(request));
  return welcomePage(invitation.invitedEmail);
}

/** The page that an invitation's link opens. Nobody joins a household without choosing to here. */
export const invitationRoutes = [
  publicRoute('GET', '/invitations/:token', async (visit, request) => {
    // Only reads, so a mail program that opens links in advance doesn't use up the invitation.
    const invitation = await findInvitation(visit, request);
    return invitation instanceof Response ? invitation : formPage(invitation);
  }),
  slowRoute('POST', '/invitations/:token', accept),
];
