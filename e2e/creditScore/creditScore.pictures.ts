/*
 * Brings the credit score card into four states to be pictured: with scores, switched off,
 * failing, and explained on a screen of its own. The first three end in `showCard`, which waits
 * for a text that belongs to the state.
 */
import type { Page } from '@playwright/test';
import { loadLowerCards } from '../dashboard/dashboard.helpers.ts';
import { picture } from '../testing/picture.ts';
import { button } from '../testing/page.ts';

async function showCard(page: Page, text: string | RegExp) {
  await loadLowerCards(page);
  const card = page.getByTestId('dashboard-credit-score');
  // The text is awaited before the scrolling, since a card that grows afterwards would no longer
  // be centred.
  await card.getByText(text).first().waitFor();
  await card.evaluate((element) => element.scrollIntoView({ block: 'center' }));
  return card;
}

picture('credit-score', async ({ app, page }) => {
  await app.open();
  const card = await showCard(page, '752');
  await card.getByRole('button', { name: 'Other household members' }).click();
  await showCard(page, '803');
});

picture('credit-score-off', async ({ app, page }) => {
  await app.graphql('mutation { disconnectSpinwheel { isDisconnected } }');
  await app.open();
  await showCard(page, 'Turn on credit score tracking');
});

picture('credit-score-failing', async ({ app, page, controls, allowConsoleError }) => {
  allowConsoleError(/500/);
  // Fails without end, so that a repeated request can't replace the error with a score.
  await controls.fail('Common_GetSpinwheelCreditScoreSnapshots', { times: Infinity });
  await app.open();
  await showCard(page, "We couldn't load your credit score");
});

picture('credit-score-about', async ({ app, page }) => {
  await app.open('/recurring/map-liabilities');
  await button(page, 'Done').waitFor();
});
