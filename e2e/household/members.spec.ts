/*
 * Follows two ways into a household, from the invitation to the removal. The partner test runs two
 * browser contexts against one server and moves between them, so that a change by one member has
 * to reach the other. The advisor test needs no second browser, as it judges the access by the
 * status that the mailed link answers with.
 */
import type { Page } from '@playwright/test';
import { expectWelcome } from '../auth/auth.helpers.ts';
import { expect, test } from '../testing/fixtures.ts';
import { button, expectAlert, field } from '../testing/page.ts';
import { join } from './members.helpers.ts';

/**
 * The Save button going away is the sign that the form is done. Returning at the click would let
 * the next navigation or restart overtake the save.
 */
async function changeHousehold(page: Page, name: string, value: string) {
  await page.goto('/settings/household');
  await field(page, name).fill(value);
  await button(page, 'Save').click();
  await expect(button(page, 'Save')).toBeHidden();
}

test('a partner is invited, joins by the mailed link, shares the household, and is removed', async ({
  app,
  page,
  browser,
  server,
  controls,
  allowConsoleError,
}) => {
  const email = 'robin.lee@example.com';
  await app.open('/settings/members');
  await button(page, 'Invite member').click();
  await page.getByRole('radio', { name: 'Partner' }).click();
  await field(page, 'Email').fill(email);
  await button(page, 'Send invite').click();
  await expect(page.getByRole('heading', { name: 'Invite sent' })).toBeVisible();
  await expect(page.getByText('Open the mailbox')).toBeVisible();
  await app.expectAccessible();
  await button(page, 'Close').last().click();
  await expect(page.getByText(email)).toBeVisible();

  // A new context shares no cookies or storage with page, so the partner starts without the first
  // member's session.
  const context = await browser.newContext({ baseURL: server.url, viewport: { width: 390, height: 844 } });
  const partner = await context.newPage();
  await join(partner, (await controls.mails(email))[0]?.link ?? '', email);
  await changeHousehold(partner, 'Name', 'Morgan & Lee');
  // The name is saved before the restart and read after it, and the other member saves the city in
  // between. Both values have to be there in both browsers.
  await app.restart();
  await changeHousehold(page, 'City', 'Salem');
  await page.goto('/settings/household');
  await expect(field(page, 'Name')).toHaveValue('Morgan & Lee');
  await partner.goto('/settings/household');
  await expect(field(partner, 'City')).toHaveValue('Salem');

  await page.goto('/settings/members');
  await button(page, 'Edit Robin Lee').click();
  await expect(page.getByText('Partner', { exact: true })).toBeVisible();
  await button(page, 'Remove from household').click();
  // The member is called Robin Lee, so typing the name in lower case shows that the confirmation
  // ignores case.
  await field(page, 'Robin Lee').fill('robin lee');
  // The button that asked for the removal has the same label, so the later one in the document is
  // taken.
  await button(page, 'Remove from household').last().click();
  await expect(page.getByText('Robin Lee was removed from your household')).toBeVisible();

  await partner.goto('/accounts');
  await expectWelcome(partner);
  await context.close();
  allowConsoleError(/401/);
});

test('an advisor is let in for a while, and shut out again', async ({ app, page, controls }) => {
  await app.open('/settings/members');
  await button(page, 'Invite financial professional').click();
  await field(page, 'Email').fill('advisor@example.com');
  await button(page, 'Send Invite').click();
  await expect(page.getByRole('heading', { name: 'Invite sent' })).toBeVisible();
  const link = (await controls.mails('advisor@example.com'))[0]?.link ?? '';
  expect((await page.request.get(link)).status()).toBe(200);

  await button(page, 'Close').last().click();
  await button(page, 'Revoke the access of advisor@example.com').click();
  // Cancelling comes first to show that the question alone revokes nothing: the link still answers
  // 200, and 410 only after the second round.
  await expectAlert(page, /revoke advisor@example.com's access/, 'Cancel');
  expect((await page.request.get(link)).status()).toBe(200);
  await button(page, 'Revoke the access of advisor@example.com').click();
  await expectAlert(page, /revoke advisor@example.com's access/, 'Revoke');
  await expect(page.getByText('advisor@example.com')).toBeHidden();
  expect((await page.request.get(link)).status()).toBe(410);
});
