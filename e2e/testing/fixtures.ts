import { AxeBuilder } from '@axe-core/playwright';
import { test as base, expect, type Page, type Request } from '@playwright/test';
import { mapValues } from 'es-toolkit';
import { createControls } from './controls.ts';
import { fillAsTyped, leaveColors } from './firefox.ts';
import { startServer, type Server } from './server.ts';

export { expect };

/** Otherwise a flow runs on the code as it is, by `npm run flow`. */
export const isOnBuild = !process.env.QUORVAN_APP_PROXY;

export const PHONE = { width: 390, height: 844 };
export const TABLET = { width: 1024, height: 768 };

export interface HouseholdOptions {
  /** With the sample household's accounts and history; otherwise empty, as after a sign-up. */
  sample?: boolean;
  transactions?: number;
  accounts?: number;
  years?: number;
  demo?: boolean;
  /** With goals of the kind that came before savings goals. */
  earlierGoals?: boolean;
  seed?: number;
}

export interface Household {
  householdId: string;
  email: string;
  password: string;
  user: { id: string; token: string };
}

export async function createHousehold(
  server: Server,
  options: HouseholdOptions & { likeness?: string },
): Promise<Household> {
  const response = await fetch(`${server.url}/test/households`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify(options),
  });
  if (!response.ok) throw new Error(`No household was made: ${await response.text()}`);
  return (await response.json()) as Household;
}

/** Leaves in the browser's storage what a sign-in leaves there. It happens once, so a later sign-out survives a reload. */
async function signIn(page: Page, { user: { token, ...user } }: Household, hasAppLock: boolean) {
  const slices = {
    user,
    appSettings: { isLocalAuthenticationEnabled: hasAppLock },
    _persist: { version: 2, rehydrated: true },
  };
  await page.addInitScript(
    ([token, stored]) => {
      if (window !== window.top || !location.protocol.startsWith('http') || localStorage.getItem('flows:signedIn'))
        return;
      localStorage.setItem('flows:signedIn', 'true');
      localStorage.setItem('credentials:userToken', token);
      localStorage.setItem('persist:root', stored);
    },
    [token, JSON.stringify(mapValues(slices, (slice) => JSON.stringify(slice)))] as const,
  );
}

/** Gives the writes that the page has sent, and that have no answer yet. */
function followWrites(page: Page) {
  const underWay = new Set<Request>();
  page.on('request', (request) => request.headers()['idempotency-key'] && underWay.add(request));
  page.on('requestfinished', (request) => underWay.delete(request));
  page.on('requestfailed', (request) => underWay.delete(request));
  // Nobody hears any more of those that an earlier page has sent.
  page.on('domcontentloaded', () => underWay.clear());
  return underWay;
}

function createApp(page: Page, server: Server, household: Household, hasAppLock: boolean) {
  const writes = followWrites(page);
  return {
    /** Opens the app signed in and past its lock, at a link such as "/accounts". */
    async open(path = '/') {
      await signIn(page, household, hasAppLock);
      await page.goto(path);
      if (hasAppLock) await page.getByRole('button', { name: 'Pass' }).click();
    },

    /** Asks the API as the signed-in member, to prepare or to check what no screen shows. */
    async graphql<Data>(query: string, variables?: Record<string, unknown>): Promise<Data> {
      const response = await fetch(`${server.url}/graphql`, {
        method: 'POST',
        headers: { 'content-type': 'application/json', authorization: `Token ${household.user.token}` },
        body: JSON.stringify({ query, variables }),
      });
      const { data, errors } = (await response.json()) as { data: Data; errors?: unknown };
      expect(errors).toBeUndefined();
      return data;
    },

    /** Kills the server, starts it again and reloads the page: what is still there was really kept. */
    async restart() {
      // A screen shows a change before it is saved, and what the server hasn't done yet would end with it.
      await expect.poll(() => writes.size, 'writes without an answer').toBe(0);
      const address = page.url();
      // Closing a screen may still be on its way back in the history, which would bring up the app again.
      for (let turn = 0; turn < 2; turn++) await page.goto('about:blank');
      await server.restart();
      await page.goto(address);
    },

    async expectAccessible() {
      const findViolations = async () => {
        const { violations } = await new AxeBuilder({ page }).analyze();
        const serious = violations.filter(({ impact }) => impact === 'serious' || impact === 'critical');
        return serious.map(({ id, nodes }) => [id, nodes.map(({ html }) => html)]);
      };
      // Text that is still fading in lacks contrast, so only what remains at a second look counts.
      const found = await findViolations();
      expect(found.length > 0 ? await findViolations() : found).toEqual([]);
    },
  };
}

export type App = ReturnType<typeof createApp>;

export interface Fixtures {
  /** What the flow's household starts with: `test.use({ householdOptions: { sample: false } })`. */
  householdOptions: HouseholdOptions;
  household: Household;
  /** Whether the app asks for the device's consent, at the start and on each return to it. */
  hasAppLock: boolean;
  /** Fails, refuses or delays the household's next requests, and sets its flags and its clock. */
  controls: ReturnType<typeof createControls>;
  app: App;
  /** Any console error fails the flow, unless the flow has said that it provokes it. */
  allowConsoleError: (pattern: RegExp) => void;
}

export const test = base.extend<Fixtures & { server: Server }, { ownServer: Server }>({
  browser: [
    async ({ browser, browserName }, use) => {
      if (browserName === 'firefox') leaveColors(browser);
      await use(browser);
    },
    { scope: 'worker' },
  ],
  context: async ({ context, browserName }, use) => {
    if (browserName === 'firefox') await fillAsTyped(context);
    await use(context);
  },
  ownServer: [
    async ({}, use) => {
      const server = await startServer();
      await use(server);
      await server.stop();
    },
    { scope: 'worker' },
  ],
  server: ({ ownServer }, use) => use(ownServer),
  baseURL: ({ server }, use) => use(server.url),
  householdOptions: [{ sample: true, transactions: 300 }, { option: true }],
  household: async ({ server, householdOptions }, use, { titlePath, repeatEachIndex }) => {
    // So a flow sees the same bank in each run.
    const likeness = [...titlePath, repeatEachIndex].join(' ');
    await use(await createHousehold(server, { ...householdOptions, likeness }));
  },
  controls: ({ server, household: { householdId } }, use) => use(createControls(server.url, { householdId })),
  hasAppLock: [false, { option: true }],
  app: ({ page, server, household, hasAppLock }, use) => use(createApp(page, server, household, hasAppLock)),

  allowConsoleError: [
    async ({ page }, use) => {
      // Firefox tells so of a font that was still on its way when the page was left.
      const allowed = [/^downloadable font: download failed.* status=2152398850/];
      const errors: string[] = [];
      page.on('console', (message) => message.type() === 'error' && errors.push(message.text()));
      page.on('pageerror', (error) => errors.push(error.stack ?? error.message));
      await use((pattern) => void allowed.push(pattern));
      expect(
        errors.filter((text) => !allowed.some((pattern) => pattern.test(text))),
        'console errors',
      ).toEqual([]);
    },
    { auto: true },
  ],
});
