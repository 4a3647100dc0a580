import type { Page } from '@playwright/test';
import { expect, test } from '../support/fixtures.ts';
import { button, heading } from '../support/page.ts';

const cardOf = (page: Page) => page.getByTestId('dashboard-credit-score');
const SCORE = /^[5-8]\d\d$/;

test('the credit score is switched on, masked in demo mode, and paused', async ({ app, page }) => {
  await app.graphql('mutation { disconnectSpinwheel { isDisconnected } }');
  const card = cardOf(page);
  await app.open('/dashboard');
  await card.getByRole('button', { name: 'Enable credit score' }).click();
  await expect(card.getByText(SCORE)).toHaveCount(1);
  await expect(card).toContainText('these scores are made up');
  const score = await card.getByText(SCORE).innerText();
  await card.getByRole('button', { name: 'Other household members' }).click();
  await expect(card.getByText('803')).toBeVisible();
  await app.expectAccessible();

  await card.getByRole('button', { name: 'About credit scores' }).click();
  await expect(heading(page, 'Credit score')).toBeVisible();
  await expect(page.getByText('Visit Quorvan on web for initial set up')).toBeVisible();
  await app.expectAccessible();
  await button(page, 'Done').click();

  await app.restart();
  await expect(card.getByText(score)).toBeVisible();
  await card.getByRole('button', { name: 'Credit score options' }).click();
  await page.getByRole('menuitem', { name: 'Pause tracking' }).click();
  await expect(card).toContainText('Credit score tracking paused');
  await app.restart();
  await card.getByRole('button', { name: 'Resume credit score tracking' }).click();
  await expect(card.getByText(score)).toBeVisible();

  await app.open('/demo-mode');
  await button(page, 'Turn on').click();
  await expect(button(page, 'Turn off')).toBeVisible();
  await app.open('/dashboard');
  await expect(card).toContainText('***');
  await expect(card).toContainText('Hidden');
  await expect(card.getByText(SCORE)).toHaveCount(0);
});
