import { createVisit, type Services } from '../frame/context.ts';
import type { Db } from '../frame/tables.ts';
import { isExposed, PUBLISHED_SAMPLE_PASSWORD, StartError } from '../settings.ts';
import { hashPassword, verifyPassword } from './passwords.ts';
import { createReadyHousehold } from './sampleHousehold.ts';
import { endAllAccess } from './sessions.ts';
import { updateSignIn } from './signIns.ts';

const OWNER_EMAIL = 'alex@example.com';
const PARTNER_EMAIL = 'sam@example.com';
const SAMPLE_EMAILS = [OWNER_EMAIL, PARTNER_EMAIL];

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

async function listOpenedBy(password: string, members: Awaited<ReturnType<typeof listSampleMembers>>) {
  const opens = await Promise.all(members.map(({ passwordHash }) => verifyPassword(password, passwordHash)));
  return members.filter((_, index) => opens[index]);
}

/** Gives a password of one's own to whomever the published one still lets in, which an exposed server insists on. */
export async function closePublishedSignIns({ settings, database }: Services) {
  const isPublished = settings.samplePassword === PUBLISHED_SAMPLE_PASSWORD;
  if (isPublished && !isExposed(settings)) return;

  const members = await listSampleMembers(database);
  const open = await listOpenedBy(PUBLISHED_SAMPLE_PASSWORD, members);
  if (isPublished && (open.length > 0 || (settings.sample && members.length === 0))) {
    throw new StartError(
      'Others can reach this server, and the published password opens its sample household: set ' +
        'QUORVAN_SAMPLE_PASSWORD to a password of your own.',
    );
  }
  if (open.length === 0) return;
  const passwordHash = await hashPassword(settings.samplePassword);
  await database.transaction().execute(async (db) => {
    for (const { id } of open) {
      await updateSignIn(db, id, { passwordHash });
      await endAllAccess(db, id);
    }
  });
}

/** Makes the sample household at the first start. Gives its sign-ins, without a password that was changed. */
export async function openSampleHousehold(services: Services): Promise<{ email: string; password?: string }[]> {
  const { sample, sampleIsDemo, samplePassword } = services.settings;
  const members = await listSampleMembers(services.database);
  if (members.length > 0) {
    const open = await listOpenedBy(samplePassword, members);
    return members
      .filter(({ email }) => SAMPLE_EMAILS.includes(email))
      .map((member) => ({ email: member.email, password: open.includes(member) ? samplePassword : undefined }));
  }
  if (!sample) return [];

  const passwordHash = await hashPassword(samplePassword);
  // Two years of history may take a small machine longer than a request's transaction is given.
  await services.database.transaction().execute((db) =>
    createReadyHousehold(
      createVisit(services, { baseUrl: services.publicUrl() }, db, (effect) => effect()),
      {
        email: OWNER_EMAIL,
        passwordHash,
        isDemo: sampleIsDemo,
        sample: { partnerEmail: PARTNER_EMAIL },
      },
    ),
  );
  return SAMPLE_EMAILS.map((email) => ({ email, password: samplePassword }));
}
