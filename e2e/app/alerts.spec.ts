import type { Page } from '@playwright/test';
import { readToken } from '../auth/auth.helpers.ts';
import { expect, test } from '../testing/fixtures.ts';

test.use({ householdOptions: { sample: false } });

/** Refuses the next GraphQL request, whichever it is. */
const refuseNextRequest = (page: Page, code: string, message = '') =>
  page.route('**/graphql', (route) => route.fulfill({ json: { errors: [{ message, extensions: { code } }] } }), {
    times: 1,
  });

test('an alert holds the focus, Escape cancels it, and its buttons act', async ({ app, page }) => {
  const alert = page.getByRole('alertdialog');
  const signUp = alert.getByRole('button', { name: 'Sign up for Quorvan' });
  await refuseNextRequest(page, 'DEMO_HOUSEHOLD_ACTION_BLOCKED');
  await app.open();

  await expect(signUp).toBeFocused();
  await page.keyboard.press('Tab');
  await expect(alert.getByRole('button', { name: 'Cancel' })).toBeFocused();
  await page.keyboard.press('Tab');
  await expect(signUp).toBeFocused();
  await app.expectAccessible();

  await page.keyboard.press('Escape');
  await expect(alert).toBeHidden();
  expect(await readToken(page)).not.toBeNull();

  // The page that is left would still send requests, and have the refusal for itself.
  const address = page.url();
  await page.goto('about:blank');
  await refuseNextRequest(page, 'DEMO_HOUSEHOLD_ACTION_BLOCKED');
  // What is still under way when somebody signs out is refused, which the browser notes as an error.
  await page.goto(address, { waitUntil: 'networkidle' });
  await signUp.click();
  await expect.poll(() => readToken(page)).toBeNull();
});

test('a blocked household is signed out, and the alert outlives the change of root', async ({ app, page }) => {
  await refuseNextRequest(page, 'SUSPICIOUS_HOUSEHOLD_BLOCKED', 'This household is blocked.');
  await app.open();

  const alert = page.getByRole('alertdialog', { name: 'This household is blocked.' });
  await expect(alert).toBeVisible();
  await expect.poll(() => readToken(page)).toBeNull();
  await alert.getByRole('button', { name: 'OK' }).click();
  await expect(alert).toBeHidden();
});
