import { expect } from '../testing/fixtures.ts';
import { button } from '../testing/page.ts';
import { picture } from '../testing/picture.ts';
import { openSettings } from './settings.helpers.ts';

picture('settings', async ({ app, page }) => {
  await app.open();
  await openSettings(page);
});

picture('settings-profile', async ({ app, page }) => {
  await app.open();
  await openSettings(page, 'Profile');
  await expect(page.getByText('Full Name')).toBeVisible();
});

picture('settings-display', async ({ app, page }) => {
  await app.open();
  await openSettings(page, 'Display & Navigation');
  await expect(page.getByText('Display ownership on transaction list')).toBeVisible();
});

picture('settings-navigation', async ({ app, page }) => {
  await app.open('/settings/navigation');
  await expect(page.getByText('Side navigation')).toBeVisible();
});

picture('settings-demo-mode', async ({ app, page }) => {
  await app.open('/demo-mode');
  await expect(button(page, 'Turn on')).toBeVisible();
});

picture('settings-security', async ({ app, page }) => {
  await app.open();
  await openSettings(page, 'Security');
  await expect(button(page, 'Change password')).toBeVisible();
});

picture('settings-preferences', async ({ app, page }) => {
  await app.open('/settings/preferences');
  await expect(page.getByText('Review new transactions')).toBeVisible();
});

picture('settings-delete-history', async ({ app, page }) => {
  await app.open('/settings/data');
  await button(page, 'Delete transaction history').click();
  await expect(page.getByText('Include synced transactions')).toBeVisible();
});
