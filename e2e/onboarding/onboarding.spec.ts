/*
 * Checks the first run from sign-up to dashboard, including a shortened survey, a reload halfway
 * and answers the server did not store, and then the guide on the dashboard. Tests of the first
 * run sign up a new person in the page, whose household differs from the one the fixtures prepare.
 * They therefore reach its data with the page's own token and make controls for it once sign-up is
 * done. The guide tests use the prepared household and its controls directly.
 */
import type { Page } from '@playwright/test';
import { continueWithProvider, newAddress, openWelcome, signUpByEmail } from '../auth/auth.helpers.ts';
import { createControls } from '../testing/controls.ts';
import { expect, test } from '../testing/fixtures.ts';
import { button, expectAlert, field, heading, IN_DOUBT } from '../testing/page.ts';
import {
  answer,
  askAsNewMember,
  choosePriority,
  fillProfile,
  guide,
  priority,
  reachProfile,
} from './onboarding.helpers.ts';

/**
 * Call it only after sign-up: the household id is asked with the token that sign-up left in the
 * page. Controls made this way act on the new person's household, not on the fixture's.
 */
async function controlNewHousehold(page: Page, server: { url: string }) {
  const { myHousehold } = await askAsNewMember<{ myHousehold: { id: string } }>(page, '{ myHousehold { id } }');
  return createControls(server.url, { householdId: myHousehold.id });
}

