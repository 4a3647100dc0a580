import { createHash } from 'node:crypto';
import { boolean, date, mixed, number, object, string } from 'yup';
import { setUpAuthenticator } from '../auth/authenticator.ts';
import { hashPassword } from '../auth/passwords.ts';
import { startSession } from '../auth/sessions.ts';
import { findSignIn, updateSignIn } from '../auth/signIns.ts';
import { setFlag } from '../flags/treatments.ts';
import { saveOwnLink } from '../creditReport/links.ts';
import { createScope, runVisit, type Transact, type Visit } from '../frame/context.ts';
import { MINUTE_MS, stampAfter } from '../frame/dates.ts';
import type { Feature } from '../frame/feature.ts';
import { newId } from '../frame/ids.ts';
import { hasChanges } from '../frame/input.ts';
import { insertMany } from '../frame/insertMany.ts';
import { found, Refusal } from '../frame/refusal.ts';
import { publicRoute, readBody, slowRoute, type Handler, type RestRequest, type Route } from '../frame/rest.ts';
import { createReadyHousehold } from '../auth/sampleHousehold.ts';
import type { OnboardingStatus } from '../generated/resolvers.ts';

const NEW_HOUSEHOLD = object({
  sample: boolean(),
  demo: boolean(),
  seed: number(),
  years: number().positive().max(30),
  transactions: number().integer().min(0),
  accounts: number().integer().min(0),
  earlierGoals: boolean(),
  /** Says which household this is: another one on each server, and the same one whenever the test runs. */
  likeness: string(),
});

const INTERCEPTION = object({
  name: string().required(),
  times: number().default(1),
  delayMs: number(),
  status: number().min(400).max(599),
  refusal: object({ message: string().required(), code: string(), field: string() }).optional().default(undefined),
});

const MEMBER_CHANGES = object({
  email: string().required(),
  asksForMailedCode: boolean(),
  passwordNeedsReset: boolean(),
  isBlocked: boolean(),
});

/** Hashes are slow on purpose. Tests sign in so often that they get one that isn't. */
const HASH_COST = 2;

/**
 * What stand-in banks make up for a household follows from its ids. With ids of chance, a test would meet a bank now and
 * then for which it doesn't hold. These sort before any that the clock gives, as an owner's does before a partner's.
 */
function findIds(likeness: string) {
  const digits = createHash('sha256').update(likeness).digest().readUIntBE(0, 6) + 10 ** 15;
  return { householdId: `10${digits}`, userId: `11${digits}` };
}

async function createTestHousehold(visit: Visit, request: RestRequest) {
  const { demo, likeness, sample: isSample = demo, ...size } = readBody(request, NEW_HOUSEHOLD);
  const password = visit.services.settings.samplePassword;
  const passwordHash = await hashPassword(password, undefined, HASH_COST);
  const mark = newId();
  const email = `alex.${mark}@example.com`;
  const scope = await createReadyHousehold(visit, {
    email,
    passwordHash,
    timezone: Intl.DateTimeFormat().resolvedOptions().timeZone,
    isDemo: demo,
    ids: likeness === undefined ? undefined : findIds(likeness),
    sample: (isSample ?? hasChanges(size)) ? { ...size, partnerEmail: `sam.${mark}@example.com` } : undefined,
  });
  // Its regular jobs may look at it before the test does, and would go on from today.
  visit.services.controls.setClock(scope, scope.now());
  // In January it would lie over the dashboard of every test. The one that is about it switches it on.
  await setFlag(visit, scope.householdId, 'yearly-review-prompt', { treatment: 'off' });
  return { householdId: scope.householdId, email, password, user: await startSession(visit, scope) };
}

/** Two years of history may take a busy machine longer than a request's transaction is given. */
async function createInItsTime(transact: Transact<Visit>, request: RestRequest) {
  const { services, ...origin } = await transact((visit) => visit);
  return runVisit(services, origin, (visit) => createTestHousehold(visit, request), { maxMs: 10 * MINUTE_MS });
}

