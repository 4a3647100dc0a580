/*
 * Follows savings advice from the first search to its results, on the advice page and from a
 * dashboard card, and through a search that fails. The first test reads how many insights remain
 * and checks each later count against that number, so it doesn't depend on how many the sample
 * household yields. Restarts in between show that completed and dismissed insights are remembered.
 */
import type { Page } from '@playwright/test';
import { loadLowerCards } from '../dashboard/dashboard.helpers.ts';
import { expect, test, type App } from '../testing/fixtures.ts';
import { button, heading } from '../testing/page.ts';

const YEARLY = 'Pay Reelhouse by the year';
const PHONES = 'Bring your two phone plans together';

// Long enough for a price to have risen.
test.use({ householdOptions: { sample: true, transactions: 1200 } });

const insight = (page: Page, description: string) => button(page, description);

async function findSavings(page: Page) {
  await button(page, 'Find savings').click();
  await expect(insight(page, YEARLY)).toBeVisible();
}

async function choose(page: Page, merchant: string, action: string) {
  await button(page, `Options for ${merchant}`).click();
  await page.getByRole('menuitem', { name: action }).click();
}

/**
 * Asks for one run at most, and gives undefined when there is none, so that a caller can go on
 * polling until a run appears.
 */
async function readRunStatus(app: App) {
  type Answer = { financialInsightRuns: { status: string }[] };
  return (await app.graphql<Answer>('{ financialInsightRuns(limit: 1) { status } }')).financialInsightRuns[0]?.status;
}

test('savings are found, worked through, dismissed and brought back', async ({ app, page }) => {
  await app.open('/advice');
  await expect(heading(page, /Spot hidden spending/)).toBeVisible();
  await app.expectAccessible();
  await findSavings(page);
  await app.expectAccessible();
  // The count is in the button's label: "Remaining 6" loses all but its digits and becomes 6. A
  // label without text would give NaN, which fails the comparison below.
  const text = await button(page, /^Remaining \d+$/).textContent();
  const remaining = Number(text?.replace(/\D/g, ''));
  expect(remaining).toBeGreaterThanOrEqual(4);

  await insight(page, YEARLY).click();
  await expect(page.getByText('0 of 3 done')).toBeVisible();
  await app.expectAccessible();
  // `all` doesn't wait for the checkboxes, it takes those present. The wait for "0 of 3 done"
  // above makes sure that they are there.
  for (const step of await page.getByRole('checkbox').all()) await step.click();
  await expect(page.getByText('You saved')).toBeVisible();
  await page.goBack();
  await expect(button(page, 'Completed 1')).toBeVisible();
  await expect(button(page, `Remaining ${remaining - 1}`)).toBeVisible();

  await choose(page, 'Larkspur Wireless', 'Not interested');
  await page.getByRole('textbox').fill('We like ours');
  await app.expectAccessible();
  await button(page, 'Submit').click();
  await expect(heading(page, 'Thanks for letting us know')).toBeVisible();
  await button(page, 'Close').click();
  await expect(insight(page, PHONES)).toBeHidden();
  // This button has no merchant: it shows the dismissed insights, where the one about phones has
  // to be.
  await button(page, 'Not interested').click();
  await expect(insight(page, PHONES)).toBeVisible();

  await app.restart();
  // One is completed and one dismissed, so 6 at first would be 4 here. Moving one back makes it 5,
  // and undoing the completed one 6 again.
  await expect(button(page, `Remaining ${remaining - 2}`)).toBeVisible();
  await button(page, 'Not interested').click();
  await choose(page, 'Larkspur Wireless', 'Move back to opportunities');
  await expect(button(page, `Remaining ${remaining - 1}`)).toBeVisible();
  await choose(page, 'Reelhouse', 'Mark as incomplete');
  await expect(button(page, `Remaining ${remaining}`)).toBeVisible();
  await app.restart();
  await expect(button(page, `Remaining ${remaining}`)).toBeVisible();
});

test('the dashboard starts a search, waits for it, and leads to its results', async ({ app, page, controls }) => {
  // Without a delay, the search could be over before the card is seen waiting for it.
  await controls.delay('insights.run', 4000);
  await app.open('/dashboard');
  await loadLowerCards(page);
  const card = page.getByTestId('dashboard-found-money');
  await card.scrollIntoViewIfNeeded();
  await card.getByRole('button', { name: 'Find savings' }).click();
  await expect(card.getByText('Looking for savings')).toBeVisible();
  await expect(page.getByText('Your savings opportunities are ready')).toBeVisible();
  await card.getByRole('button', { name: 'See my savings' }).click();
  await expect(insight(page, YEARLY)).toBeVisible();

  // Once the result is there, the page has to stop asking for it: the number of requests must be
  // the same eleven seconds later.
  const requests = await controls.requests('Common_GetLatestFinancialInsightRun');
  await page.waitForTimeout(11_000);
  expect(await controls.requests('Common_GetLatestFinancialInsightRun')).toHaveLength(requests.length);
});

test('a search that fails says so, and so does one that finds nothing', async ({ app, page, controls }) => {
  await controls.refuse('insights.run', { message: 'No luck' });
  await app.open('/advice');
  await button(page, 'Find savings').click();
  await expect(heading(page, 'We’re still looking for savings')).toBeVisible();

  // It is tried again by itself.
  await controls.delay('insights.find', 0);
  // An hour ahead, so that the next attempt falls due without the test waiting for it.
  await controls.advanceClock(60 * 60_000);
  await expect.poll(async () => readRunStatus(app)).toBe('completed');
  await app.restart();
  await expect(heading(page, 'You’re already maximizing your savings')).toBeVisible();
});
