/*
 * Checks what a start of the app reads from the browser's storage, what it leaves there and which
 * requests it sends. The first three tests look at the stored slices and credentials, and poll
 * them because the app writes them at a moment the test can't see. The last part records the
 * GraphQL queries of a start on several pages and fails if one has left twice. Whatever watches
 * for requests is set up before the app opens, or the earliest ones would be missed.
 */
import type { Page } from '@playwright/test';
import { untilListening } from '../household/members.helpers.ts';
import { expect, PHONE, TABLET, test } from '../testing/fixtures.ts';

/** A slice as it stands in the browser's storage. */
const readStoredSlice = (page: Page, name: string) =>
  page.evaluate((slice) => {
    // The record is encoded twice: an object whose values are themselves JSON strings. A missing
    // or damaged record makes either parse throw, and the undefined that results lets a poll
    // simply try again.
    try {
      const record = JSON.parse(localStorage.getItem('persist:root') ?? '') as Record<string, string>;
      return JSON.parse(record[slice] ?? '') as Record<string, unknown>;
    } catch {
      return undefined;
    }
  }, name);

/**
 * While the slice is missing this compares the text "undefined", which fits none of the patterns
 * in use, so the poll goes on.
 */
const expectRoot = (page: Page, identifier: RegExp) =>
  expect
    .poll(async () => String((await readStoredSlice(page, 'appState'))?.navigationRootIdentifier))
    .toMatch(identifier);

const SIGNED_IN = /DrawerWithTabs|SplitView/;
const userRequestOf = (page: Page) => page.waitForRequest(/\/users\/me\/?$/);

test('the sign-in and the id of the device survive a reload, and the token stays out of the stored state', async ({
  app,
  page,
  household,
}) => {
  // The wait begins together with the opening. Begun afterwards, it could miss the request and
  // hang.
  const [first] = await Promise.all([userRequestOf(page), app.open()]);
  await expectRoot(page, SIGNED_IN);
  // Waits until the user slice has been stored. Looking for the token earlier could pass just
  // because nothing had been written yet.
  await expect.poll(() => readStoredSlice(page, 'user')).toMatchObject({ hasFetchedUser: true });
  expect(await page.evaluate(() => localStorage.getItem('persist:root'))).not.toContain(household.user.token);

  const [second] = await Promise.all([userRequestOf(page), page.reload()]);
  expect(first.headers()['device-uuid']).toMatch(/^[\da-f-]{36}$/);
  expect(second.headers()).toMatchObject({
    authorization: `Token ${household.user.token}`,
    'device-uuid': first.headers()['device-uuid'],
  });
});

test('a damaged stored record gives a clean start', async ({ page }) => {
  // Runs before the app's own scripts, so the app finds the records already there. The value
  // breaks off after a key, which makes it invalid JSON.
  await page.addInitScript(() => {
    for (const key of ['root', 'accounts', 'recurring', 'device']) localStorage.setItem(`persist:${key}`, '{"user":');
  });
  await page.goto('/');
  await expect(page.getByRole('heading', { name: 'All your money, in one calm place' })).toBeVisible();
  await expectRoot(page, /LoggedOut/);
});

test('a token that the server no longer accepts ends the sign-in, and the app says so', async ({
  app,
  page,
  household,
  allowConsoleError,
}) => {
  allowConsoleError(/401/);
  household.user.token = 'revoked';
  await app.open();
  await expectRoot(page, /LoggedOut/);
  await expect(page.getByText('Your session has ended.')).toBeVisible();
  await expect.poll(() => page.evaluate(() => localStorage.getItem('credentials:userToken'))).toBeNull();
});

/** After the app has begun to listen for changes. By then the last queries of a start have left. */
const SETTLE_MS = 4000;

/** The one card that asks twice, for each of the periods that it compares. */
const COMPARISON = 'Mobile_GetSpendingDashboardCard';

/** The queries that have left more than once since this was called, whatever their variables. */
function watchQueries(page: Page) {
  const sent: string[] = [];
  page.on('request', (request) => {
    if (request.method() !== 'POST' || !request.url().endsWith('/graphql')) return;
    const { operationName, variables } = request.postDataJSON() as { operationName: string; variables: unknown };
    // The comparison card is recorded by its variables, so its two periods count as two queries,
    // and asking for the same period twice still counts as a repeat.
    sent.push(operationName === COMPARISON ? JSON.stringify(variables) : operationName);
  });
  // An entry is a repeat if the same text stands earlier in the list: for A, B, A the last A has
  // index 2 but is first found at 0, so the result is [A].
  return { sent, getRepeated: () => sent.filter((query, index) => sent.indexOf(query) < index) };
}

for (const { path, ...options } of [
  { path: '/', viewport: PHONE },
  { path: '/', viewport: TABLET },
  { path: '/transactions' },
  { path: '/accounts' },
  { path: '/budget' },
  { path: '/goals' },
  { path: '/transactions', householdOptions: { sample: false } },
]) {
  // The options go into the title because some paths occur twice, and the tests would otherwise
  // share a name.
  test.describe(`with ${JSON.stringify(options)}`, () => {
    test.use(options);

    test(`a start at ${path} sends each query once`, async ({ app, page }) => {
      const { sent, getRepeated } = watchQueries(page);
      const isListening = untilListening(page);
      await app.open(path);
      await isListening;
      await page.waitForTimeout(SETTLE_MS);
      // Guards against an empty list, which would have no repeats either.
      expect(sent).toContain('Common_LegacyGoalsMigrationQuery');
      expect(getRepeated()).toEqual([]);
    });
  });
}
