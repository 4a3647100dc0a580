/*
 * Walks one person through sign-up and another through the forms that lead back in, and gives
 * every form on the way to tryForm as a description: how to fill it, which button submits it and
 * how to read back what came of it. The tryStep fixture adds the test's page, app, controls and
 * household, and makes a named step of each screen. Both tests are chains. A form that has gone
 * through leaves the app at the place where the next one starts, so the steps can't be reordered
 * or run alone.
 */
import { newAddress, openSignIn, openWelcome } from '../auth/auth.helpers.ts';
import { askAsNewMember, fillProfile, priority } from '../onboarding/onboarding.helpers.ts';
import { expect, test as base } from '../testing/fixtures.ts';
import { button, field } from '../testing/page.ts';
import { loseConnection, NAME, tryForm, type FormCase } from './forms.helpers.ts';

const PASSWORD = 'quiet-harbour-7';

const test = base.extend<{ tryStep: (form: FormCase) => Promise<void> }>({
  tryStep: async ({ app, page, controls, household, allowConsoleError }, use) => {
    // Cutting the connection makes the browser log network and socket errors of its own, so these
    // have to be allowed before the first form is tried.
    allowConsoleError(/ERR_(INTERNET_DISCONNECTED|CONNECTION_RESET)|WebSocket/);
    // The lock is for whoever is signed in.
    await use((form) =>
      base.step(form.screen, () => tryForm(form, { app, page, controls, household }, [loseConnection])),
    );
  },
});

test('each form of a sign-up outlasts a lost line, a lost answer and a second press', async ({
  page,
  controls,
  tryStep,
}) => {
  const [email, partner] = [newAddress(), newAddress()];
  // Gives an empty string as long as no mail has come, so a caller can test the result for truth.
  const readCode = async () => (await controls.mails(email))[0]?.code ?? '';
  // Returns a function, so that the query leaves when the form is read back and not while its
  // description is being built.
  const askFor = (query: string) => () => askAsNewMember(page, query);

  await openWelcome(page);
  await button(page, 'Sign up with email').click();
  await tryStep({
    screen: 'EmailRegisterScreen',
    fill: () => field(page, 'Email').fill(email),
    typed: email,
    submit: 'Continue',
    // The address counts as read back once a code has been mailed to it. Until then the result is
    // the empty string.
    readBack: async () => (await readCode()) && email,
  });
  // Read between the two steps, because the next description needs the finished code both to fill
  // and to compare.
  const code = await readCode();
  await tryStep({
    screen: 'CodeScreen',
    fill: () => field(page, 'Verification code input').fill(code),
    typed: code,
    submit: 'Verify email',
    // There is no query for this step. The password field showing up is the proof that the code
    // was accepted.
    async readBack() {
      await expect(field(page, 'Password')).toBeVisible();
      return code;
    },
  });
  await tryStep({
    screen: 'PasswordScreen',
    fill: () => field(page, 'Password').fill(PASSWORD),
    typed: PASSWORD,
    submit: 'Create account',
    done: email,
    readBack: askFor('{ me { email } }'),
  });

  await priority(page, 'Other').click();
  await button(page, 'Continue').click();
  await tryStep({
    screen: 'OwnWordsForm',
    fill: () => field(page, 'Your financial priority').fill(NAME),
    submit: 'Continue',
    readBack: askFor('{ userOnboardingFinancialGoals { otherText } }'),
  });
  await button(page, 'Web search').click();
  await tryStep({
    screen: 'ProfileRegisterScreen',
    fill: () => fillProfile(page, { name: NAME, hasPartner: true }),
    submit: 'Continue',
    readBack: askFor('{ me { name } }'),
  });
  await page.getByRole('switch', { name: 'Use Biometric Authentication' }).click();
  await button(page, 'Close').click();
  await tryStep({
    screen: 'PartnerInviteScreen',
    fill: () => field(page, 'Partner’s email').fill(partner),
    typed: partner,
    submit: 'Continue',
    readBack: askFor('{ householdInvites { invitedEmail } }'),
  });
});

test('so does each form that leads back in', async ({ page, controls, household, tryStep }) => {
  const { email } = household;
  await openSignIn(page);
  await field(page, 'Email').fill(email);
  await button(page, 'Forgot password?').click();
  await tryStep({
    screen: 'ForgotPasswordScreen',
    fill: () => field(page, 'Email').fill(email),
    typed: email,
    submit: 'Send reset password instructions',
    readBack: async () => (await controls.mails(email)).length > 0 && email,
  });

  // The reset form is reached through the mailed link, so the step before must have brought a
  // mail.
  await page.goto((await controls.mails(email))[0]?.link ?? '');
  const changed = 'Your password was changed';
  await tryStep({
    screen: 'ResetPasswordScreen',
    async fill() {
      for (const name of ['New Password', 'Confirm Password']) await field(page, name).fill(PASSWORD);
    },
    typed: PASSWORD,
    submit: 'Reset Password',
    done: changed,
    readBack: () => controls.mails(email),
  });

  await openSignIn(page);
  await tryStep({
    screen: 'LoginScreen',
    async fill() {
      // Signs in with the password that the reset step has just set, so this step has to come
      // after it.
      await field(page, 'Email').fill(email);
      await field(page, 'Password').fill(PASSWORD);
    },
    typed: email,
    submit: 'Sign in',
    lost: 'Sorry, something went wrong',
    readBack: () => askAsNewMember(page, '{ me { email } }'),
  });
});
