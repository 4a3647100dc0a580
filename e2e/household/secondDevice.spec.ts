/*
 * Lets a partner join from a second device that reaches the server over plain http, and follows
 * what this member sees as the household changes, is left or is deleted. The partner fixture joins
 * by the mailed link, hands the page to the test and checks afterwards that the page threw no
 * errors. Changes are then made through the other member's session, and the partner's open page
 * has to show them.
 */
import type { Page } from '@playwright/test';
import { expectWelcome, newAddress } from '../auth/auth.helpers.ts';
import { chooseInstitution, connect } from '../linking/linking.helpers.ts';
import { createControls } from '../testing/controls.ts';
import { expect, test as base, PHONE } from '../testing/fixtures.ts';
import { button, expectAlert, field, heading } from '../testing/page.ts';
import { startServer } from '../testing/server.ts';
import { invite, join, leaveHousehold, untilListening } from './members.helpers.ts';

/** Leads to this machine, but as for any other device, browsers hold its pages for insecure. */
const ADDRESS = '192.168.7.20';

const test = base.extend<{ partner: Page }>({
  ownServer: [
    async ({}, use) => {
      // Started once for each worker and stopped when the worker is done with it, so tests in the
      // same worker share it.
      const server = await startServer({ QUORVAN_RECEIPT_ADDRESS: 'receipts@home.example' });
      await use(server);
      await server.stop();
    },
    { scope: 'worker' },
  ],
  launchOptions: {
    executablePath: process.env.QUORVAN_BROWSER,
    args: [`--host-resolver-rules=MAP ${ADDRESS} 127.0.0.1`],
  },

  /** Somebody who has joined from a device of their own, over plain http. */
  async partner({ browser, server, app, controls }, use) {
    // Swaps the host and keeps the port. Browsers hold a loopback address for secure even over
    // http, so another host is needed, and the resolver rule leads it back to this machine.
    const baseURL = server.url.replace('127.0.0.1', ADDRESS);
    const context = await browser.newContext({ baseURL, viewport: PHONE });
    const page = await context.newPage();
    const errors: string[] = [];
    // Listens before joining, so errors on the way in count as well. They are compared once the
    // test is over. Other tabs of the context are not covered.
    page.on('pageerror', (error) => errors.push(error.stack ?? error.message));
    const email = newAddress();
    await join(page, await invite(app, controls, email), email);
    // Guards the premise of these tests. In a secure context the browser would offer its clipboard
    // and camera interfaces, and the ways around them would go untested.
    expect(await page.evaluate(() => isSecureContext)).toBe(false);
    await use(page);
    await context.close();
    expect(errors).toEqual([]);
  },
});

test('a partner joins by the mailed link over plain http, uses every tab, and leaves', async ({ partner, server }) => {
  for (const [tab, content] of [
    ['Accounts', button(partner, /^Joint Checking/)],
    ['Transactions', button(partner, /Greenleaf Market|Harvest & Pine/).first()],
    ['Reports', partner.getByText('Total income')],
    ['Budget', partner.getByRole('button', { name: /Groceries/ }).first()],
    ['Dashboard', partner.getByText(/^Good \w+, Robin/)],
  ] as const) {
    await partner.getByRole('tab', { name: tab }).click();
    await expect(content).toBeVisible();
  }

  await partner.goto('/settings/scanned-receipts');
  // The browser withholds its asynchronous clipboard interface from insecure pages, so the copy
  // has to succeed by other means.
  await button(partner, 'Copy address').click();
  await expect(partner.getByText('Address copied')).toBeVisible();
  await partner.goto('/scan-receipt');
  await expect(partner.getByText(/only at https addresses/)).toBeVisible();

  const otherTab = await partner.context().newPage();
  // The wait starts together with the navigation, since a request sent during loading would be
  // missed by a wait that began after it. Its headers are needed further down.
  const [request] = await Promise.all([otherTab.waitForRequest(/app-loaded/), otherTab.goto('/dashboard')]);
  await expect(otherTab.getByText(/^Good \w+, Robin/)).toBeVisible();
  await leaveHousehold(partner, 'Robin Lee');
  const farewell = partner.getByText('You were successfully removed from the household');
  await expect(farewell).toBeVisible();
  // The message must outlast whatever the page still does after leaving, so it is looked at again
  // four seconds later.
  await partner.waitForTimeout(4000);
  await expect(farewell).toBeVisible();
  await expectWelcome(partner);
  await expect(partner.getByText(/Sign in again/)).toBeHidden();
  // This tab took no part in leaving and is not reloaded, so it has to find out by itself.
  await expect(otherTab.getByText(/You have left your household.*sign up/)).toBeVisible();
  // Bound to the device id that the other tab sent with its own request, so the flags are set for
  // the device that this tab runs on.
  const device = createControls(server.url, { deviceId: request.headers()['device-uuid'] ?? '' });
  // Either flag alone must change the advice, so each is switched off again before the next one is
  // tried. The text follows both ways without a reload.
  for (const flag of ['limit-signups', 'block-signups-with-message']) {
    await device.setFlag(flag, 'on');
    await expect(otherTab.getByText(/You have left your household.*ask whoever runs this server/)).toBeVisible();
    await device.setFlag(flag, 'off');
    await expect(otherTab.getByText(/You have left your household.*sign up/)).toBeVisible();
  }
});