test.describe('the first run', () => {
  test.use({ householdOptions: { sample: false } });

  test('a new person signs up, answers the survey, passes the prompts and lands on the dashboard', async ({
    page,
    server,
    app,
    household,
  }) => {
    await signUpByEmail(page, server);

    await expect(heading(page, 'Step 4 of 6')).toBeVisible();
    await expect(button(page, 'Back')).toBeHidden();
    await expect(button(page, 'Continue')).toBeDisabled();
    await priority(page, 'Pay down debt').click();
    // Other brings an extra question before the next step, and its text is stored with that goal
    // alone.
    await priority(page, 'Other').click();
    await app.expectAccessible();
    await button(page, 'Continue').click();
    await field(page, 'Your financial priority').fill('A sailing boat');
    await button(page, 'Continue').click();

    await expect(heading(page, 'Step 5 of 6')).toBeVisible();
    await button(page, 'AI assistant').click();
    // This follow-up is stored beside the first answer, so the channels read back at the end are
    // two: 'ai' and 'ai_recommended_quorvan'.
    await button(page, 'No, it recommended Quorvan').click();

    await expect(heading(page, 'Step 6 of 6')).toBeVisible();
    await expect(field(page, 'Full name')).toBeFocused();
    await button(page, 'Country').click();
    await page.getByRole('radio', { name: 'Canada' }).click();
    // A country alone is not enough: the name and the questions are still open.
    await expect(button(page, 'Continue')).toBeDisabled();
    await fillProfile(page, { name: 'Robin Vale', hasPartner: true });
    // fillProfile has just answered No here; the change to Yes must be what is stored, as the
    // query at the end checks.
    await answer(page, /side income/, 'Yes');
    await app.expectAccessible();
    await button(page, 'Continue').click();

    await expect(page.getByRole('switch', { name: 'Use Biometric Authentication' })).toBeChecked();
    await app.expectAccessible();
    await button(page, 'Done').click();

    const partner = newAddress();
    // The fixture's member already has an account, so this address must be turned down. The form
    // stays open, and a fresh address goes through.
    await field(page, 'Partner’s email').fill(household.email);
    await button(page, 'Continue').click();
    await expectAlert(page, 'Account Already Exists');
    await field(page, 'Partner’s email').fill(partner);
    await app.expectAccessible();
    await button(page, 'Continue').click();
    await expectAlert(page, 'Invite sent', 'Continue');

    await expect(page.getByRole('dialog')).toBeHidden();
    await expect(heading(page, 'Dashboard')).toBeVisible();
    await expect(guide(page)).toContainText("Robin, let's finish setting up your account");
    await expect(page.getByText(/^Good \w+, Robin/)).toBeVisible();
    await app.expectAccessible();

    const controls = await controlNewHousehold(page, server);
    // The array has to match in length too, so a second mail from the refused attempt would fail
    // here.
    expect(await controls.mails(partner)).toMatchObject([{ subject: 'Robin invited you to Quorvan' }]);

    // The lock that the offer turned on holds, and no prompt comes a second time.
    await app.restart();
    await button(page, 'Pass').click();
    await expect(guide(page)).toContainText('Robin');
    await expect(page.getByRole('dialog')).toBeHidden();
    // Reads the answers back from the server, so a survey that only looked finished would not
    // pass. A goal picked from the list has no text of its own.
    expect(
      await askAsNewMember(
        page,
        `{
          me { name profile { collaboratesOnFinancesDetailed hasSideIncomeOrBusiness userReportedAttributionChannels } }
          myHousehold { country }
          userOnboardingFinancialGoals { otherText onboardingFinancialGoal { name } }
        }`,
      ),
    ).toEqual({
      me: {
        name: 'Robin Vale',
        profile: {
          collaboratesOnFinancesDetailed: 'yes_with_partner',
          hasSideIncomeOrBusiness: true,
          userReportedAttributionChannels: ['ai', 'ai_recommended_quorvan'],
        },
      },
      myHousehold: { country: 'CA' },
      userOnboardingFinancialGoals: [
        { otherText: null, onboardingFinancialGoal: { name: 'Pay down debt' } },
        { otherText: 'A sailing boat', onboardingFinancialGoal: { name: 'Other' } },
      ],
    });
  });

  test('after Google the survey is shorter, and the lock can be declined', async ({ page, server }) => {
    await openWelcome(page);
    await continueWithProvider(page, 'Google', newAddress());
    await expect(heading(page, 'Step 2 of 4')).toBeVisible();
    await choosePriority(page);

    await button(page, 'Other').click();
    await expect(field(page, /How did you hear/)).toBeFocused();
    // Back leads from the free text to the list of channels, where another answer can still be
    // picked.
    await button(page, 'Back').click();
    // A double click must neither skip a step nor store the answer twice; the request count below
    // checks the latter.
    await button(page, 'Web search').dblclick();
    await expect(heading(page, 'Step 4 of 4')).toBeVisible();
    // After Google no name is asked for, so fillProfile gets none and leaves that field alone.
    await expect(field(page, 'Full name')).toBeHidden();
    await fillProfile(page, {});
    await button(page, 'Continue').click();

    // Switching the lock off turns the button from Done into Close. The dashboard follows without
    // the partner step, as the partner question was answered No.
    await page.getByRole('switch', { name: 'Use Biometric Authentication' }).click();
    await button(page, 'Close').click();
    await expect(heading(page, 'Dashboard')).toBeVisible();

    const controls = await controlNewHousehold(page, server);
    expect(await controls.requests('Common_SetUserReportedAttributionChannels')).toHaveLength(1);
    expect(await controls.requests('Common_SetOnboardingCompleted')).toHaveLength(1);
    // After a reload the guide has to come up again, not the survey.
    await page.reload();
    await expect(guide(page)).toContainText('Add an account');
  });

  test('a reload within the survey leads to the app, which asks the rest', async ({ page, server, app }) => {
    await signUpByEmail(page, server);
    await choosePriority(page);
    await expect(heading(page, 'Step 5 of 6')).toBeVisible();
    await page.reload();

    // After the reload the survey goes on in a dialog over the app. It opens at step 5, so the
    // priority given before has been kept.
    const survey = page.getByRole('dialog');
    await expect(survey.getByRole('heading', { name: 'Step 5 of 6' })).toBeVisible();
    await app.expectAccessible();
    await button(page, 'Web search').click();
    await fillProfile(page, { name: 'Robin Vale' });
    await button(page, 'Continue').click();
    await page.getByRole('switch', { name: 'Use Biometric Authentication' }).click();
    await button(page, 'Close').click();
    await expect(page.getByText(/^Good \w+, Robin/)).toBeVisible();

    await page.reload();
    await expect(guide(page)).toContainText('Add an account');
    // The guide is awaited first. On a page still loading, a check that no dialog is there would
    // pass too early.
    await expect(page.getByRole('dialog')).toHaveCount(0);
  });

  test('an answer that was not stored keeps the person on its step', async ({ page, server, allowConsoleError }) => {
    // The failures below show up in the browser's console, so they have to be allowed before they
    // happen.
    allowConsoleError(/500/);
    await signUpByEmail(page, server);
    await priority(page, 'Pay down debt').click();
    // The household exists only since the sign-up above, so its controls cannot be made any
    // sooner.
    const controls = await controlNewHousehold(page, server);

    await controls.fail('Common_SetUserOnboardingFinancialGoals');
    await button(page, 'Continue').click();
    await expect(page.getByText(IN_DOUBT)).toBeVisible();
    // This starts again from the priorities, so it gets through only if the failed request left
    // the person on that step, and only if the failure does not repeat.
    await reachProfile(page);

    await controls.refuse('Common_UpdateUserProfile', { message: 'Not just now.' });
    await fillProfile(page, { name: 'Robin Vale' });
    await button(page, 'Continue').click();
    await expectAlert(page, 'Not just now.');
    await expect(heading(page, 'Step 6 of 6')).toBeVisible();
    // The survey may be marked as completed only after the profile is stored; a refused profile
    // must not send that mark.
    expect(await controls.requests('Common_SetOnboardingCompleted')).toEqual([]);

    // Only the last mark is not worth holding anyone back for.
    await controls.fail('Common_SetOnboardingCompleted', { times: 2 });
    await button(page, 'Continue').click();
    await expect(page.getByText(IN_DOUBT)).toBeVisible();
    // The message appears, yet the lock offer follows: the profile itself was accepted this time.
    await expect(button(page, 'Done')).toBeVisible();
  });
});

