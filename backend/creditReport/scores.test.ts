/*
 * Drives score tracking through the API and the job runner, with a clock that the tests set
 * themselves. Each test gets a new household; `track` and `read` act for its first member unless
 * another client is passed. Time passes only when a test moves the clock, and a later score comes
 * only once the jobs have run or tracking is switched on again.
 */
import { DAY_MS } from '../frame/dates.ts';
import type { Client } from '../testing/client.ts';
import { joinHousehold } from '../testing/joinHousehold.ts';
import { setUpTestServer, type TestHousehold } from '../testing/testServer.ts';

interface Answer {
  spinwheelUser: { creditScoreTrackingStatus: string; isBillSyncTrackingEnabled: boolean } | null;
  creditScoreSnapshots: { reportedDate: string; score: number; user: { id: string } }[];
}

const server = setUpTestServer();

let home: TestHousehold;

beforeEach(async () => {
  home = await server.createHousehold();
});

const read = (member: Client = home) => member.graphql<Answer>('Common_GetSpinwheelCreditScoreSnapshots');
const readScores = async (member?: Client) => (await read(member)).creditScoreSnapshots;
const track = (isEnabled: boolean, member: Client = home) =>
  member.graphql('Common_ToggleCreditScoreTracking', { isEnabled });

async function moveTo(day: string) {
  home.setClock(`${day}T12:00:00Z`);
  await server.runJobs();
}

test('a score is there as soon as it is tracked, and one more each month until tracking is paused', async () => {
  await moveTo('2031-01-31');
  expect(await read()).toMatchObject({ spinwheelUser: null, creditScoreSnapshots: [] });
  // Switching on twice must not give two scores for one day.
  await track(true);
  await track(true);
  expect(await read()).toMatchObject({
    spinwheelUser: { creditScoreTrackingStatus: 'enabled', isBillSyncTrackingEnabled: false },
    creditScoreSnapshots: [{ reportedDate: '2031-01-31', user: { id: home.user.id } }],
  });

  // A month after 31 January is cut to 28 February, so the 27th is too early and the 28th brings a
  // score. The next is due on 28 March, which is why 1 March adds none.
  for (const day of ['2031-02-27', '2031-02-28', '2031-03-01', '2031-03-28']) await moveTo(day);
  await track(false);
  await moveTo('2031-06-01');
  // No scores are made up for the months of the pause; switching on again brings one for that day
  // alone.
  expect((await read()).spinwheelUser).toMatchObject({ creditScoreTrackingStatus: 'paused' });
  await track(true);
  const scores = await readScores();
  expect(scores.map(({ reportedDate }) => reportedDate)).toEqual([
    '2031-06-01',
    '2031-03-28',
    '2031-02-28',
    '2031-01-31',
  ]);
});

test('scores stay believable over the years, and only notable changes are told to their member', async () => {
  home.setClock(new Date());
  const partner = await joinHousehold(server, home, `robin.${home.householdId}@example.com`);
  await track(true);
  const start = Date.now();
  // Steps of 31 days are never shorter than a month, so each of the 60 runs brings a score. With
  // the first one that makes 61.
  for (let month = 1; month <= 60; month += 1) {
    home.setClock(new Date(start + month * 31 * DAY_MS));
    await server.runJobs();
  }
  const scores = (await readScores()).map(({ score }) => score).reverse();
  expect(scores).toHaveLength(61);
  // A score falls only from 600 or above and by 32 at most, which leaves 568; it rises only from
  // below 800, which ends under 832.
  expect(Math.min(...scores)).toBeGreaterThanOrEqual(560);
  expect(Math.max(...scores)).toBeLessThanOrEqual(840);

  // The first score is compared with itself, so it never counts as notable.
  const notable = scores.filter((score, index) => Math.abs(score - (scores[index - 1] ?? score)) >= 20);
  const told = home.scope.db.selectFrom('notification').selectAll().where('type', '=', 'CreditScore');
  const items = await told.orderBy('createdAt').execute();
  for (const { title } of items) expect(title).toMatch(/^Your made-up credit score (rose|fell) by \d\d points$/);
  expect(items.map(({ userId, body }) => [userId, /\d+ now/.exec(body)?.[0]])).toEqual(
    notable.map((score) => [home.user.id, `${score} now`]),
  );
  // Without a second member in the household, the check on `userId` could not show that others are
  // left out.
  expect(partner.id).not.toBe(home.user.id);
});

test('a link that has failed is asked for again, and its scores go with it', async () => {
  await home.rest('POST', '/test/credit-reports', { email: home.email, status: 'inactive_error' });
  // The failed link gives no score at once; it takes the job that runs a second later.
  await track(true);
  expect(await readScores()).toEqual([]);
  home.advanceClock(1000);
  await server.runJobs();
  expect(await readScores()).toHaveLength(1);

  await home.graphql('Common_DisconnectSpinwheel');
  expect(await read()).toMatchObject({ spinwheelUser: null, creditScoreSnapshots: [] });
});

test('a member who leaves takes their scores along', async () => {
  const partner = await joinHousehold(server, home, `robin.${home.householdId}@example.com`);
  await track(true);
  await track(true, partner);
  expect(await readScores()).toHaveLength(2);
  await home.graphql(`mutation { deleteUserFromHousehold(input: { userId: "${partner.id}" }) { deleted } }`);
  expect((await readScores()).map(({ user }) => user.id)).toEqual([home.user.id]);
});
