/*
 * Checks signing in, signing up, password links and the app lock through the real pages, and asks
 * the server directly where the screen cannot tell, as with a token that should have ended. The
 * tests read codes and links from the mails the server has sent, then type or open them as a
 * member would. The small functions at the top read the browser's storage, try a token and get a
 * new account past its first questions. Most steps depend on the one before, since a code, token
 * or link is often used a second time to show that it has ended.
 */
import type { Page } from '@playwright/test';
import { TOTP } from 'otpauth';
import { expect, test } from '../testing/fixtures.ts';
import { button, expectAlert, field } from '../testing/page.ts';
import {
  answerBotCheck,
  beginSignUp,
  continueWithProvider,
  enableAppLock,
  enterSignUpCode,
  expectSignedIn,
  expectWelcome,
  failLogIns,
  newAddress,
  openSignIn,
  openWelcome,
  readToken,
  setVisibility,
  signOut,
  signUpByEmail,
  submitSignIn,
} from './auth.helpers.ts';

const HOUR_MS = 3_600_000;
/**
 * Any alert that mentions a code matches, "We sent you a new code." included, so a test that must
 * tell such messages apart gives the full text.
 */
const WRONG_CODE = /code/i;

test.use({ householdOptions: { sample: false } });

// The browser logs every refusal.
test.beforeEach(({ allowConsoleError }) => allowConsoleError(/status of (400|403|429)/));

/**
 * Puts both storages and the history state into one string, so that a single toContain can look
 * for an email, a password or a link's token in all three.
 */
const readStorage = (page: Page) =>
  page.evaluate(() => JSON.stringify([{ ...localStorage }, { ...sessionStorage }, history.state]));
/**
 * Sends the token outside the app's own code, so the answer shows what the server thinks of it
 * whatever the page has stored: 200 while it is good, 401 once it has ended.
 */
const statusOfToken = async (page: Page, token: string | null) =>
  (await page.request.get('/users/me/', { headers: { authorization: `Token ${token}` } })).status();

/**
 * Gives a code that is sure to be wrong: 482913 leads to 111111, and 111111 itself leads to
 * 222222. A missing code counts as empty and also gives 111111.
 */
const otherCode = (code = '') => (code === '111111' ? '222222' : '111111');

/** Starts the app again once the sign-in is stored, and closes what it still asks. */
async function skipSurvey(page: Page, email: string) {
  // Both the token and the email must be stored before the reload, or the app could start again
  // without the sign-in.
  await expect.poll(() => readToken(page)).toBeTruthy();
  await expect.poll(() => readStorage(page)).toContain(email);
  await page.reload();
  // The wait begins before the click, because a quick answer could otherwise arrive before anyone
  // listens for it.
  const closed = page.waitForResponse(
    (response) => !!response.request().postData()?.includes('SetOnboardingCompleted'),
  );
  await button(page, 'Close').click();
  // finished() holds on until the body has arrived too, so that a following sign-out or page load
  // does not cut the request off.
  await (await closed).finished();
  await expectSignedIn(page);
}

/**
 * A missing code becomes an empty string, which clears the field, so the test then fails on what
 * the page says and not on a type error.
 */
async function verify(page: Page, label: string, code = '') {
  await field(page, label).fill(code);
  await button(page, 'Verify').click();
}

