import { setUpTestServer } from '../testing/testServer.ts';
import { openSampleHousehold } from './sampleSignIns.ts';
import type { UserRecord } from './userRecord.ts';

const [ALEX, SAM] = ['alex@example.com', 'sam@example.com'];
const [PUBLISHED, CHANGED, OURS] = ['sample-household-1', 'changed-2', 'ours-4-now'];
const EXPOSED = { publicUrl: 'https://money.example.com' };

const server = setUpTestServer();

const logIn = (username: string, password: string) =>
  server.newDevice().rest<UserRecord>('POST', '/auth/login/', { username, password });
const statusOf = async (username: string, password: string) => (await logIn(username, password)).status;

test('the published password opens nothing where others can reach the server, or once one of our own is set', async () => {
  await expect(server.restart(EXPOSED)).rejects.toThrow('QUORVAN_SAMPLE_PASSWORD');
  await server.restart();
  expect(await openSampleHousehold(server.services())).toEqual([
    { email: ALEX, password: PUBLISHED },
    { email: SAM, password: PUBLISHED },
  ]);

  const [alex, sam] = [(await logIn(ALEX, PUBLISHED)).body, (await logIn(SAM, PUBLISHED)).body];
  const change = { current_password: PUBLISHED, new_password: CHANGED };
  await server.newDevice().as({ token: alex.token }).rest('POST', '/auth/password/change/', change);
  await expect(server.restart(EXPOSED)).rejects.toThrow('QUORVAN_SAMPLE_PASSWORD');

  await server.restart({ ...EXPOSED, sample: false, samplePassword: OURS });
  expect(await openSampleHousehold(server.services())).toEqual([{ email: ALEX }, { email: SAM, password: OURS }]);
  expect((await server.newDevice().as({ token: sam.token }).rest('GET', '/users/me/')).status).toBe(401);
  expect([await statusOf(SAM, PUBLISHED), await statusOf(SAM, OURS)]).toEqual([400, 200]);
  expect([await statusOf(ALEX, OURS), await statusOf(ALEX, CHANGED)]).toEqual([400, 200]);
});
