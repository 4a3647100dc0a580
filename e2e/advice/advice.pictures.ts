/*
 * Sets up three pictures of the advice page: before a search, with its results, and with one
 * result opened and its first step ticked. Each ends by waiting for something that state alone
 * shows.
 */
import { picture } from '../testing/picture.ts';
import { button } from '../testing/page.ts';

const OPTED_IN = 'mutation { setFinancialInsightsEnabled(input: { enabled: true }) { errors { message } } }';

picture('advice-start', async ({ page, app }) => {
  await app.open('/advice');
  await button(page, 'Find savings').waitFor();
});

picture('advice', async ({ page, app }) => {
  // Sent before the page opens, which then shows results with no press of "Find savings".
  await app.graphql(OPTED_IN);
  await app.open('/advice');
  await button(page, 'Pay Reelhouse by the year').waitFor();
});

picture('advice-detail', async ({ page, app }) => {
  await app.graphql(OPTED_IN);
  await app.open('/advice');
  await button(page, 'Pay Reelhouse by the year').click();
  await page.getByRole('checkbox').first().click();
  await page.getByText('1 of 3 done').waitFor();
});