test.describe('signing in', () => {
  test('by password lasts over a restart, and signing out ends the token', async ({ page, app, household }) => {
    await openWelcome(page);
    await app.expectAccessible();
    await button(page, 'Sign in').last().click();
    await expect(field(page, 'Email')).toHaveAttribute('autocomplete', 'username');
    await expect(page.locator('form input[type=password]')).toHaveAttribute('autocomplete', 'current-password');
    await app.expectAccessible();

    // The spread keeps the right email and replaces the password alone, so the refusal can only be
    // about the password.
    await submitSignIn(page, { ...household, password: 'not-the-one-1' });
    await expectAlert(page, 'The email or password is incorrect.');
    await button(page, 'Show password').click();
    // Showing the password changes the type of the input, so none of type password may be left,
    // while the typed text has to survive the change.
    await expect(page.locator('input[type=password]')).toHaveCount(0);
    await expect(field(page, 'Password')).toHaveValue('not-the-one-1');

    await submitSignIn(page, household);
    await expectSignedIn(page);
    // Waiting for the email first proves that the sign-in has been written. Without that, the
    // check for the password could pass on storage that is still empty.
    await expect.poll(() => readStorage(page)).toContain(household.email);
    expect(await readStorage(page)).not.toContain(household.password);
    await app.restart();
    await expectSignedIn(page);

    // The token is kept from before the sign-out, so that the very same one can be tried on both
    // sides of it: 200, then 401.
    const token = await readToken(page);
    expect(await statusOfToken(page, token)).toBe(200);
    await signOut(page);
    expect(await statusOfToken(page, token)).toBe(401);
  });

  test('on a new device takes the mailed code, and mails another when it has run out', async ({
    page,
    household,
    controls,
  }) => {
    await controls.changeMember(household.email, { asksForMailedCode: true });
    const device = await openSignIn(page);
    // Fetches the mails anew at each call and takes the first, so the same expression gives the
    // replacement once a second code has been sent.
    const latestCode = async () => (await controls.mails(household.email))[0]?.code;
    await submitSignIn(page, household);
    await expect(field(page, 'Code')).toBeFocused();
    expect(page.url() + (await readStorage(page))).not.toContain(household.password);

    await verify(page, 'Code', otherCode(await latestCode()));
    await expectAlert(page, WRONG_CODE);
    // An hour later the mailed code is right but too old. Entering it brings a new mail, and the
    // next latestCode() reads the code from that one.
    await device.advanceClock(HOUR_MS);
    await verify(page, 'Code', await latestCode());
    await expectAlert(page, 'We sent you a new code.');
    await verify(page, 'Code', await latestCode());
    await expectSignedIn(page);
  });

  test("takes an authenticator's code or a recovery code, neither of them twice", async ({
    page,
    household,
    controls,
  }) => {
    const { secret, recoveryCodes } = await controls.giveAuthenticator(household.email);
    // Starts with a sign-out, so the round before it must have ended signed in. That is why the
    // rounds need no check of their own in between.
    const signInAgain = async () => {
      await signOut(page);
      await button(page, 'Sign in').first().click();
      await submitSignIn(page, household);
    };
    const recover = async (code?: string) => {
      await button(page, 'Help').click();
      await button(page, 'Enter a recovery code instead').click();
      await verify(page, 'Recovery Code', code);
    };
    await openSignIn(page);
    await submitSignIn(page, household);
    await field(page, 'Authentication Code').waitFor();
    // Generated once and kept. A code made afresh for the second try could belong to the next time
    // step and would then not show that a used one is refused.
    const code = new TOTP({ secret }).generate();
    await verify(page, 'Authentication Code', code);

    await signInAgain();
    await verify(page, 'Authentication Code', code);
    await expectAlert(page, WRONG_CODE);
    await recover(recoveryCodes[0]);

    await signInAgain();
    await recover(recoveryCodes[0]);
    await expectAlert(page, WRONG_CODE);
    // After the refusal the recovery field is still open, so the second code goes straight in
    // without the way through Help.
    await verify(page, 'Recovery Code', recoveryCodes[1]);
    await expectSignedIn(page);
  });

  test('after guesses needs the bot check, even with the right password', async ({
    page,
    app,
    household,
    allowConsoleError,
  }) => {
    allowConsoleError(/status of 500/);
    const device = await openSignIn(page);
    await failLogIns(page, household.email);
    // Set before the sign-in, so that loading the question fails at first and "Try again" has
    // something to repair. This is the 500 allowed above.
    await device.fail('GET /auth/bot-check/');
    await submitSignIn(page, household);
    await button(page, 'Try again').click();

    // An answer that is off by one must bring another question and not a sign-in; the second call
    // then answers the new one correctly.
    await answerBotCheck(page, { offBy: 1 });
    await expect(page.getByText("That wasn't right. Please try this one.")).toBeVisible();
    await app.expectAccessible();
    await answerBotCheck(page);
    await expectSignedIn(page);
  });

  test('stays on the code screen through a bot check', async ({ page, household, controls }) => {
    const { secret } = await controls.giveAuthenticator(household.email);
    await openSignIn(page);
    await submitSignIn(page, household);
    await field(page, 'Authentication Code').waitFor();
    // The guesses are made while the code screen is already open, so the bot check comes up in the
    // middle of the second step.
    await failLogIns(page, household.email);
    await verify(page, 'Authentication Code', '123456');
    // The waits are listed before the answer so that they listen in time. They are chained: a
    // login response counts only after one from the bot check, which ties it to the attempt that
    // follows the check.
    await Promise.all([
      page.waitForResponse(/bot-check/).then(() => page.waitForResponse(/auth\/login/)),
      answerBotCheck(page),
    ]);

    // The wrong 123456 has been answered by now, and the field for the code must still be there to
    // take the right one.
    await verify(page, 'Authentication Code', new TOTP({ secret }).generate());
    await expectSignedIn(page);
  });

  test('is refused to a blocked household', async ({ page, household, controls }) => {
    await controls.changeMember(household.email, { isBlocked: true });
    await openSignIn(page);
    await submitSignIn(page, household);
    await expectAlert(page, 'We could not process your request at the moment. Please contact support.');
  });
});

