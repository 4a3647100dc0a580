import type { Locator } from '@playwright/test';
import { benchmark } from '../support/benchmark.ts';
import { openAccounts } from '../accounts/accounts.helpers.ts';
import { openAddAccount } from './linking.helpers.ts';

/** Presses inside the page, and gives the time until a button with this text shows. */
const timeUntilShown = (target: Locator, text: string) =>
  target.evaluate(async (element: HTMLElement, text) => {
    const isShown = () =>
      [...document.querySelectorAll('button, [role="button"]')].some(({ textContent }) => textContent.includes(text));
    const start = performance.now();
    element.click();
    while (!isShown()) await new Promise(requestAnimationFrame);
    return performance.now() - start;
  }, text);

benchmark({ name: 'Add account: groups of institutions', unit: 'ms', goal: 300 }, async ({ page, app }) => {
  await openAccounts(page, app);
  await page.waitForLoadState('networkidle');
  return timeUntilShown(page.getByRole('button', { name: 'Link account' }), 'Banks & credit cards');
});

benchmark({ name: 'Add account: a search, from the last key', unit: 'ms', goal: 450 }, async ({ page, app }) => {
  await openAddAccount(page, app);
  await page.waitForLoadState('networkidle');
  const search = page.getByRole('searchbox');
  await search.pressSequentially('tidewel');
  const result = page.getByRole('button', { name: /^Tidewell/ });
  const start = Date.now();
  await search.press('l');
  await result.waitFor();
  return Date.now() - start;
});
