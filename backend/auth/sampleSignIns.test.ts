/*
 * Takes the sample households through a row of server restarts and checks who can sign in after
 * each. The tests share one server whose data outlives a restart, so they depend on their order: a
 * password changed or a household deleted in one is the starting point of the next. The options of
 * `restart` decide whether others can reach the server and which sample password it has. Published
 * hashes are expected to be replaced by the restart itself, while `openSampleHouseholds` is called
 * here to make absent households and report on them.
 */
import { setUpTestServer } from '../testing/testServer.ts';
import { openSampleHouseholds } from './sampleSignIns.ts';
import type { UserRecord } from './userRecord.ts';

const [ALEX, SAM, ROBIN, KIM] = ['alex@example.com', 'sam@example.com', 'robin@example.com', 'kim@example.com'];
/**
 * The first two count as published, the last two don't.
 */
const [PUBLISHED, README, CHANGED, OURS] = ['sample-household-1', 'choose-your-own-1', 'changed-2', 'ours-4-now'];
const EXPOSED = { publicUrl: 'https://money.example.com' };

const server = setUpTestServer();

/**
 * Each login comes from a new device, which works without a mailed code because sample sign-ins
 * don't ask for one.
 */
const logIn = (username: string, password: string) =>
  server.newDevice().rest<UserRecord>('POST', '/auth/login/', { username, password });
const statusOf = async (username: string, password: string) => (await logIn(username, password)).status;

const EVERYBODY = [ALEX, SAM, ROBIN, KIM];

test('a published password opens nothing where others can reach the server, and the sample again where nobody can', async () => {
  await server.restart(EXPOSED);
  // Nothing has been made yet, and the households left out are what makes `isClosed` true.
  expect(await openSampleHouseholds(server.services())).toEqual({ signIns: [], isClosed: true });

  await server.restart({ publicUrl: undefined, samplePassword: README });
  const open = { signIns: EVERYBODY.map((email) => ({ email, password: README })), isClosed: false };
  expect(await openSampleHouseholds(server.services())).toEqual(open);
  const [alex, sam] = [(await logIn(ALEX, README)).body, (await logIn(SAM, README)).body];
  const change = (password: string) => ({ current_password: README, new_password: password });
  const alexDevice = server.newDevice().as({ token: alex.token });
  // Both attempts must fail and leave README in place, since the change to CHANGED below still
  // gives it as the current password.
  for (const password of [PUBLISHED, `${PUBLISHED}\0`]) {
    expect((await alexDevice.rest('POST', '/auth/password/change/', change(password))).status).toBe(400);
  }
  await alexDevice.rest('POST', '/auth/password/change/', change(CHANGED));

  await server.restart({ ...EXPOSED, samplePassword: README });
  // Alex is listed without a password because CHANGED matches no published one. The other three
  // still match README, so they are left out and `isClosed` is true.
  expect(await openSampleHouseholds(server.services())).toEqual({ signIns: [{ email: ALEX }], isClosed: true });
  expect((await server.newDevice().as({ token: sam.token }).rest('GET', '/users/me/')).status).toBe(401);
  // All but the last have the same hash.
  const wide = README.replace('c', '\uff43');
  for (const password of [README, wide, `${README}\0`, `${wide}\0\0`, PUBLISHED]) {
    expect([password, await statusOf(SAM, password)]).toEqual([password, 400]);
  }
  expect(await statusOf(ALEX, CHANGED)).toBe(200);

  await server.restart({ publicUrl: undefined, samplePassword: PUBLISHED });
  const [, ...others] = open.signIns;
  // Sam, Robin and Kim keep README although the setting is now PUBLISHED: nothing is replaced
  // while nobody else can reach the server, and the search goes on to the other published
  // passwords.
  expect(await openSampleHouseholds(server.services())).toEqual({ ...open, signIns: [{ email: ALEX }, ...others] });
  expect(await statusOf(SAM, README)).toBe(200);
});

test('a password of our own takes the place of a published one, and of no other', async () => {
  await server.restart({ ...EXPOSED, sample: false, samplePassword: OURS });
  const signIns = [{ email: ALEX }, ...[SAM, ROBIN, KIM].map((email) => ({ email, password: OURS }))];
  expect(await openSampleHouseholds(server.services())).toEqual({ signIns, isClosed: false });
  expect([await statusOf(SAM, README), await statusOf(SAM, OURS)]).toEqual([400, 200]);
  expect([await statusOf(ALEX, OURS), await statusOf(ALEX, CHANGED)]).toEqual([400, 200]);
});

test('a deleted sample household is not made again, and the other one stays', async () => {
  await server.restart({ publicUrl: undefined, sample: true });
  const { token, household } = (await logIn(ALEX, CHANGED)).body;
  await server
    .newDevice()
    .as({ token })
    .graphql('Common_DeleteHousehold', { input: { householdId: household.id } });
  await server.restart();
  const { signIns } = await openSampleHouseholds(server.services());
  // Alex's row in `madeSample` outlasts the household, and that row keeps it from being made
  // again.
  expect(signIns.map(({ email }) => email)).toEqual([ROBIN, KIM]);
  await server.restart({ ...EXPOSED, samplePassword: PUBLISHED });
  expect((await logIn(ALEX, CHANGED)).status).toBe(400);
});

test('a folder from before the second sample gets it at its next start', async () => {
  await server.restart({ publicUrl: undefined, sample: true });
  const { token, household } = (await logIn(ROBIN, OURS)).body;
  await server
    .newDevice()
    .as({ token })
    .graphql('Common_DeleteHousehold', { input: { householdId: household.id } });
  // Without this row Robin's household counts as not made yet. Alex's row stays, so that household
  // doesn't return.
  await server.services().database.deleteFrom('madeSample').where('ownerEmail', '=', ROBIN).execute();
  const { signIns } = await openSampleHouseholds(server.services());
  expect(signIns.map(({ email }) => email)).toEqual([ROBIN, KIM]);
});

test('a sample household whose members sign in by addresses of their own is closed, and opened, like the others', async () => {
  // The preceding test made this household anew, with the published password that the server had
  // then.
  const robin = (await logIn(ROBIN, PUBLISHED)).body;
  const { database } = server.services();
  for (const email of [ROBIN, KIM]) {
    await database
      .updateTable('user')
      .set({ email: `our.${email}` })
      .where('email', '=', email)
      .execute();
  }

  await server.restart({ ...EXPOSED, samplePassword: README });
  // No address is a sample one any more, so the list is empty. The members are still found by the
  // household's `isSample`, and README fits them, hence `isClosed`.
  expect(await openSampleHouseholds(server.services())).toEqual({ signIns: [], isClosed: true });
  expect((await server.newDevice().as({ token: robin.token }).rest('GET', '/users/me/')).status).toBe(401);

  await server.restart({ samplePassword: OURS });
  expect(await openSampleHouseholds(server.services())).toEqual({ signIns: [], isClosed: false });
  expect(await statusOf(`our.${ROBIN}`, OURS)).toBe(200);
});
