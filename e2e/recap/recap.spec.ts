/*
 * Checks the weekly recap as a member meets it: consent, reading page by page, reopening, waiting,
 * failure, the way in from a notification, and a household that only has imported files. Slow and
 * failing recaps are produced by refusing operations through controls and then clearing them, so
 * the order of refusing, opening and clearing decides what the page shows.
 */
import { loadLowerCards } from '../dashboard/dashboard.helpers.ts';
import { expect, test } from '../testing/fixtures.ts';
import { button, heading } from '../testing/page.ts';
import { bringCardFile, openRecap, overview, pressRecapCard, recapCard } from './recap.helpers.ts';

const GET_RECAP = 'Common_GetWeeklyRecap';
const READY = 'recap.ready';

test('a member agrees, reads the week, rates it, asks a follow-up and finds the same words again', async ({
  page,
  app,
  controls,
}) => {
  await app.open('/');
  await pressRecapCard(page);
  await expect(heading(page, 'Your weekly financial check-in')).toBeVisible();
  await app.expectAccessible();
  // Nothing may be asked of the server about the week before the member has agreed.
  expect(await controls.requests(GET_RECAP)).toEqual([]);
  await button(page, 'Continue').click();

  await expect(overview(page)).toBeVisible();
  // Kept to compare after the restart: the overview has to come back word for word.
  const words = await overview(page).innerText();
  await app.expectAccessible();
  await button(page, 'Not helpful').click();
  await button(page, 'Inaccurate').click();
  await expect(button(page, 'Inaccurate')).toHaveAttribute('aria-pressed', 'true');

  await button(page, 'Next up: net worth').click();
  await expect(heading(page, /^Your net worth /)).toBeVisible();
  await app.expectAccessible();
  await button(page, 'Next up: spending').click();
  // The match must end in a digit, which leaves out the full stop of the sentence: "You spent
  // $1,234.56." gives "$1,234.56".
  const spent = /\$[\d,.]+\d/.exec(await heading(page, /^You spent /).innerText())?.[0] ?? '';
  await expect(page.getByRole('table')).toBeVisible();
  await app.expectAccessible();
  await button(page, 'Next up: upcoming transactions').click();
  await expect(heading(page, / due this week\.$/)).toBeVisible();
  await button(page, 'Finish reviewing your recap').click();
  await expect(page.getByText('fixed rules, not from an AI model')).toBeVisible();
  await app.expectAccessible();
  await button(page, 'Ask follow up questions').click();
  // Either the assistant or its introduction may open. first() keeps the check valid if both are
  // on the page, since a locator that matches two elements fails.
  await expect(
    page.getByRole('dialog', { name: 'Assistant' }).or(heading(page, 'Nice to meet you!')).first(),
  ).toBeVisible();

  await app.restart();
  await app.open('/');
  await pressRecapCard(page);
  await expect(overview(page)).toHaveText(words);
  await expect(page.getByText(`You spent ${spent}.`)).toBeVisible();
  // Exactly one request is counted at the end, so opening the recap again did not ask for a new
  // one.
  expect(await controls.requests(GET_RECAP)).toHaveLength(1);
});

test('a recap that takes its time is announced, and a failure passes by itself', async ({ page, app, controls }) => {
  // Has to be in place before the recap opens, or it could be ready before the waiting text is
  // seen.
  await controls.refuse(READY, { message: 'Not yet', times: Infinity });
  await openRecap(page, app);
  await expect(page.getByText('Feel free to close this page')).toBeVisible();
  await button(page, 'Close').click();
  // Lifted only after the recap is closed, so that the news has to reach the member elsewhere in
  // the app.
  await controls.clear();
  await page.getByText('Your Weekly Recap is ready!').waitFor();
  await button(page, 'View').click();
  await expect(overview(page)).toBeVisible();

  await controls.refuse(GET_RECAP, { message: 'Not now', times: Infinity });
  await page.reload();
  await pressRecapCard(page);
  await expect(page.getByText('No recap available')).toBeVisible();
  await app.expectAccessible();
  await controls.clear();
  // No button is pressed here: once the refusals are cleared, the page has to recover on its own.
  await expect(overview(page)).toBeVisible();
});

test('the weekly summary leads to the recap', async ({ page, app }) => {
  await app.open('/notifications');
  await button(page, /Your weekly recap is ready/).click();
  // This member has not agreed yet, so the notification leads to the consent first.
  await expect(heading(page, 'Your weekly financial check-in')).toBeVisible();
});

test.describe('who lives by files', () => {
  test.use({ householdOptions: { sample: false } });

  test('has a recap once a file brings the week', async ({ page, app, household }) => {
    // These purchases end 24 days ago, too early for last week, so no recap may be offered.
    await bringCardFile(page, app, household, [100, 24]);
    await app.open('/');
    await loadLowerCards(page);
    // Shows that the lower cards have loaded; only then does the absence of the recap card mean
    // anything.
    await expect(page.getByTestId('dashboard-investments')).toBeVisible();
    await expect(recapCard(page)).toBeHidden();
    // Carries on in the same account up to today. With a purchase every other day, last week has
    // some whichever weekday the test runs on.
    await bringCardFile(page, app, household, [22, 0]);
    // The page is not reloaded: the card has to appear on the open dashboard after the import.
    await recapCard(page).click();
    await button(page, 'Continue').click();
    await expect(overview(page)).toBeVisible();
  });
});