test('what another member changes shows on the screen that is open', async ({ partner, app }) => {
  // Begun before the page opens, so that the start of the listening cannot be missed, and awaited
  // before the tag is added, so that the change arrives while somebody listens.
  const isListening = untilListening(partner);
  await partner.goto('/settings/tags');
  await expect(partner.getByText('Vacation')).toBeVisible();
  await isListening;
  await app.graphql('mutation { createTransactionTag(input: { name: "Kayak", color: "#2c73ba" }) { tag { id } } }');
  await expect(partner.getByText('Kayak')).toBeVisible();
});

test('what another member changes while nobody listens shows as well', async ({ partner, app }) => {
  // Does nothing until the page has opened its socket. Each later connection replaces it, so it
  // closes the latest one.
  let cutLine = () => Promise.resolve();
  // Has to be in place before the page is opened, as sockets opened earlier are not routed. The
  // connection to the server keeps messages passing until the cut.
  await partner.routeWebSocket('**/subscriptions', (socket) => {
    socket.connectToServer();
    cutLine = () => socket.close();
  });
  const addTag = (name: string) =>
    app.graphql(
      'mutation ($name: String!) { createTransactionTag(input: { name: $name, color: "#2c73ba" }) { tag { id } } }',
      { name },
    );

  await partner.goto('/settings/tags');
  await expect(partner.getByText('Vacation')).toBeVisible();
  await addTag('Kayak');
  await expect(partner.getByText('Kayak')).toBeVisible();

  await cutLine();
  // Added after the cut and without a reload, so the page has to catch up on its own.
  await addTag('Canoe');
  await expect(partner.getByText('Canoe')).toBeVisible();
});

test('a bank is linked over plain http, and whose household is deleted reads what happened', async ({
  partner,
  app,
  page,
}) => {
  await partner.goto('/accounts');
  await button(partner, 'Link account').click();
  await chooseInstitution(partner, 'Marigold');
  await connect(partner);
  await partner.goto('/settings/tags');
  await button(partner, /^Vacation/).click();
  // Left unsaved on purpose, so that the household is deleted while the partner is in the middle
  // of a change.
  await field(partner, 'Name').fill('Trips');

  await app.open('/dashboard');
  await button(page, 'Open menu').click();
  await button(page, 'Settings').click();
  await button(page, 'Security').click();
  await button(page, 'Delete household').click();
  // The warning, the check of the person and the notice come one after another, and the deletion
  // goes on only as each is answered.
  await expectAlert(page, /for every member/, 'Delete household');
  await expectAlert(page, 'stands in for biometrics', 'Pass');
  await expectAlert(page, 'Your household has been deleted.');
  // The form may have heard of it by itself, and be gone.
  await button(partner, 'Save')
    .click({ timeout: 5000 })
    .catch(() => undefined);
  // Holds for both courses, whether the press on Save met the deleted household or the form was
  // gone before it. The reason has to stand on the welcome screen itself, with no alert left over
  // it.
  await expectWelcome(partner);
  await expect(partner.getByText(/admin deleted it/)).toBeVisible();
  await expect(partner.getByRole('alertdialog')).toBeHidden();
  await expect(heading(page, 'All your money, in one calm place')).toBeVisible();
});
