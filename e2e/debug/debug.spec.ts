/*
 * Tries the debug settings by their effect on the rest of the app, not just by their own switches.
 * Each test changes something under Debug, goes to the page it should affect, and then restarts or
 * reloads to see what is left of it. Checks made before a change show that the later result comes
 * from that change.
 */
import type { Page } from '@playwright/test';
import { openSettings } from '../settings/settings.helpers.ts';
import { expect, test } from '../testing/fixtures.ts';
import { button, expectAlert, field, heading } from '../testing/page.ts';

const toggle = (page: Page, name: string) => page.getByRole('switch', { name }).click();

/**
 * Expects to start one level below the main settings page. The heading is awaited so that Close is
 * pressed there and not on the page being left.
 */
async function leaveSettings(page: Page) {
  await button(page, 'Back').click();
  await expect(heading(page, 'Settings')).toBeVisible();
  await button(page, 'Close').click();
}

test('a flag is overridden until the restart, and a refused environment changes nothing', async ({ page, app }) => {
  await app.open();
  await openSettings(page, 'Debug');
  // The button's name also holds the current environment, as in "Backend Production", so only its
  // start is matched.
  await button(page, /^Backend/).click();
  await page.getByRole('radio', { name: 'Staging' }).click();
  await expectAlert(page, 'logged out', 'Cancel');
  await expect(button(page, 'Backend Production')).toBeVisible();

  await button(page, 'Feature flags').click();
  await page.getByPlaceholder('Search').fill('milestone');
  await button(page, /exp-milestone-sharing-mobile/).click();
  await field(page, 'Treatment').fill('ca');
  await button(page, 'Override').click();
  await expect(button(page, 'exp-milestone-sharing-mobile ca')).toBeVisible();

  await app.restart();
  await app.open('/settings/notifications');
  await expect(heading(page, 'Notifications')).toBeVisible();
  await expect(page.getByText('Net worth milestones')).toBeVisible();
});

test('advice starts over, and any month can be reviewed', async ({ page, app }) => {
  // Opting in over the API gives the advice page something to count, and so something for the
  // reset to delete.
  await app.graphql('mutation { setFinancialInsightsEnabled(input: { enabled: true }) { errors { message } } }');
  await app.open('/advice');
  // The first digit may not be zero: "Remaining 12" passes, "Remaining 0" does not.
  await expect(button(page, /^Remaining [1-9]/)).toBeVisible();
  await app.open();
  await openSettings(page, 'Debug');
  await button(page, 'Monthly review').click();
  // `nth` counts from zero, so this is the third month offered.
  await page.getByRole('radio').nth(2).click();
  await button(page, 'Get started').click();
  await button(page, 'Close').click();

  await button(page, 'Reset financial insights').click();
  await expectAlert(page, /[1-9] insights deleted and opt-in reset/, 'OK');
  await app.restart();
  await app.open('/advice');
  await expect(button(page, 'Find savings')).toBeVisible();
});

test('the app shows itself as to others, until it starts again', async ({ page, app }) => {
  const preview = page.getByText('The faded figures are only an example.');
  const outlined = page.locator('.border-dashed');
  await app.open('/budget');
  await openSettings(page, 'Debug');
  // Listening starts together with the click, because a request sent right after the click would
  // be missed by a wait that began later. The encoded part of the address reads `":false`.
  await Promise.all([page.waitForRequest(/is_employee%22%3Afalse/), toggle(page, 'View as regular user')]);
  await button(page, /^Budget set-up/).click();
  await page.getByRole('radio', { name: 'As a new user' }).click();
  await leaveSettings(page);
  await button(page, 'Budget settings').click();
  await button(page, 'Start setup').click();
  await button(page, 'Continue').click();
  await expect(heading(page, "Decide how you'd like to budget")).toBeVisible();

  await app.open('/budget');
  // The preview must be absent before the switch is turned on, or seeing it afterwards would prove
  // nothing.
  await expect(preview).toBeHidden();
  await openSettings(page, 'Debug');
  await toggle(page, 'Empty state');
  await toggle(page, 'Design system outlines');
  await expect(outlined.first()).toBeVisible();
  await leaveSettings(page);
  await expect(preview).toBeVisible();

  await page.reload();
  // Waiting for the loaded budget comes first, since the two checks for absence would also pass on
  // a page that is still blank.
  await expect(button(page, 'Budget settings')).toBeVisible();
  await expect(preview).toBeHidden();
  await expect(outlined).toHaveCount(0);
});