test.describe('signing up', () => {
  test('with the code from the mailbox makes an account to sign in to', async ({ page, server }) => {
    const account = await signUpByEmail(page, server);
    await skipSurvey(page, account.email);
    await signOut(page);
    await button(page, 'Sign in').first().click();
    await submitSignIn(page, account);
    await expectSignedIn(page);
  });

  test('says what is wrong at each step, and a guessed-at code is worthless', async ({
    page,
    app,
    household,
    allowConsoleError,
  }) => {
    allowConsoleError(/status of 500/);
    const device = await openWelcome(page);
    await button(page, 'Sign up with email').click();
    // Capitals must not make a known address look new, yet the sign-in form later has to show the
    // address just as it was typed.
    await field(page, 'Email').fill(household.email.toUpperCase());
    await field(page, 'Email').press('Enter');
    await expect(page.getByText('An account with this email already exists.')).toBeVisible();
    await button(page, 'Already a member? Sign in').click();
    await expect(field(page, 'Password')).toBeVisible();
    await expect(field(page, 'Email')).toHaveValue(household.email.toUpperCase());
    await button(page, 'Back').click();
    await expect(field(page, 'Password')).toBeHidden();
    await button(page, 'Back').click();

    const email = newAddress();
    const latestCode = async () => (await device.mails(email))[0]?.code ?? '';
    await beginSignUp(page, email);
    await app.expectAccessible();
    const code = await latestCode();
    // Five wrong guesses are followed by the right code, which must be refused as well. With
    // 482913 in the mail the list is 111111 five times, then 482913.
    for (const guess of [...Array<string>(5).fill(otherCode(code)), code]) {
      await enterSignUpCode(page, guess);
      await expectAlert(page, WRONG_CODE);
    }
    await button(page, 'Resend to email').click();
    await expectAlert(page, 'Code sent');

    await device.fail('POST /auth/signup/verify/');
    // Writes the code as a person might paste it: 482913 becomes "482 - 913", since $& stands for
    // the three digits that matched. The code is read again because the resend has replaced the
    // worthless one.
    await enterSignUpCode(page, (await latestCode()).replace(/^\d{3}/, '$& - '));
    // Whatever the alert says will do, as long as it has text. The button below then sends the
    // same code again, with no new typing.
    await expectAlert(page, /./);
    await button(page, 'Verify email').click();

    // Nine characters with a number but no symbol: one rule is met, the other is not, and that
    // alone must keep the button disabled.
    await field(page, 'Password').fill('nosymbol7');
    await expect(page.getByRole('listitem', { name: 'At least one number: met' })).toBeVisible();
    await expect(page.getByRole('listitem', { name: 'At least one symbol: not met' })).toBeVisible();
    await expect(button(page, 'Create account')).toBeDisabled();
    await app.expectAccessible();
  });

  test('can be closed with a message, whose link runs no code', async ({ page }) => {
    const device = await openWelcome(page);
    // A button that never existed would also count as hidden, so it has to be seen before the flag
    // is set.
    await expect(button(page, 'Continue with Apple')).toBeVisible();
    const message = {
      title: 'Back on Monday',
      message: 'We are moving.',
      callToAction: 'Read more',
      link: 'javascript:1',
    };
    await device.setFlag('block-signups-with-message', 'on', message);
    await expect(button(page, 'Continue with Apple')).toBeHidden();

    await button(page, 'Sign up with email').click();
    await expect(page.getByRole('heading', { name: message.title })).toBeVisible();
    await button(page, 'Read more').click();
    await expectAlert(page, 'There was an error when trying to open this URL.');
  });

  test('with a provider asks first, and later leads past the forgotten password', async ({ page }) => {
    const email = newAddress();
    await openSignIn(page);
    await continueWithProvider(page, 'Google', email);
    await expect(page.getByText(email)).toBeVisible();
    await button(page, 'Sign up now').click();
    // The survey has to be closed first, as it stands between a new account and the screens that
    // signOut needs.
    await skipSurvey(page, email);
    await signOut(page);

    await button(page, 'Sign in').first().click();
    await field(page, 'Email').fill(email);
    await button(page, 'Forgot password?').click();
    await button(page, 'Send reset password instructions').click();
    // An account made through one provider is led back to that provider, and the other one is not
    // offered.
    await expect(page.getByRole('heading', { name: 'Continue with Google' })).toBeVisible();
    await expect(button(page, 'Continue with Apple')).toBeHidden();
    await continueWithProvider(page, 'Google', email);
    await expectSignedIn(page);
  });
});

