/*
 * Sets up four notification screens for pictures: the list, the preferences, one type's settings
 * and the way there from linking an account. Scenes end by waiting for something on the screen, so
 * the callback does not return while it is still loading.
 */
import { chooseInstitution, connect, openAddAccount } from '../linking/linking.helpers.ts';
import { expect } from '../testing/fixtures.ts';
import { button } from '../testing/page.ts';
import { picture } from '../testing/picture.ts';

picture('notifications', async ({ app, page }) => {
  await app.open('/notifications');
  await expect(button(page, 'Clear all')).toBeVisible();
});

picture('notifications-preferences', async ({ app, page }) => {
  await app.open('/settings/notifications');
  await expect(page.getByText('Large transactions')).toBeVisible();
});

picture('notifications-type', async ({ app, page }) => {
  await app.open('/settings/notifications');
  await page.getByText('Large transactions').click();
  await expect(page.getByText('Where you receive this notification')).toBeVisible();
});

// Starts from a household without the sample, so the path runs from linking an account at Tidewell
// through to the notification choice.
picture(
  'notifications-set-up',
  async ({ app, page }) => {
    await openAddAccount(page, app);
    await chooseInstitution(page, 'Tidewell');
    await connect(page);
    await button(page, 'Continue').click();
    await button(page, 'Select notifications').click();
    await expect(page.getByText('Large transactions')).toBeVisible();
  },
  { sample: false },
);
