import type { Page } from '@playwright/test';
import { expect } from '../support/fixtures.ts';
import { button, heading } from '../support/page.ts';
import { picture } from '../support/picture.ts';

async function openSettings(page: Page, title?: string) {
  const [menu, settings] = [button(page, 'Open menu'), button(page, 'Settings')];
  await expect(menu.or(settings)).toBeVisible();
  if (await menu.isVisible()) await menu.click();
  await settings.click();
  await expect(heading(page, 'Settings')).toBeVisible();
  if (!title) return;
  await button(page, title).click();
  await expect(heading(page, title)).toBeVisible();
}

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
