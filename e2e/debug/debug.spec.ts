import { openSettings } from '../settings/settings.helpers.ts';
import { expect, test } from '../testing/fixtures.ts';
import { button, expectAlert, field, heading } from '../testing/page.ts';

test('a flag is overridden until the restart, and a refused environment changes nothing', async ({ page, app }) => {
  await app.open();
  await openSettings(page, 'Debug');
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
  await app.graphql('mutation { setFinancialInsightsEnabled(input: { enabled: true }) { errors { message } } }');
  await app.open('/advice');
  await expect(button(page, /^Remaining [1-9]/)).toBeVisible();
  await app.open();
  await openSettings(page, 'Debug');
  await button(page, 'Monthly review').click();
  await page.getByRole('radio').nth(2).click();
  await button(page, 'Get started').click();
  await button(page, 'Close').click();

  await button(page, 'Reset financial insights').click();
  await expectAlert(page, /[1-9] insights deleted and opt-in reset/, 'OK');
  await app.restart();
  await app.open('/advice');
  await expect(button(page, 'Find savings')).toBeVisible();
});