async function changeMember({ unscopedDb: db }: Visit, request: RestRequest) {
  const { email, isBlocked, ...signIn } = readBody(request, MEMBER_CHANGES);
  const { userId, householdId } = found(await findSignIn(db, { email }), 'member');
  if (hasChanges(signIn)) await updateSignIn(db, userId, signIn);
  if (isBlocked !== undefined) {
    await db.updateTable('household').set({ isBlocked }).where('id', '=', householdId).execute();
  }
}

const CREDIT_REPORT = object({
  email: string().required(),
  status: mixed<OnboardingStatus>()
    .oneOf(['active', 'disconnected', 'inactive_error', 'inactive_ordered', 'inactive_unverified', 'inactive_verified'])
    .required(),
  errorMessage: string(),
});

async function setCreditReport(visit: Visit, request: RestRequest) {
  const { email, status, errorMessage = null } = readBody(request, CREDIT_REPORT);
  const member = found(await findSignIn(visit.unscopedDb, { email }), 'member');
  await saveOwnLink(createScope(visit, { ...member, timezone: null }), { status, errorMessage });
}

/** Notifications by the thousand, half of them read. What tells of one thing would take too long over it. */
async function fillCentre(visit: Visit, request: RestRequest) {
  const { email, count } = readBody(request, object({ email: string().required(), count: number().required() }));
  const { userId, householdId } = found(await findSignIn(visit.unscopedDb, { email }), 'member');
  const { db, now } = createScope(visit, { userId, householdId, timezone: null });
  const rows = Array.from({ length: count }, (_, index) => {
    const createdAt = stampAfter(now(), -index * MINUTE_MS);
    return {
      ...{
        id: newId(),
        userId,
        createdAt,
        type: 'LargeTransactions' as const,
        action: 'transactions',
        isPinned: false,
      },
      ...{ title: 'Large expense', body: `$${500 + index}.00 spent at Garage from Joint Checking.`, eventData: 'null' },
      readAt: index % 2 === 0 ? null : createdAt,
    };
  });
  await insertMany(db, 'notification', rows);
}

function subjectOf({ query }: RestRequest) {
  const householdId = query.get('householdId') ?? undefined;
  const deviceId = query.get('deviceId') ?? undefined;
  const id = householdId ?? deviceId;
  if (!id) throw new Refusal('A control acts on a householdId or a deviceId.');
  return { householdId, deviceId, id };
}

const control = (method: Route['method'], name: string, handle: Handler<Visit>) =>
  publicRoute(method, `/test/${name}`, handle, { thisMachineOnly: true });

/** Lets tests make households and steer what the server does to them. Served only with QUORVAN_TEST_CONTROLS=1. */
export const testControls: Feature = {
  name: 'testControls',
  routes: [
    slowRoute('POST', '/test/households', createInItsTime, { thisMachineOnly: true }),
    control('PATCH', 'members', changeMember),
    control('POST', 'authenticators', async (visit, request) => {
      const member = await findSignIn(visit.unscopedDb, readBody(request, object({ email: string().required() })));
      return setUpAuthenticator(visit, found(member, 'member'));
    }),
    control('POST', 'credit-reports', setCreditReport),
    control('POST', 'notifications', fillCentre),
    control('GET', 'mails', ({ services }, { query }) => services.mailbox.list(query.get('to'))),
    control('GET', 'requests', ({ services }, request) => services.controls.listRequests(subjectOf(request))),
    control('POST', 'interceptions', ({ services }, request) =>
      services.controls.intercept(subjectOf(request), readBody(request, INTERCEPTION)),
    ),
    control('DELETE', 'interceptions', ({ services }, request) =>
      services.controls.clearInterceptions(subjectOf(request)),
    ),
    control('POST', 'clock', ({ services }, request) => {
      const subject = subjectOf(request);
      const body = readBody(request, object({ now: date(), advanceMs: number().default(0) }));
      const from = body.now ?? services.controls.now(subject);
      services.controls.setClock(subject, new Date(from.getTime() + body.advanceMs));
    }),
    control('POST', 'flags', (visit, request) => {
      const schema = object({ name: string().required(), treatment: string().required(), config: mixed() });
      const { name, ...flag } = readBody(request, schema);
      return setFlag(visit, subjectOf(request).id, name, flag);
    }),
  ],
};
