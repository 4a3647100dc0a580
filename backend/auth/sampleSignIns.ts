import { mapAsync } from 'es-toolkit';
import { createVisit, type Services } from '../frame/context.ts';
import { MINUTE_MS } from '../frame/dates.ts';
import type { Db } from '../frame/tables.ts';
import { isExposed, isPublished, PUBLISHED_PASSWORDS } from '../settings.ts';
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

/** All members of sample households, of whom some or all may have moved to other addresses. */
const listSampleMembers = (db: Db) =>
  db
    .selectFrom('signIn')
    .innerJoin('user', 'user.id', 'signIn.userId')
    .select(['user.id', 'user.email', 'signIn.passwordHash'])
    .where('user.householdId', 'in', (query) =>
      query
        .selectFrom('user')
        .innerJoin('household', 'household.id', 'user.householdId')
        .select('user.householdId')
        .where((where) => where.or([where('household.isSample', '=', true), where('user.email', 'in', SAMPLE_EMAILS)])),
    )
    .orderBy('user.id')
    .execute();

/** A household that somebody deleted must not come back with the next start. */
const wasSampleMade = async (db: Db, { email }: SampleHousehold) =>
  (await db.selectFrom('madeSample').select('madeAt').where('ownerEmail', '=', email).executeTakeFirst()) !== undefined;

/** Gives for each member the first of these passwords that lets them in. Few at a time, since only so many hashes may wait. */
const findPasswords = (members: readonly { passwordHash: string | null }[], passwords: readonly string[]) =>
  mapAsync(
    members,
    async ({ passwordHash }) => {
      for (const password of passwords) if (await verifyPassword(password, passwordHash)) return password;
      return undefined;
    },
    { concurrency: 2 },
  );

/** Whether nobody can enter the sample households: others can reach the server, and the settings have only a published password. */
const isSampleClosed = ({ settings }: Services) => isExposed(settings) && isPublished(settings.samplePassword);

/**
 * Replaces published passwords of sample members with the one of the settings, and signs these members out. If that one is published as
 * well, `logIn.ts` refuses it as long as others can reach the server.
 */
export async function closePublishedSignIns(services: Services) {
  const { settings, database } = services;
  if (isPublished(settings.samplePassword) && !isExposed(settings)) return;

  const members = await listSampleMembers(database);
  const passwords = await findPasswords(members, PUBLISHED_PASSWORDS);
  const open = members.filter((_, index) => passwords[index]);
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

interface SampleSignIns {
  /** Who can sign in, without a password that they have chosen. */
  signIns: { email: string; password?: string }[];
  /** Whether members can't sign in, or a sample household wasn't made, until the settings have a password that isn't published. */
  isClosed: boolean;
}

/** Makes each sample household once, and gives who can sign in there. */
export async function openSampleHouseholds(services: Services): Promise<SampleSignIns> {
  const { settings, database } = services;
  const { samplePassword } = settings;
  const isClosed = isSampleClosed(services);
  const taken = (await listSampleMembers(database)).map(({ email }) => email);
  let isOneLeftOut = false;
  for (const sample of settings.sample ? SAMPLES : []) {
    const isTaken = taken.includes(sample.email) || taken.includes(sample.partnerEmail);
    if (isTaken || (await wasSampleMade(database, sample))) continue;
    if (isClosed) isOneLeftOut = true;
    else await makeSample(services, sample, await hashPassword(samplePassword));
  }

  const hasSampleEmail = ({ email }: { email: string }) => SAMPLE_EMAILS.includes(email);
  const members = (await listSampleMembers(database)).filter((member) => isClosed || hasSampleEmail(member));
  // Where nobody else can reach the server any more, members may still have an earlier published password.
  const known = [samplePassword, ...PUBLISHED_PASSWORDS];
  const passwords = await findPasswords(members, known);
  const signIns = members.map(({ email }, index) => ({ email, password: passwords[index] })).filter(hasSampleEmail);
  if (!isClosed) return { signIns, isClosed };
  return { signIns: signIns.filter(({ password }) => !password), isClosed: isOneLeftOut || passwords.some(Boolean) };
}