test.describe('a password link', () => {
  const password = 'another one 8';

  // Fills both fields with the same password. The default suits a reset that should succeed; a
  // caller that expects a refusal passes a different one.
  async function resetPassword(page: Page, newPassword = password) {
    await field(page, 'New Password').fill(newPassword);
    await field(page, 'Confirm Password').fill(newPassword);
    await button(page, 'Reset Password').click();
  }

  test('resets the password once, leaves no trace of itself and ends older tokens', async ({
    page,
    app,
    household,
    controls,
  }) => {
    await controls.changeMember(household.email, { passwordNeedsReset: true });
    await openSignIn(page);
    await submitSignIn(page, household);
    await button(page, 'Send reset password instructions').click();
    await expectAlert(page, 'If an account exists with this email address');
    const link = (await controls.mails(household.email))[0]?.link ?? '';

    await page.goto(link);
    await expect(field(page, 'New Password')).toBeFocused();
    await app.expectAccessible();
    await resetPassword(page);
    await expectAlert(page, 'Password Successfully Reset');
    // The last part of the link's path is its token, which may remain neither in the address nor
    // in storage.
    expect(page.url() + (await readStorage(page))).not.toContain(link.split('/').at(-1));
    expect(await statusOfToken(page, household.user.token)).toBe(401);

    await page.goto(link);
    // The second try uses "another one 8 again". Signing in below with "another one 8" therefore
    // also shows that the used link changed nothing.
    await resetPassword(page, `${password} again`);
    await expectAlert(page, 'This link has expired or was already used.');
    await openSignIn(page);
    await submitSignIn(page, { ...household, password });
    await expectSignedIn(page);
  });

  // Runs the same steps twice: with a session that still holds, and with one the server no longer
  // accepts.
  for (const isOver of [false, true]) {
    test(`that is opened while signed in leads to a fresh sign-in${isOver ? ', also when the session is over' : ''}`, async ({
      page,
      app,
      household,
      controls,
      allowConsoleError,
    }) => {
      allowConsoleError(/status of 401|WebSocket/);
      await page.request.post('/auth/password/forgot/', { data: { email: household.email } });
      // Must come before app.open, so that the app starts with a token the server refuses.
      if (isOver) household.user.token = 'revoked';
      // Listening starts before the app opens, or the 401 could be missed. With a live session
      // this is just false, and awaiting it below takes no time.
      const isRefused = isOver && page.waitForResponse((response) => response.status() === 401);
      await app.open((await controls.mails(household.email))[0]?.link);
      await isRefused;
      await resetPassword(page);
      await expectAlert(page, 'Password Successfully Reset');
      await submitSignIn(page, { ...household, password });
      await expectSignedIn(page);
    });
  }

  test("gives a provider's member a first password, and keeps them signed in", async ({ page, controls }) => {
    const email = newAddress();
    await openWelcome(page);
    await continueWithProvider(page, 'Apple', email);
    await skipSurvey(page, email);
    const token = await readToken(page);
    await page.request.post('/auth/password/create/', { headers: { authorization: `Token ${token}` } });

    await page.goto((await controls.mails(email))[0]?.link ?? '');
    await field(page, 'New Password').fill(password);
    await button(page, 'Create Password').click();
    await expectAlert(page, 'Password Created!');
    // Here the token from before must still answer 200, unlike after a reset, where the older
    // token ends with 401.
    expect(await statusOfToken(page, token)).toBe(200);
    await expect(page.getByRole('heading', { name: 'Security' })).toBeVisible();
    await button(page, 'Back').click();
    await signOut(page);
    await button(page, 'Sign in').first().click();
    await submitSignIn(page, { email, password });
    await expectSignedIn(page);
  });
});

