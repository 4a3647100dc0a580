/*
 * Sets up the recap for pictures: its card, the consent, its five pages, and the cases where
 * something is missing, slow or failing. Pages are reached by pressing the buttons in BUTTONS from
 * the overview on, so a page's position in the list says how many presses it takes. Special cases
 * are prepared on the server before the recap is opened.
 */
import { loadLowerCards } from '../dashboard/dashboard.helpers.ts';
import type { App } from '../testing/fixtures.ts';
import { picture } from '../testing/picture.ts';
import { button } from '../testing/page.ts';
import { bringCardFile, openRecap, overview, pressRecapCard, recapCard } from './recap.helpers.ts';

const HOUSEHOLD = { sample: true, transactions: 2500 };
/**
 * The order is that of the pages: each button exists only on the page before the one it leads to.
 */
const BUTTONS = [
  'Next up: net worth',
  'Next up: spending',
  'Next up: upcoming transactions',
  'Finish reviewing your recap',
];

const REVIEW = `mutation ($input: ReviewRecurringStreamInput!) {
  reviewRecurringStream(input: $input) { stream { id } }
}`;

/** Has all bills and income wait for their review, as after a first import. */
async function forgetReviews(app: App) {
  const { streams } = await app.graphql<{ streams: { stream: { id: string } }[] }>(
    '{ streams: recurringTransactionStreams { stream { id } } }',
  );
  for (const { stream } of streams) {
    await app.graphql(REVIEW, { input: { streamId: stream.id, reviewStatus: 'pending' } });
  }
}

picture('recap-card', async ({ app, page }) => {
  await app.open('/');
  await loadLowerCards(page);
  // Brings the card to the middle of the window, as it would otherwise sit at an edge or outside.
  await recapCard(page).evaluate((element) => element.scrollIntoView({ block: 'center' }));
});

picture('recap-consent', async ({ app, page }) => {
  await app.open('/');
  await pressRecapCard(page);
  await button(page, 'Continue').waitFor();
});

for (const [index, name] of ['overview', 'net-worth', 'spending', 'recurring', 'conclusion'].entries()) {
  picture(
    `recap-${index + 1}-${name}`,
    async ({ app, page }) => {
      await openRecap(page, app);
      await overview(page).waitFor();
      // The index is the number of presses: overview needs 0, spending 2 and conclusion 4.
      for (const next of BUTTONS.slice(0, index)) await button(page, next).click();
    },
    HOUSEHOLD,
  );
}

for (const [index, name] of ['recurring', 'conclusion'].entries()) {
  picture(
    `recap-unreviewed-${name}`,
    async ({ app, page }) => {
      // The reviews have to be undone before the recap opens, so that it is made from the pending
      // state.
      await forgetReviews(app);
      await openRecap(page, app);
      await overview(page).waitFor();
      // Starts at 3 presses for the recurring page, and 4 reach the conclusion.
      for (const next of BUTTONS.slice(0, 3 + index)) await button(page, next).click();
    },
    HOUSEHOLD,
  );
}

picture(
  'recap-missing-account',
  async ({ app, page, household }) => {
    // The purchases stop 24 days ago, so this card has nothing for last week while the sample's
    // accounts do.
    await bringCardFile(page, app, household, [100, 24]);
    await openRecap(page, app);
    await overview(page).waitFor();
  },
  HOUSEHOLD,
);

picture(
  'recap-nothing-known',
  async ({ app, page, household }) => {
    await bringCardFile(page, app, household, [100, 24]);
    await app.graphql('mutation { updateUserProfile(input: { aiAssistantOptedIn: true }) { userProfile { id } } }');
    // Goes straight to the address, with the consent given by hand: without anything known of last
    // week, the dashboard has no card for openRecap to press.
    await app.open('/dashboard/weekly-recap');
    await page.getByText('Nothing is known of last week yet').waitFor();
  },
  { sample: false },
);

picture('recap-loading', async ({ app, page, controls }) => {
  // Refusing without end keeps the recap in its waiting state for as long as the picture needs.
  await controls.refuse('recap.ready', { message: 'Not yet', times: Infinity });
  await openRecap(page, app);
  await page.getByText('Feel free to close this page').waitFor();
});

picture('recap-failing', async ({ app, page, controls }) => {
  await controls.refuse('Common_GetWeeklyRecap', { message: 'Not now', times: Infinity });
  await openRecap(page, app);
  await button(page, 'Try again').waitFor();
});
