/*
 * Gives tests short ways to the accounts list, its refresh entry, an account's details and its
 * editor. Those that open a screen return only when something on it is visible, so a caller can
 * act at once.
 */
import type { Page } from '@playwright/test';
import { expect, type App } from './fixtures.ts';

export const accountRow = (page: Page, name: string) => page.getByText(name, { exact: true });

export async function openAccounts(page: Page, app: App) {
  await app.open('/accounts');
  await expect(accountRow(page, 'Joint Checking')).toBeVisible();
}

/**
 * Leaves the menu open and its entry unpressed, so that a caller can look at the entry first;
 * `refreshAll` goes on to press it.
 */
export async function openMenuAtRefreshAll(page: Page) {
  await page.getByRole('button', { name: 'More options' }).click();
  return page.getByRole('menuitem', { name: 'Refresh all' });
}

export const refreshAll = async (page: Page) => (await openMenuAtRefreshAll(page)).click();

export async function openAccount(page: Page, app: App, name: string) {
  await openAccounts(page, app);
  await accountRow(page, name).click();
  await expect(page.getByRole('heading', { name: 'Summary' })).toBeVisible();
}

/** From an account's detail screen. */
export async function openAccountEditor(page: Page) {
  await page.getByRole('button', { name: 'Edit account' }).click();
  await expect(page.getByRole('textbox', { name: 'Name' })).toBeVisible();
}
