/*
 * Shared steps for tests of the accounts screens, along with a way to read the expected amounts.
 * Steps that open a screen wait for something on it, so that callers can act at once. Balances
 * come from a GraphQL query instead of the page, which lets a test compare the screen with sumOf
 * and the dollars format.
 */
import type { Page } from '@playwright/test';
import { expect, type App } from '../testing/fixtures.ts';

export const accountRow = (page: Page, name: string) => page.getByText(name, { exact: true });

export const dollars = new Intl.NumberFormat('en-US', { style: 'currency', currency: 'USD' });

interface Balance {
  displayName: string;
  /**
   * A debt is positive here too, so sumOf takes the sign from isAsset: an asset of 500 and a debt
   * of 200 give 300.
   */
  displayBalance: number;
  isAsset: boolean;
  includeInNetWorth: boolean;
  type: { display: string };
}

const BALANCES = '{ accounts { displayName displayBalance isAsset includeInNetWorth type { display } } }';

export const readBalances = async (app: App) => (await app.graphql<{ accounts: Balance[] }>(BALANCES)).accounts;

/** What these accounts add to the net worth. */
export const sumOf = (accounts: Balance[]) =>
  accounts
    .filter(({ includeInNetWorth }) => includeInNetWorth)
    .reduce((sum, { displayBalance, isAsset }) => sum + (isAsset ? displayBalance : -displayBalance), 0);

export async function openAccounts(page: Page, app: App) {
  await app.open('/accounts');
  // The row is part of the sample data, so a household without it has to open the page directly.
  await expect(accountRow(page, 'Joint Checking')).toBeVisible();
}

export async function chooseFromMenu(page: Page, name: string) {
  await page.getByRole('button', { name: 'More options' }).click();
  await page.getByRole('menuitem', { name }).click();
}

/**
 * Leaves the menu open and the item unclicked, so that a caller can check whether it is enabled.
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

/**
 * The milestone can be found only among the 50 events asked for.
 */
const NEWS = '{ activityEvents(first: 50) { edges { node { action eventType } } } }';

/** Follows the notification of the sample's latest milestone. */
export async function openMilestone(app: App) {
  const { activityEvents } = await app.graphql<{
    activityEvents: { edges: { node: { action: string; eventType: string } }[] };
  }>(NEWS);
  const milestone = activityEvents.edges.find(({ node }) => node.eventType === 'net_worth_milestone');
  await app.open(`/${milestone?.node.action}`);
}
