/*
 * Times the household's dialogs and lists from a click to their first sign on the page, and the
 * server's answer for the businesses. The clock runs inside the browser, so Playwright's messages
 * are left out. Where a whole view is opened, the network has to be idle first, so that the time
 * covers only what the click sets off.
 */
import type { Locator } from '@playwright/test';
import { chooseFromMenu, openAccounts } from '../accounts/accounts.helpers.ts';
import { benchmark } from '../testing/benchmark.ts';

/** The time from a click until the selector finds something. */
const clickUntilShown = (target: Locator, selector: string) =>
  target.evaluate(async (element: HTMLElement, wanted) => {
    const start = performance.now();
    element.click();
    while (!document.querySelector(wanted)) await new Promise(requestAnimationFrame);
    return performance.now() - start;
  }, selector);

const OWNERS = '[role="radiogroup"][aria-label^="Owner of "]';

benchmark({ name: 'Household: owners in bulk', unit: 'ms', goal: 400 }, async ({ page, app }) => {
  await openAccounts(page, app);
  await page.waitForLoadState('networkidle');
  await page.getByRole('button', { name: 'More options' }).click();
  return clickUntilShown(page.getByRole('menuitem', { name: 'Edit owners' }), OWNERS);
});

benchmark({ name: 'Household: a chosen owner shows', unit: 'ms', goal: 17 }, async ({ page, app }) => {
  await openAccounts(page, app);
  await chooseFromMenu(page, 'Edit owners');
  // Picks an owner that is not chosen yet, since clicking the chosen one would change nothing and
  // the wait would not end.
  const choice = page.locator(`${OWNERS} [role="radio"][aria-checked="false"]`).first();
  return choice.evaluate(async (element: HTMLElement) => {
    const start = performance.now();
    element.click();
    // Watches the clicked element itself. Looking it up again would find another one, because
    // after the change it no longer matches the locator.
    while (element.getAttribute('aria-checked') === 'false') await new Promise(requestAnimationFrame);
    return performance.now() - start;
  });
});

benchmark({ name: 'Household: businesses in bulk', unit: 'ms', goal: 400 }, async ({ page, app }) => {
  await openAccounts(page, app);
  await page.waitForLoadState('networkidle');
  await page.getByRole('button', { name: 'More options' }).click();
  // The label's end is matched, since the part before it differs from account to account.
  return clickUntilShown(page.getByRole('menuitem', { name: 'Edit businesses' }), '[aria-label$=": Household"]');
});

benchmark({ name: 'Household: the businesses', unit: 'ms', goal: 400 }, async ({ page, app }) => {
  await app.open('/');
  const card = page.getByRole('button', { name: 'See all businesses' });
  await card.waitFor();
  await page.waitForLoadState('networkidle');
  // Either sign will do: the link to the setup guide, or an edit button if there are businesses to
  // list.
  return clickUntilShown(card, '[role="link"][aria-label="setup guide"], [aria-label^="Edit "]');
});

const BUSINESSES = '{ businessEntities { id name accountsCount transactionsCount accounts { id displayName } } }';

benchmark({ name: 'Server: the businesses with their counts', unit: 'ms', goal: 50 }, async ({ app }) => {
  // The first request of a process also compiles the code that answers it.
  await app.graphql(BUSINESSES);
  const start = performance.now();
  await app.graphql(BUSINESSES);
  return performance.now() - start;
});
