/*
 * Walks through the monthly and the yearly review as a user does, and checks that figures on its
 * pages agree with the transactions and balances they lead to. Expected values are read from the
 * page or computed from the date, as the household's months move with the calendar. The order
 * within a test matters, for each step starts on the page where the last one ended. Restarts near
 * the end show that a finished review is remembered.
 */
import { loadLowerCards } from '../dashboard/dashboard.helpers.ts';
import { expect, test, type App } from '../testing/fixtures.ts';
import { button, heading } from '../testing/page.ts';
import { moveToJanuary, next, openLastMonth, openLastMonthCard, reviewCard, turnPage } from './reviews.helpers.ts';

// Whoever asks for less motion sees each page at once, as the checks for accessibility need it.
test.use({ contextOptions: { reducedMotion: 'reduce' } });

test('a month is reviewed: its figures lead to what they are made of, and it can be left, resumed and shared', async ({
  page,
  app,
}) => {
  const { card, month } = await openLastMonth(page, app);
  await expect(heading(page, /^You (kept|spent) \$/)).toBeVisible();
  await app.expectAccessible();
  const count = button(page, /transactions$/i);
  // Takes the number with its separators: from "1,204 transactions" it keeps "1,204", which the
  // summary behind the button must repeat.
  const counted = /[\d,]+/.exec(await count.innerText())?.[0] ?? '';
  await count.click();
  await expect(page.getByTestId('transactions-summary')).toContainText(`${counted} transactions`);
  await button(page, 'Close').click();
  await next(page).click();

  const bar = button(page, new RegExp(`^Spending, ${month}`));
  // Read before the click, because the bar's screen is then covered by its transactions.
  const amount = /\$[\d,.]+/.exec(await bar.innerText())?.[0] ?? '';
  await bar.click();
  await expect(page.getByTestId('transactions-summary')).toContainText(amount);
  await button(page, 'Close').click();
  await next(page).click();
  await expect(heading(page, / came first\.$/)).toBeVisible();
  await app.expectAccessible();

  await button(page, 'Close').click();
  // The review was left on its third page, so resuming must show that page's heading again and not
  // the first page.
  await card.getByRole('button', { name: 'Resume' }).click();
  await expect(heading(page, / came first\.$/)).toBeVisible();
  await next(page).click();
  // Two turns, as the page of merchants lies between spending and net worth.
  await next(page).click();
  await expect(heading(page, /^It (grew|fell) by/)).toBeVisible();
  const netWorth = page.getByRole('button', { name: /since/ });
  const total = /\$[\d,]+\.\d\d/.exec(await netWorth.innerText())?.[0] ?? '';
  // The chart's months are named by three capitals and a year, so October is found by "OCT ’". The
  // latest total must then appear in the dialog which that month opens.
  await page.getByRole('button', { name: new RegExp(`^${month.slice(0, 3).toUpperCase()} ’`) }).press('Enter');
  await expect(page.getByRole('dialog').last()).toContainText(total);
  await button(page, 'Close').click();

  await next(page).click();
  await button(page, 'Share').click();
  await expect(heading(page, 'Share stats')).toBeVisible();
  await button(page, 'Back').click();
  await next(page).click();
  await expect(heading(page, 'Review complete!')).toBeVisible();
  await button(page, 'Finish').click();
  await expect(card).toContainText(`You've reviewed ${month}`);

  // Up to here the card could have known of the end from the running app alone. After a restart it
  // must still offer the review as one already seen.
  await app.restart();
  const { open } = await openLastMonthCard(page, app);
  await expect(open).toHaveText('See it again');
});

test('a review that can’t be saved says so', async ({ page, app, controls }) => {
  await openLastMonth(page, app);
  // Every attempt is refused, so a repeated save can't succeed unnoticed before the message is
  // checked.
  await controls.refuse('Mobile_UpdateReviewCheckinMutation', { message: 'Not now.', times: Infinity });
  // `isVisible` answers at once and doesn't wait. The loop is sound only because `turnPage`
  // returns after the old page's progress label has gone; plain clicks on Next could run ahead of
  // the check.
  while (!(await button(page, 'Finish').isVisible())) await turnPage(page);
  await expect(page.getByText("Your review wasn't saved")).toBeVisible();
  await button(page, 'Finish').click();
  // A review that wasn't saved isn't finished, so the card offers to resume it instead of showing
  // it again.
  await expect(reviewCard(page).getByRole('button', { name: 'Resume' })).toBeVisible();
});

/** The years that were reviewed to the end. */
async function countYears(app: App) {
  const { reviewCheckinsByMonth: years } = await app.graphql<{
    reviewCheckinsByMonth: { completedCheckins: object[] }[];
  }>('{ reviewCheckinsByMonth(reviewType: "yearly") { completedCheckins { id } } }');
  // A year may be listed with no completed check-in, and such a year doesn't count. Several
  // completed check-ins in one year still count as one.
  return years.filter(({ completedCheckins }) => completedCheckins.length > 0).length;
}

test.describe('in January', () => {
  test.use({ householdOptions: { sample: true, transactions: 2500 } });

  test('last year is offered once, and told month by month', async ({ page, app, controls }) => {
    const { lastYear: year, viewProgress } = await moveToJanuary(page, controls);
    await app.open('/');
    await expect(heading(page, new RegExp(`financial progress in ${year}`))).toBeVisible();
    await app.expectAccessible();
    await viewProgress.click();
    // The household's history may begin within that year.
    await expect(page.getByText(new RegExp(`^${year}($|, since )`))).toBeVisible();

    // Turns pages until the heading is found instead of counting them, so the test doesn't depend
    // on how many pages come before it.
    while (!(await heading(page, / cost the most\.$/).isVisible())) await turnPage(page);
    await app.expectAccessible();
    await button(page, /^Housing/).click();
    await expect(page.getByTestId('transactions-summary')).toContainText('$');
    await button(page, 'Close').click();
    // Next is missing once the review has closed, which ends the loop. The last turn closes the
    // dialog, and the progress bar vanishes with it.
    while (await next(page).isVisible()) await turnPage(page);
    await expect(page.getByRole('dialog')).toBeHidden();
    // The last page notes the end after all the pages before it.
    await expect.poll(() => countYears(app)).toBe(1);

    // The flag is still on and the clock still in January, so only the noted end can keep the
    // offer from coming back. The count must stay at one as well.
    await app.restart();
    await loadLowerCards(page);
    await expect(reviewCard(page)).toContainText('progress');
    await expect(page.getByRole('dialog')).toBeHidden();
    expect(await countYears(app)).toBe(1);
  });
});
