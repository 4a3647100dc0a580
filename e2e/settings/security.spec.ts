/*
 * Changes how a household signs in, by email, password or authenticator, and then proves each
 * change by signing in again. The tests share one shape: open Security, make mistakes or changes
 * there, restart the app, and try the sign-in with what should now work or fail. The restart comes
 * before the proof, so a change that lived only in the open page would not pass. Server errors
 * that a test provokes on purpose are allowed by a pattern at its start.
 */
import type { Page } from '@playwright/test';
import { TOTP } from 'otpauth';
import { expectSignedIn, expectWelcome, newAddress, openSignIn, signOut, submitSignIn } from '../auth/auth.helpers.ts';
import { expect, test } from '../testing/fixtures.ts';
import { button, expectAlert, field, heading } from '../testing/page.ts';
import { openSettings } from './settings.helpers.ts';

const openSecurity = (page: Page) => openSettings(page, 'Security');

test('a new email and a new password let the member in from then on', async ({
  app,
  page,
  household,
  controls,
  allowConsoleError,
}) => {
  // The wrong password and the wrong code make the server answer 400, which the browser logs as a
  // console error.
  allowConsoleError(/400 \(Bad Request\)/);
  const [email, password] = [newAddress(), 'tide-pool-42'];
  await app.open();
  await openSecurity(page);

  await button(page, /^Email/).click();
  await field(page, 'New email').fill(email);
  // The first save has two mistakes, this address and the guessed password, and only the address
  // is expected to be named. Once it is mended, the same guess brings up the password message.
  await field(page, 'Confirm new email').fill('other@example.com');
  await field(page, 'Current password').fill('a-guess-1');
  await button(page, 'Save').click();
  await expect(page.getByText('Does not match New Email')).toBeVisible();
  await field(page, 'Confirm new email').fill(email);
  await button(page, 'Save').click();
  await expect(page.getByText('This password is incorrect.')).toBeVisible();
  await field(page, 'Current password').fill(household.password);
  await button(page, 'Save').click();

  await field(page, 'Code').fill('12');
  await button(page, 'Save').click();
  await expectAlert(page, 'This code is incorrect or has expired.');
  // Focus has to return to the button that led to the alert, so that keyboard users keep their
  // place.
  await expect(button(page, 'Save')).toBeFocused();
  await button(page, 'Resend code').click();
  await expectAlert(page, `Code sent to ${email}`);
  // The code is looked up under the new address, which shows that the mail went there. If there
  // were none, the empty text would be refused and the test would stop at the next check.
  await field(page, 'Code').fill((await controls.mails(email))[0]?.code ?? '');
  await button(page, 'Save').click();
  await expect(button(page, `Email ${email}`)).toBeVisible();

  await button(page, 'Change password').click();
  // Still the old password: the change of email leaves it as it is.
  await field(page, 'Current Password').fill(household.password);
  await field(page, 'New Password').fill(password);
  await field(page, 'Confirm Password').fill(password);
  await button(page, 'Submit').click();
  await expectAlert(page, 'Password Updated!');
  await expect(heading(page, 'Security')).toBeVisible();
  await app.expectAccessible();

  await app.restart();
  await page.goto('/');
  await signOut(page);
  await button(page, 'Sign in').first().click();
  // Signing in with both new values at once covers the two changes in a single pass.
  await submitSignIn(page, { email, password });
  await expectSignedIn(page);
});

test('an authenticator that is turned on in the browser is asked for at the sign-in', async ({
  app,
  page,
  household,
  allowConsoleError,
}) => {
  allowConsoleError(/403 \(Forbidden\)/);
  await app.open();
  await openSecurity(page);
  await button(page, 'Multi-factor authentication Off').click();
  // The authenticator is set up in a second browser page. The wait for it has to be in place
  // before the click that opens it.
  const opened = page.waitForEvent('popup');
  await button(page, /^Open 127/).click();
  const web = await opened;
  await web.getByLabel('Email').fill(household.email);
  await web.getByLabel('Password').fill(household.password);
  await web.getByRole('button', { name: 'Continue' }).click();
  // The link holds the shared secret as a query parameter, so the test can make codes as a phone
  // would. If the link has no address, `new URL('')` throws right here.
  const address = await web.getByRole('link', { name: 'Open your authenticator app' }).getAttribute('href');
  const secret = new URL(address ?? '').searchParams.get('secret') ?? '';
  await web.getByLabel('Code').fill(new TOTP({ secret }).generate());
  await web.getByRole('button', { name: 'Turn on' }).click();
  await expect(web.getByRole('listitem')).toHaveCount(8);
  await web.close();

  await button(page, 'Back').click();
  // The settings screen has to notice what happened in the other page, as nothing was switched on
  // in this one.
  await expect(button(page, 'Multi-factor authentication On')).toBeVisible();
  await app.restart();
  await page.goto('/');
  await signOut(page);
  await button(page, 'Sign in').first().click();
  await submitSignIn(page, household);
  // No code is taken twice, so this is the next one.
  const code = new TOTP({ secret }).generate({ timestamp: Date.now() + 30_000 });
  // TOTP codes change every 30 seconds, so a code made for 30 seconds ahead belongs to the next
  // step. The sign-in has to accept one that is a step early.
  await field(page, 'Authentication Code').fill(code);
  await page.keyboard.press('Enter');
  await expectSignedIn(page);
});

test('only a confirmed deletion removes the household, and with it the sign-in', async ({
  app,
  page,
  household,
  controls,
  allowConsoleError,
}) => {
  allowConsoleError(/401|400/);
  await app.open();
  await openSecurity(page);
  const support = page.getByRole('switch', { name: 'Let support see your account' });
  await support.click();
  await expect(page.getByText(/can look into your account until/)).toBeVisible();

  await button(page, 'Delete household').click();
  await expectAlert(page, 'Delete your whole household?', 'Cancel');
  // One refusal is set up for the first confirmed try. The next try goes through without any
  // reset, so the refusal covers a single request.
  await controls.refuse('Common_DeleteHousehold', { message: 'Not today.' });
  await button(page, 'Delete household').click();
  await expectAlert(page, 'cannot be undone', 'Delete household');
  // A confirmed deletion still needs this second approval, on the failed try as well as on the one
  // that works.
  await expectAlert(page, 'stands in for biometrics', 'Pass');
  await expectAlert(page, 'Error deleting household');
  await button(page, 'Delete household').click();
  await expectAlert(page, 'cannot be undone', 'Delete household');
  await expectAlert(page, 'stands in for biometrics', 'Pass');
  await expectAlert(page, 'Your household has been deleted.');
  await expectWelcome(page);

  await app.restart();
  await openSignIn(page);
  // The old credentials have to fail now, which shows that the sign-in went with the household.
  await submitSignIn(page, household);
  await expectAlert(page, 'The email or password is incorrect.');
});
