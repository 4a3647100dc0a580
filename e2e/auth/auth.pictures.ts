/*
 * Brings the app to a chosen moment of signing in, signing up, resetting a password, locking or
 * being invited, and hands that moment to picture under a name. The callbacks drive the page
 * through the shared helpers and stop where the picture is meant to be; a closing wait or a
 * half-filled field settles what is on the screen. Server state, such as a mail or an
 * authenticator, is prepared before the step that depends on it.
 */
import { button, field } from '../testing/page.ts';
import { picture } from '../testing/picture.ts';
import {
  enableAppLock,
  failLogIns,
  beginSignUp,
  continueWithProvider,
  endSessionInForm,
  enterSignUpCode,
  newAddress,
  openSignIn,
  openWelcome,
  submitSignIn,
} from './auth.helpers.ts';

const EMPTY = { sample: false };

picture('auth-welcome', ({ page }) => openWelcome(page), EMPTY);

picture('auth-sign-in', ({ page }) => openSignIn(page), EMPTY);

picture(
  'auth-authenticator',
  async ({ page, household, controls, allowConsoleError }) => {
    allowConsoleError(/403/);
    await controls.giveAuthenticator(household.email);
    await openSignIn(page);
    await submitSignIn(page, household);
    await field(page, 'Authentication Code').waitFor();
  },
  EMPTY,
);

picture(
  'auth-bot-check',
  async ({ page, household, allowConsoleError }) => {
    allowConsoleError(/403/);
    await openSignIn(page);
    // The failed log-ins come first, so that even the household's right password then meets a
    // question.
    await failLogIns(page, household.email);
    await submitSignIn(page, household);
    await field(page, /^What is/).waitFor();
  },
  EMPTY,
);

picture(
  'auth-sign-up-code',
  async ({ page }) => {
    await openWelcome(page);
    await beginSignUp(page, newAddress());
    // Three digits leave the code unfinished. They go to whatever has the focus, so the code field
    // must hold it after beginSignUp.
    await page.keyboard.type('482');
  },
  EMPTY,
);

picture(
  'auth-sign-up-password',
  async ({ page, controls }) => {
    const email = newAddress();
    await openWelcome(page);
    await beginSignUp(page, email);
    // The mail exists only once beginSignUp has asked for it, so the code is read afterwards.
    await enterSignUpCode(page, (await controls.mails(email))[0]?.code);
    await field(page, 'Password').fill('harbour77');
  },
  EMPTY,
);

picture(
  'auth-provider-confirmation',
  async ({ page }) => {
    await openSignIn(page);
    await continueWithProvider(page, 'Google', newAddress());
    await button(page, 'Sign up now').waitFor();
  },
  EMPTY,
);

picture(
  'auth-reset-password',
  async ({ page }) => {
    await page.goto('/password/reset/token');
    await field(page, 'New Password').fill('short');
    // Moving the focus on leaves the first field with a password that is too short.
    await field(page, 'Confirm Password').focus();
  },
  EMPTY,
);

picture(
  'auth-lock',
  async ({ page, app }) => {
    await app.open();
    await enableAppLock(page);
    await button(page, 'Fail').click();
  },
  EMPTY,
);

picture('auth-session-ended', async ({ page, app, household, allowConsoleError }) => {
  allowConsoleError(/401|WebSocket/);
  await endSessionInForm(page, app, household);
});

picture(
  'auth-forgot-password',
  async ({ page }) => {
    await openSignIn(page);
    await button(page, 'Forgot password?').click();
    await button(page, 'Send reset password instructions').waitFor();
  },
  EMPTY,
);

picture(
  'auth-mailbox',
  async ({ page }) => {
    const email = newAddress();
    // Posting directly puts a mail in the mailbox without going through the form.
    await page.request.post('/auth/signup/', { data: { email } });
    await page.goto(`/mailbox?to=${email}`);
  },
  EMPTY,
);

picture(
  'auth-invitation',
  async ({ page, app, controls }) => {
    const email = newAddress();
    await app.graphql(`mutation { inviteUserToHousehold(input: { email: "${email}" }) { invite { id } } }`);
    await page.goto((await controls.mails(email))[0]?.link ?? '');
    await button(page, 'Join').waitFor();
  },
  EMPTY,
);
