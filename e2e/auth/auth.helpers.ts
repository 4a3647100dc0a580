import { randomUUID } from 'node:crypto';
import type { Page } from '@playwright/test';
import { createControls } from '../testing/controls.ts';
import { expect, type Fixtures } from '../testing/fixtures.ts';
import { button, expectAlert, field } from '../testing/page.ts';

export const readToken = (page: Page) => page.evaluate(() => localStorage.getItem('credentials:userToken'));

export const newAddress = () => `new.${randomUUID().slice(0, 8)}@example.com`;

export const expectWelcome = (page: Page) =>
  expect(page.getByRole('heading', { name: 'All your money, in one calm place' })).toBeVisible();

export const expectSignedIn = (page: Page) =>
  expect(page.getByRole('button', { name: /Open menu|Hide sidebar/ })).toBeVisible();

/** From any screen with the menu button. */
export async function signOut(page: Page) {
  await button(page, 'Open menu').click();
  await button(page, 'Settings').click();
  await button(page, 'Sign out').click();
  await expectAlert(page, 'Sign out?', 'Sign out');
  await expectWelcome(page);
}

/** Opens the app signed out, and gives the controls of its device. */
export async function openWelcome(page: Page) {
  const [request] = await Promise.all([page.waitForRequest(/app-loaded/, { timeout: 0 }), page.goto('/')]);
  await expectWelcome(page);
  return createControls(new URL(page.url()).origin, { deviceId: request.headers()['device-uuid'] ?? '' });
}

export async function openSignIn(page: Page) {
  const controls = await openWelcome(page);
  await button(page, 'Sign in').first().click();
  await expect(field(page, 'Password')).toBeVisible();
  return controls;
}

export async function submitSignIn(page: Page, { email, password }: { email: string; password: string }) {
  await field(page, 'Email').fill(email);
  await field(page, 'Password').fill(password);
  await field(page, 'Password').press('Enter');
}

/** From the welcome screen to the code step. */
export async function beginSignUp(page: Page, email: string) {
  await button(page, 'Sign up with email').click();
  await field(page, 'Email').fill(email);
  await button(page, 'Continue').click();
  await expect(field(page, 'Verification code input')).toBeFocused();
}

export async function enterSignUpCode(page: Page, code = '') {
  await field(page, 'Verification code input').fill(code);
  await button(page, 'Verify email').click();
}

/** From a fresh start up to the survey, with the code from the mailbox page. */
export async function signUpByEmail(page: Page, server: { url: string }) {
  const account = { email: newAddress(), password: 'quiet-harbour-7' };
  await openWelcome(page);
  await beginSignUp(page, account.email);

  const mailbox = await page.context().newPage();
  await mailbox.goto(`${server.url}/mailbox?to=${account.email}`);
  const code = await mailbox
    .getByText(/^\d{6}$/)
    .first()
    .innerText();
  await mailbox.close();

  await enterSignUpCode(page, code);
  await field(page, 'Password').fill(account.password);
  await Promise.all([page.waitForResponse(/signup\/finish/), button(page, 'Create account').click()]);
  return account;
}

/** Presses a provider's button and answers its stand-in. */
export async function continueWithProvider(page: Page, provider: 'Apple' | 'Google', email: string) {
  await button(page, `Continue with ${provider}`).click();
  const input = page.getByRole('dialog').getByRole('textbox', { name: 'Email' });
  await input.fill(email);
  await Promise.all([page.waitForResponse(/auth\/providers/), input.press('Enter')]);
}

/** Gets the password wrong as often as it takes to bring up the bot check. */
export async function failLogIns(page: Page, username: string) {
  for (let tries = 0; tries < 5; tries++) {
    await page.request.post('/auth/login/', { data: { username, password: 'a-guess-1' } });
  }
}

export async function answerBotCheck(page: Page, { offBy = 0 } = {}) {
  const input = field(page, /^What is/);
  const terms = (await input.getAttribute('aria-label'))?.match(/\d+/g) ?? [];
  await input.fill(String(terms.reduce((sum, term) => sum + Number(term), offBy)));
  await input.press('Enter');
}

/** Ends the member's sign-in on the server while they fill in a merchant's name, and lets the app find out. */
export async function endSessionInForm(page: Page, app: Fixtures['app'], { user }: Fixtures['household']) {
  await app.open('/settings/merchants');
  await page.getByRole('searchbox', { name: 'Search' }).fill('metro valley');
  await button(page, /^Metro Valley Transit/).click();
  await field(page, 'Name').fill('Quince Orchard');
  await page.request.post('/auth/logout/', { headers: { authorization: `Token ${user.token}` } });
  const title = page.getByRole('heading', { name: 'Your session has ended' });
  // Something else that the app asks may be refused first.
  await expect(async () => {
    if (await title.isHidden()) await button(page, 'Save').click({ timeout: 1000 });
  }).toPass();
  await expect(title).toBeVisible();
}

/** Switches the lock on in the stored state of a signed-in app, and starts the app again. */
export async function enableAppLock(page: Page) {
  await expectSignedIn(page);
  // A page of the same origin on which the app doesn't run, and so can't write over the change.
  await page.goto('/mailbox');
  await page.evaluate(() => {
    const record = JSON.parse(localStorage.getItem('persist:root') ?? '') as object;
    const appSettings = JSON.stringify({ isLocalAuthenticationEnabled: true });
    localStorage.setItem('persist:root', JSON.stringify({ ...record, appSettings }));
  });
  await page.goto('/');
}

/** Sends the app to the background, or brings it back. */
export const setVisibility = (page: Page, value: 'hidden' | 'visible') =>
  page.evaluate((state) => {
    Object.defineProperty(document, 'visibilityState', { value: state, configurable: true });
    document.dispatchEvent(new Event('visibilitychange'));
  }, value);
