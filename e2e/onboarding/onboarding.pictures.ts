/*
 * Sets up pictures of the survey after sign-up and of the dashboard's getting-started guide.
 * Survey scenes go through afterSignUp, which makes a new account and then hands the page to a
 * callback that walks to the wanted step. Guide scenes open the app with the prepared household
 * instead.
 */
import type { Page } from '@playwright/test';
import { signUpByEmail } from '../auth/auth.helpers.ts';
import { choosePriority, fillProfile, guide, priority, reachProfile } from './onboarding.helpers.ts';
import { button } from '../testing/page.ts';
import { picture } from '../testing/picture.ts';

function afterSignUp(name: string, show: (page: Page) => Promise<unknown>) {
  picture(
    `onboarding-${name}`,
    async ({ page }) => {
      // A page has to be loaded before its address is read: a blank page has no usable origin to
      // sign up against.
      await page.goto('/mailbox');
      await signUpByEmail(page, { url: new URL(page.url()).origin });
      await show(page);
    },
    { sample: false },
  );
}

/**
 * Stops at the lock offer, whose Done button shows that the profile was accepted. As a plain
 * callback it gets only the page, so hasPartner stays false.
 */
async function finishSurvey(page: Page, { hasPartner = false } = {}) {
  await reachProfile(page);
  await fillProfile(page, { name: 'Robin Vale', hasPartner });
  await button(page, 'Continue').click();
  await button(page, 'Done').waitFor();
}

afterSignUp('priorities', (page) => priority(page, 'Pay down debt').click());
afterSignUp('attribution', choosePriority);
afterSignUp('lock-offer', finishSurvey);

afterSignUp('profile', async (page) => {
  await reachProfile(page);
  await fillProfile(page, { name: 'Robin Vale', hasPartner: true });
});

afterSignUp('partner', async (page) => {
  await finishSurvey(page, { hasPartner: true });
  await button(page, 'Done').click();
  await button(page, 'Skip for now').waitFor();
});

picture('onboarding-guide', async ({ page, app }) => {
  await app.open();
  await guide(page).getByText('Next').waitFor();
});

picture('onboarding-desktop', async ({ page, app, controls }) => {
  // With this flag off, the business step leads to the offer of a link to the desktop.
  await controls.setFlag('feat-business-entities-web-mobile', 'off');
  await app.open();
  await button(page, 'Show all steps').click();
  await guide(page).getByRole('button', { name: 'Track your business' }).click();
  await button(page, 'Email me a link to desktop').waitFor();
});
