/*
 * Brings the budget pages into six states, registered with `picture` under a name apiece. Three
 * start from the budget itself, and three walk the onboarding to a different depth. A callback
 * opens its route, presses its way forward and ends in a wait, so it does not return before the
 * wanted state is there.
 */
import type { Page } from '@playwright/test';
import { picture } from '../testing/picture.ts';
import { button } from '../testing/page.ts';

const next = (page: Page) => button(page, 'Continue').click();
/**
 * The pattern stops after "planned", so a match does not depend on the amount: Groceries is found
 * at $450 as well as at $600.
 */
const planned = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^${name}, planned`) });

picture('budget-settings', async ({ page, app }) => {
  await app.open('/budget');
  await button(page, 'Budget settings').click();
  await page.getByRole('radio', { name: 'Flex Budget' }).click();
  await page.getByRole('switch', { name: 'Make your Flexible budget a rollover' }).click();
  await button(page, /^Starting month/).waitFor();
});

picture('budget-amount', async ({ page, app }) => {
  await app.open('/budget');
  await planned(page, 'Groceries').click();
  await page.getByText('Monthly average').waitFor();
  // This passes at once when nothing is busy, so it has to follow the wait for the text.
  await page.locator('[aria-busy="true"]').waitFor({ state: 'detached' });
});

picture('budget-move-money', async ({ page, app }) => {
  await app.open('/budget');
  await page
    .getByRole('button', { name: /, -\$[\d,]+ remaining$/ })
    .first()
    .click();
  await button(page, /^From/).waitFor();
});

picture('budget-setup-income', async ({ page, app }) => {
  await app.open('/budget/onboarding');
  await planned(page, 'Paychecks').waitFor();
});

picture('budget-setup-buckets', async ({ page, app }) => {
  await app.open('/budget/onboarding');
  await planned(page, 'Paychecks').waitFor();
  await next(page);
  await page.getByRole('radio', { name: 'Flex Budget' }).click();
  await next(page);
  await page.getByText('How flex budgeting works').waitFor();
  // The explanation is a step of its own between choosing the system and sorting the expenses.
  await next(page);
  await button(page, 'Groceries: Flexible').waitFor();
});

picture('budget-setup-success', async ({ page, app }) => {
  await app.open('/budget/onboarding');
  await planned(page, 'Paychecks').waitFor();
  await next(page);
  await page.getByRole('radio', { name: 'Category Budget' }).click();
  await next(page);
  await planned(page, 'Groceries').waitFor();
  await next(page);
  await button(page, 'Go to my budget').waitFor();
});
