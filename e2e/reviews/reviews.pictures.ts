/*
 * Takes the pictures of the review: its card, its pages, its loading and failing states, and the
 * yearly one with its offer. Each callback only brings the screen to the state to be shown and
 * waits where that state comes late. Faults, delays and the January clock are set before the
 * dashboard opens, so that its first requests already meet them.
 */
import type { Page } from '@playwright/test';
import { picture } from '../testing/picture.ts';
import { button } from '../testing/page.ts';
import { moveToJanuary, next, openLastMonth, openLastMonthCard } from './reviews.helpers.ts';

/**
 * The order is that of the review itself, since the index is also the number of turns. 'spending'
 * has index 2, so it is reached by two clicks on Next and named `review-3-spending`.
 */
const PAGES = ['overview', 'cash-flow', 'spending', 'merchants', 'net-worth', 'share', 'success'];
const HOUSEHOLD = { sample: true, transactions: 2500 };

async function turnPages(page: Page, count: number) {
  for (let turned = 0; turned < count; turned++) await next(page).click();
}

picture(
  'review-card',
  async ({ app, page }) => {
    const { card } = await openLastMonthCard(page, app);
    await card.evaluate((element) => element.scrollIntoView({ block: 'center' }));
  },
  HOUSEHOLD,
);

for (const [index, name] of PAGES.entries()) {
  picture(
    `review-${index + 1}-${name}`,
    async ({ app, page }) => {
      await openLastMonth(page, app);
      await turnPages(page, index);
    },
    HOUSEHOLD,
  );
}

picture(
  'review-link',
  async ({ app, page }) => {
    await openLastMonth(page, app);
    await next(page).click();
    await button(page, /^Spending/)
      .first()
      .click();
    await page.getByTestId('transactions-summary').waitFor();
  },
  HOUSEHOLD,
);

picture('review-loading', async ({ app, page, controls }) => {
  // Holding back every request, not just one, keeps a repeated query from replacing the loading
  // text.
  await controls.delay('ReviewQuery', 20_000, { times: Infinity });
  const { open } = await openLastMonthCard(page, app);
  await open.click();
  await page.getByText('Looking back on your month...').waitFor();
});

picture('review-failing', async ({ app, page, controls, allowConsoleError }) => {
  allowConsoleError(/500/);
  // With no end to the failures, a retry can't succeed and take the button away.
  await controls.fail('ReviewQuery', { times: Infinity });
  const { open } = await openLastMonthCard(page, app);
  await open.click();
  await button(page, 'Try again').waitFor();
});

picture(
  'review-year',
  async ({ app, page, controls }) => {
    const { viewProgress } = await moveToJanuary(page, controls);
    await app.open('/');
    await viewProgress.click();
    await turnPages(page, 3);
  },
  HOUSEHOLD,
);

picture(
  'review-year-offer',
  async ({ app, page, controls }) => {
    const { viewProgress } = await moveToJanuary(page, controls);
    await app.open('/');
    await viewProgress.waitFor();
  },
  HOUSEHOLD,
);
