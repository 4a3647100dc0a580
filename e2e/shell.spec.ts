/*
 * Drives the app through the states of its outer frame: drawer or split view, offline screen,
 * forced update, and the cleaning of the opening address. The tests open the app through the `app`
 * fixture, then alter the viewport, the network or a flag, and wait for what appears without
 * loading the page again.
 */
import { expect, PHONE, TABLET, test } from './support/fixtures.ts';

test('the window decides between drawer and split view, and either offers to sign out', async ({ app, page }) => {
  await app.open();
  const signOut = page.getByRole('button', { name: 'Sign out' });
  await expect(page.getByRole('button', { name: 'Open menu' })).toBeVisible();
  // Role locators skip what is hidden from accessibility, so a count of zero also holds for a
  // button that is in the document but hidden.
  await expect(signOut).toHaveCount(0);
  await app.expectAccessible();

  await page.setViewportSize(TABLET);
  await expect(signOut).toBeVisible();
  await page.getByRole('button', { name: 'Hide sidebar' }).click();
  await expect(signOut).toHaveCount(0);
  await page.getByRole('button', { name: 'Show sidebar' }).click();
  await expect(signOut).toBeVisible();

  await page.setViewportSize(PHONE);
  await page.getByRole('button', { name: 'Open menu' }).click();
  await app.expectAccessible();
  await signOut.click();
  // With hidden elements included, zero means that the tab bar is gone, not merely covered by the
  // drawer.
  await expect(page.getByRole('tablist', { name: 'Main', includeHidden: true })).toHaveCount(0);
  await expect.poll(() => page.evaluate(() => localStorage.getItem('credentials:userToken'))).toBeNull();
});

test('a lost connection shows the offline screen, and its return brings the app back', async ({
  app,
  page,
  allowConsoleError,
}) => {
  allowConsoleError(/ERR_INTERNET_DISCONNECTED|WebSocket/);
  await app.open();
  await expect(page.getByRole('tablist', { name: 'Main' })).toBeVisible();

  await page.context().setOffline(true);
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(page.getByRole('heading', { name: 'No Internet Connection' })).toBeVisible();
  await page.context().setOffline(false);
  await expect(page.getByRole('tablist', { name: 'Main' })).toBeVisible();
});

test('the forced update appears without a reload and cannot be left', async ({ app, page, controls }) => {
  await app.open();
  await expect(page.getByRole('tablist', { name: 'Main' })).toBeVisible();

  await controls.setFlag('force-version-update', 'on');
  const heading = page.getByRole('heading', { name: 'App update required' });
  await expect(heading).toBeVisible();
  await app.expectAccessible();
  await page.keyboard.press('Escape');
  await page.goBack();
  await page.setViewportSize(TABLET);
  // Waits until the split view stands behind the dialog, so that the click below meets the new
  // layout. The dialog hides the button from accessibility, hence `includeHidden`.
  await expect(page.getByRole('button', { name: 'Hide sidebar', includeHidden: true })).toBeAttached();
  await page.mouse.click(10, 10);
  await expect(heading).toBeVisible();
  // The change of layout must not have put a second dialog beside the first.
  await expect(page.getByRole('dialog', { includeHidden: true })).toHaveCount(1);
});

test('the address that the page was opened with does not stay in the history', async ({ app, page }) => {
  await app.open('/no-such-screen?token=secret');
  await expect(page.getByRole('tablist', { name: 'Main' })).toBeVisible();
  // The whole address has to match, so the query must be gone along with the path.
  await expect(page).toHaveURL('/');
});
