import { createVisit, type Services } from '../frame/context.ts';
import { MINUTE_MS } from '../frame/dates.ts';
import type { Db } from '../frame/tables.ts';
import { isExposed, PUBLISHED_SAMPLE_PASSWORD, StartError } from '../settings.ts';
import { hashPassword, verifyPassword } from './passwords.ts';
import { createReadyHousehold, type SampleNames, type SampleSize } from './sampleHousehold.ts';
import { endAllAccess } from './sessions.ts';
import { updateSignIn } from './signIns.ts';

interface SampleHousehold {
  email: string;
  partnerEmail: string;
  names?: SampleNames;
  size?: SampleSize;
}

const FIRST_SAMPLE: SampleHousehold = { email: 'alex@example.com', partnerEmail: 'sam@example.com' };
const SAMPLES: SampleHousehold[] = [
  FIRST_SAMPLE,
  // A small one that still has the goals that came before savings goals, and can be updated to them.
  {
    email: 'robin@example.com',
    partnerEmail: 'kim@example.com',
    names: { owner: 'Robin', partner: 'Kim', family: 'Ellis' },
    size: { seed: 2, years: 1, transactions: 500, earlierGoals: true },
  },
];
const SAMPLE_EMAILS = SAMPLES.flatMap(({ email, partnerEmail }) => [email, partnerEmail]);

/** By their household, so that one who has moved to another address is found too. */
const listSampleMembers = (db: Db) =>
  db
    .selectFrom('signIn')
    .innerJoin('user', 'user.id', 'signIn.userId')
    .select(['user.id', 'user.email', 'signIn.passwordHash'])
    .where('user.householdId', 'in', (query) =>
      query.selectFrom('user').select('householdId').where('email', 'in', SAMPLE_EMAILS),
    )
    .orderBy('user.id')
    .execute();

/** A household that somebody deleted must not come back with the next start. */
const wasSampleMade = async (db: Db, { email }: SampleHousehold) =>
  (await db.selectFrom('madeSample').select('madeAt').where('ownerEmail', '=', email).executeTakeFirst()) !== undefined;

async function listOpenedBy(password: string, members: Awaited<ReturnType<typeof listSampleMembers>>) {
  const opens = await Promise.all(members.map(({ passwordHash }) => verifyPassword(password, passwordHash)));
  return members.filter((_, index) => opens[index]);
}

/** Gives a password of one's own to whomever the published one still lets in, which an exposed server insists on. */
export async function closePublishedSignIns(services: Services) {
  const { settings, database } = services;
  const isPublished = settings.samplePassword === PUBLISHED_SAMPLE_PASSWORD;
  if (isPublished && !isExposed(settings)) return;

  const members = await listSampleMembers(database);
  const open = await listOpenedBy(PUBLISHED_SAMPLE_PASSWORD, members);
  const isSampleToCome = settings.sample && members.length === 0 && !(await wasSampleMade(database, FIRST_SAMPLE));
  if (isPublished && (open.length > 0 || isSampleToCome)) {
    throw new StartError(
      'Others can reach this server, and the published password opens its sample household: set ' +
        'QUORVAN_SAMPLE_PASSWORD to a password of your own.',
    );
  }
  if (open.length === 0) return;
  const passwordHash = await hashPassword(settings.samplePassword);
  await services.inTransaction(async (db) => {
    // Nobody is connected yet who would have to hear of it.
    const visit = createVisit(services, { baseUrl: '' }, db, () => {});
    for (const { id } of open) {
      await updateSignIn(db, id, { passwordHash });
      await endAllAccess(visit, id);
    }
  });
}

async function makeSample(services: Services, sample: SampleHousehold, passwordHash: string) {
  const { email, partnerEmail, names, size } = sample;
  const make = async (db: Db) => {
    await db.insertInto('madeSample').values({ madeAt: new Date().toISOString(), ownerEmail: email }).execute();
    await createReadyHousehold(
      createVisit(services, { baseUrl: services.publicUrl() }, db, (effect) => effect()),
      { email, passwordHash, isDemo: services.settings.sampleIsDemo, names, sample: { ...size, partnerEmail } },
    );
  };
  // Two years of history may take a small machine longer than a request's transaction is given.
  await services.inTransaction(make, { maxMs: 10 * MINUTE_MS });
}

/** Makes each sample household once. Gives their sign-ins, without a password that was changed. */
export async function openSampleHouseholds(services: Services): Promise<{ email: string; password?: string }[]> {
  const { settings, database } = services;
  const { samplePassword } = settings;
  // A server that has long been running may have none of its own, and does without a newer sample.
  const mayAdd = settings.sample && !(isExposed(settings) && samplePassword === PUBLISHED_SAMPLE_PASSWORD);
  const taken = (await listSampleMembers(database)).map(({ email }) => email);
  for (const sample of mayAdd ? SAMPLES : []) {
    const isTaken = taken.includes(sample.email) || taken.includes(sample.partnerEmail);
    if (isTaken || (await wasSampleMade(database, sample))) continue;
    await makeSample(services, sample, await hashPassword(samplePassword));
  }

  const members = await listSampleMembers(database);
  const open = await listOpenedBy(samplePassword, members);
  return members
    .filter(({ email }) => SAMPLE_EMAILS.includes(email))
    .map((member) => ({ email: member.email, password: open.includes(member) ? samplePassword : undefined }));
}