// Unlike the tests above, this one runs on the prepared household, where the account and the
// budget are already ticked off.
test('the guide ticks off a step, offers only steps that lead somewhere, and can be hidden', async ({
  page,
  app,
  controls,
}) => {
  await app.open();
  const step = (name: string) => guide(page).getByRole('button', { name });
  await button(page, 'Show all steps').click();
  await expect(step('Add an account, done')).toBeVisible();
  await expect(step('Review your spending')).toContainText('Next');
  await expect(step('Create a budget, done')).toBeVisible();
  await expect(step('Forecast your future')).toBeHidden();

  await step('Review your spending').click();
  await expect(heading(page, 'Transactions')).toBeVisible();
  await button(page, 'Back').click();
  // Nothing was pressed to tick this off: opening the transactions from the guide is enough.
  await expect(step('Review your spending, done')).toBeVisible();
  await expect(guide(page).getByRole('img', { name: '5 of 6 steps done' })).toBeVisible();

  await button(page, 'Guide options').click();
  await page.getByRole('menuitem', { name: 'Hide this guide' }).click();
  await expect(page.getByText('Guide hidden')).toBeVisible();
  expect(await controls.requests('Common_UpdateDashboardConfig')).toHaveLength(1);
  await app.restart();
  // Waiting for another card first proves that the dashboard has loaded, so the missing guide
  // means it is hidden and not merely late.
  await expect(page.getByTestId('dashboard-net-worth')).toBeVisible();
  await expect(guide(page)).toBeHidden();
});

test('a one-time link to the desktop is mailed, and mailed again', async ({ page, app, controls, household }) => {
  await controls.setFlag('feat-business-entities-web-mobile', 'off');
  await app.open();
  await button(page, 'Show all steps').click();
  await guide(page).getByRole('button', { name: 'Track your business' }).click();
  await expect(page.getByText(`one-time link at ${household.email}`)).toBeVisible();
  await app.expectAccessible();
  await button(page, 'Email me a link to desktop').click();
  await button(page, 'Resend link').click();
  // The first link and the repeated one are confirmed separately, so two messages stand on the
  // page at once.
  await expect(page.getByText(/One-time link sent to your/)).toHaveCount(2);

  const mails = await controls.mails(household.email);
  // Comparing the whole array checks the number of mails as well. A mail without a link gives
  // undefined and fails.
  expect(mails.map(({ link }) => link?.includes('/magic-link-login?token='))).toEqual([true, true]);
});
