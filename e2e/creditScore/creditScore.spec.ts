/*
 * Follows one household's credit score through removal, enabling, pausing and demo mode in a
 * single test. The order matters: the score read after enabling is what the card must show again
 * after each restart, and demo mode comes last because it hides that score.
 */
import type { Page } from '@playwright/test';
import { loadLowerCards } from '../dashboard/dashboard.helpers.ts';
import { expect, test } from '../testing/fixtures.ts';
import { button, expectAlert, heading } from '../testing/page.ts';

const cardOf = (page: Page) => page.getByTestId('dashboard-credit-score');
/**
 * Takes a whole text from 500 to 899: "752" matches, "499" and "1752" don't.
 */
const SCORE = /^[5-8]\d\d$/;
/** Under the meter, after the score itself. */
const BOUND_COUNT = 5;

test('the credit score is removed, switched on again, paused, and masked in demo mode', async ({ app, page }) => {
  const card = cardOf(page);
  await app.open('/dashboard');
  await loadLowerCards(page);
  await card.getByRole('button', { name: 'Credit score options' }).click();
  await page.getByRole('menuitem', { name: 'Remove credit data access' }).click();
  await expectAlert(page, 'statement balances and credit scores', 'Remove access');
  await card.getByRole('button', { name: 'Enable credit score' }).click();
  // Six matches: the score and the five bounds under the meter. Since the score comes first,
  // `first()` picks it out below.
  await expect(card.getByText(SCORE)).toHaveCount(BOUND_COUNT + 1);
  await expect(card).toContainText(/made.up/i);
  const score = await card.getByText(SCORE).first().innerText();
  await card.getByRole('button', { name: 'Other household members' }).click();
  await expect(card.getByText('803')).toBeVisible();
  await app.expectAccessible();

  await card.getByRole('button', { name: 'About credit scores' }).click();
  await expect(heading(page, 'Credit score')).toBeVisible();
  await expect(page.getByText('You can turn it on in the credit score card')).toBeVisible();
  await app.expectAccessible();
  await button(page, 'Done').click();

  await app.restart();
  await loadLowerCards(page);
  await expect(card.getByText(SCORE).first()).toHaveText(score);
  await card.getByRole('button', { name: 'Credit score options' }).click();
  await page.getByRole('menuitem', { name: 'Pause tracking' }).click();
  await expect(card).toContainText('Credit score tracking paused');
  await app.restart();
  await loadLowerCards(page);
  await card.getByRole('button', { name: 'Resume credit score tracking' }).click();
  // The same number as before the pause, so pausing hides the score without replacing it.
  await expect(card.getByText(SCORE).first()).toHaveText(score);

  await app.open('/demo-mode');
  await button(page, 'Turn on').click();
  await expect(button(page, 'Turn off')).toBeVisible();
  await app.open('/dashboard');
  await loadLowerCards(page);
  await expect(card).toContainText('***');
  await expect(card).toContainText('Hidden');
  // One match fewer than the six above: the bounds stay readable, while the score itself has given
  // way to asterisks.
  await expect(card.getByText(SCORE)).toHaveCount(BOUND_COUNT);
});