test.describe('the app lock', () => {
  const RETRY = 'Continue with Biometric Authentication';

  async function expectLocked(page: Page) {
    await expect(button(page, RETRY)).toBeVisible();
    // Roles are counted without hidden elements, so this says that no tab can be reached, not that
    // none is in the document.
    await expect(page.getByRole('tab')).toHaveCount(0);
  }

  test('holds against Escape and links, and falls again in the background', async ({ page, app }) => {
    await app.open();
    await enableAppLock(page);
    await button(page, 'Fail').click();
    // Hidden tabs count here as well, so the app behind the lock must be absent and not just
    // covered.
    await expect(page.getByRole('tab', { includeHidden: true })).toHaveCount(0);
    await app.expectAccessible();
    await page.keyboard.press('Escape');
    await expectLocked(page);

    // Opening a link loads the app again, which brings the prompt back. The password form may
    // appear only after "Pass", and the link must survive until then.
    await page.goto('/password/reset/anything');
    await button(page, 'Fail').click();
    await expectLocked(page);
    await expect(field(page, 'New Password')).toBeHidden();
    await button(page, RETRY).click();
    await button(page, 'Pass').click();
    await expect(field(page, 'New Password')).toBeVisible();

    // The lock has to fall while the page is still hidden, before anyone returns to it. Becoming
    // visible then asks again.
    await setVisibility(page, 'hidden');
    await expect(page.getByText('Quorvan is locked')).toBeVisible();
    await setVisibility(page, 'visible');
    await button(page, 'Fail').click();
    await expectLocked(page);
    await button(page, 'Sign out').click();
    await expectWelcome(page);
  });

  test('opens for nobody, and no provider is offered, when the server has no stand-ins', async ({ page, app }) => {
    // The route must stand before the app opens, since the app may ask for this early. With
    // enabled false there is no prompt to pass or fail, and trying again must leave the lock
    // closed.
    await page.route(/stand-ins/, (route) => route.fulfill({ json: { enabled: false } }));
    await app.open();
    await enableAppLock(page);
    await button(page, RETRY).click();
    await expectLocked(page);
    await button(page, 'Sign out').click();
    await expectWelcome(page);
    await expect(page.getByRole('button', { name: /^Continue with/ })).toHaveCount(0);
  });
});
