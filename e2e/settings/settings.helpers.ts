import type { Page } from '@playwright/test';
import { expect } from '../testing/fixtures.ts';
import { button, heading } from '../testing/page.ts';

/** Opens the settings, or one of their screens, on a phone or in a wide window. */
export async function openSettings(page: Page, title?: string) {
  const [menu, settings] = [button(page, 'Open menu'), button(page, 'Settings')];
  await expect(menu.or(settings).first()).toBeVisible();
  if (await menu.isVisible()) await menu.click();
  await settings.click();
  await expect(heading(page, 'Settings')).toBeVisible();
  if (!title) return;
  await button(page, title).click();
  await expect(heading(page, title)).toBeVisible();
}
