import { setUpTestServer } from '../testing/testServer.ts';
import { openSampleHouseholds } from './sampleSignIns.ts';
import type { UserRecord } from './userRecord.ts';

const [ALEX, SAM, ROBIN, KIM] = ['alex@example.com', 'sam@example.com', 'robin@example.com', 'kim@example.com'];
const [PUBLISHED, CHANGED, OURS] = ['sample-household-1', 'changed-2', 'ours-4-now'];
const EXPOSED = { publicUrl: 'https://money.example.com' };

const server = setUpTestServer();

const logIn = (username: string, password: string) =>
  server.newDevice().rest<UserRecord>('POST', '/auth/login/', { username, password });
const statusOf = async (username: string, password: string) => (await logIn(username, password)).status;

test('the published password opens nothing where others can reach the server, or once one of our own is set', async () => {
  await expect(server.restart(EXPOSED)).rejects.toThrow('QUORVAN_SAMPLE_PASSWORD');
  await server.restart();
  expect(await openSampleHouseholds(server.services())).toEqual(
    [ALEX, SAM, ROBIN, KIM].map((email) => ({ email, password: PUBLISHED })),
  );

  const [alex, sam] = [(await logIn(ALEX, PUBLISHED)).body, (await logIn(SAM, PUBLISHED)).body];
  const change = { current_password: PUBLISHED, new_password: CHANGED };
  await server.newDevice().as({ token: alex.token }).rest('POST', '/auth/password/change/', change);
  await expect(server.restart(EXPOSED)).rejects.toThrow('QUORVAN_SAMPLE_PASSWORD');

  await server.restart({ ...EXPOSED, sample: false, samplePassword: OURS });
  expect(await openSampleHouseholds(server.services())).toEqual([
    { email: ALEX },
    ...[SAM, ROBIN, KIM].map((email) => ({ email, password: OURS })),
  ]);
  expect((await server.newDevice().as({ token: sam.token }).rest('GET', '/users/me/')).status).toBe(401);
  expect([await statusOf(SAM, PUBLISHED), await statusOf(SAM, OURS)]).toEqual([400, 200]);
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
  const left = await openSampleHouseholds(server.services());
  expect(left.map(({ email }) => email)).toEqual([ROBIN, KIM]);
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
  await server.services().database.deleteFrom('madeSample').where('ownerEmail', '=', ROBIN).execute();
  const signIns = await openSampleHouseholds(server.services());
  expect(signIns.map(({ email }) => email)).toEqual([ROBIN, KIM]);
});
