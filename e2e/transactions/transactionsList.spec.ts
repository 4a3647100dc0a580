/*
 * Walks through the Transactions list as a user would: loading, searching, filtering, editing in
 * bulk and coming back to it. The expected numbers aren't written down but asked of the server
 * through `findMatches`, then compared with the total on the screen through `total`. `controls`
 * makes a GraphQL operation fail, be refused or be late by its name, and has to be told before the
 * step that sends it. It also keeps the requests sent, which shows what was loaded or saved and
 * how often.
 */
import { expect, PHONE, TABLET, test, type App } from '../testing/fixtures.ts';
import { IN_DOUBT } from '../testing/page.ts';
import { transactionsList } from './transactionsList.helpers.ts';

/**
 * These must equal the operation names the app sends, or the controls and the request counts would
 * miss them.
 */
const LIST = 'Mobile_GetTransactionsList';
const BULK_UPDATE = 'Common_BulkUpdateTransactionsMutation';
const BULK_DELETE = 'Common_BulkDeleteTransactionsMutation';

interface Matches {
  totalCount: number;
  results: { id: string; merchant: { name: string } }[];
}

/**
 * Asks for one result only, as `totalCount` still covers all matches. `orderBy` decides whose name
 * comes back: with `amount` it is the first in that order. Without a match, the count is 0 and the
 * name is empty.
 */
async function findMatches(app: App, filters: object = {}, orderBy = 'date') {
  const { allTransactions } = await app.graphql<{ allTransactions: Matches }>(
    `query ($filters: TransactionFilterInput, $orderBy: TransactionOrdering) {
      allTransactions(filters: $filters) { totalCount results(limit: 1, orderBy: $orderBy) { id merchant { name } } }
    }`,
    { filters, orderBy },
  );
  return { count: allTransactions.totalCount, firstName: allTransactions.results[0]?.merchant.name ?? '' };
}

/**
 * The label and the number stand together without a space in the element's text. The space after
 * the number keeps 12 from matching "Total120 transactions", and the missing "s" lets 1 match as
 * well.
 */
const total = (count: number) => new RegExp(`^Total${count} transaction`);

test('lists, pages and searches, and recovers from failed loads', async ({
  app,
  page,
  controls,
  allowConsoleError,
}) => {
  const { rows, list, summary, search, button } = transactionsList(page);
  const all = await findMatches(app);
  allowConsoleError(/status of 500/);

  // Fails without end, so that only `clear` lets a load through and the recovery is due to the
  // button.
  await controls.fail(LIST, { times: Infinity });
  await app.open('/transactions');
  await expect(page.getByText("We couldn't load your transactions")).toBeVisible();
  await controls.clear();
  await button('Try again').click();
  await expect(summary).toHaveText(total(all.count));
  await expect(summary).toContainText('$');
  await app.expectAccessible();

  // Set only after the first rows are there, so this time it is a further page that fails and the
  // rows stay.
  await controls.fail(LIST, { times: Infinity });
  await list.hover();
  await page.mouse.wheel(0, 5000);
  await expect(page.getByText("We couldn't load more transactions.")).toBeVisible();
  await controls.clear();
  await button('Try again').click();
  // One turn of the wheel may stop at the end of what is loaded, so it is repeated until a page
  // starting at row 90 was asked for.
  await expect(async () => {
    await page.mouse.wheel(0, 2000);
    expect((await controls.requests(LIST)).map(({ variables }) => variables?.offset)).toContain(90);
  }).toPass();

  await search.fill(all.firstName);
  // The server is given the same search, so its count holds for whatever merchant came first.
  await expect(summary).toHaveText(total((await findMatches(app, { search: all.firstName })).count));
  await expect(summary).toBeInViewport();
  await expect(rows.filter({ hasNotText: all.firstName })).toHaveCount(0);

  // A search without matches replaces the rows, and must not take the focus from whoever is still
  // typing.
  await search.fill('zzzz');
  await expect(page.getByText('matching your search of "zzzz".')).toBeVisible();
  await expect(search).toBeFocused();

  // No day's header lies over the total when the rows return.
  await search.clear();
  await expect(summary).toHaveText(total(all.count));
  // A trial click checks that the summary itself would receive the pointer at this spot near its
  // corner, and presses nothing.
  await summary.getByText('Total').click({ trial: true, position: { x: 2, y: 2 } });
});

// Makes one test per screen size, because a phone and a tablet may lay out the list and the
// details differently.
for (const [device, viewport] of Object.entries({ phone: PHONE, tablet: TABLET })) {
  test(`a scrolled list is where it was for whoever comes back from one of its transactions on a ${device}`, async ({
    app,
    page,
  }) => {
    const { rows, list, button } = transactionsList(page);
    await page.setViewportSize(viewport);
    await app.open('/transactions');
    await expect(rows.first()).toBeVisible();
    await list.hover();
    await page.mouse.wheel(0, 1000);
    // Polls because the place may be restored a moment after the list shows, and rounds because
    // `scrollTop` can be a fraction.
    const expectPlace = () => expect.poll(() => list.evaluate(({ scrollTop }) => Math.round(scrollTop))).toBe(1000);
    await expectPlace();

    const details = button('Delete transaction');
    // Picks the first row below the middle of the window. With a height of 800 and tops at 356,
    // 412 and 468, it is the one at 412. Such a row is in view already, whereas the first one
    // drawn may lie above the window, and scrolling to it would spoil the 1000 pixels.
    const middleRow = await rows.evaluateAll((all) => {
      const tops = all.map((row) => row.getBoundingClientRect().top);
      return tops.indexOf(Math.min(...tops.filter((top) => top > innerHeight / 2)));
    });
    await rows.nth(middleRow).click();
    // The app's own button and the browser's must both restore the place. Going forward opens the
    // details again for the next round.
    for (const goBack of [() => button('Back').click(), () => page.goBack()]) {
      await expect(details).toBeVisible();
      await goBack();
      await expectPlace();
      await page.goForward();
    }
    await expect(details).toBeVisible();
  });
}

test('filters, sorts and clears', async ({ app, page }) => {
  const { rows, summary, button, openFilters } = transactionsList(page);
  await app.open('/transactions');
  await openFilters();
  // Nothing is set yet, so there is nothing to clear.
  await expect(button('Clear all')).toBeDisabled();
  await app.expectAccessible();

  await button('Date (new to old)').click();
  await button('Amount (high to low)').click();
  await button('Amounts').click();
  await page.getByRole('radio', { name: 'Greater than' }).click();
  await page.getByRole('textbox', { name: 'Amount' }).fill('100.00');
  await page.getByRole('radio', { name: 'Debits only' }).click();
  await button('Apply').click();
  // The amount now shows as a choice in the form, but the list isn't filtered by it until the form
  // is applied as a whole.
  await expect(button('Remove Greater than $100')).toBeVisible();

  // A quick range applies all the rest with it.
  await button('All time').click();
  await page.getByRole('radio', { name: 'Last 12 months' }).click();
  // The dates are left out of this query, so the counts agree only as long as the household's
  // large debits all fall within the last 12 months.
  const large = await findMatches(app, { absAmountGte: 100, debitsOnly: true }, 'amount');
  // The three are the amount, the debits and the dates. The sort order isn't counted.
  await expect(button('Filters, 3')).toBeVisible();
  await expect(summary).toHaveText(total(large.count));
  // A plus sign marks money that came in, which debits can't have.
  await expect(rows.filter({ hasText: '+$' })).toHaveCount(0);
  await expect(rows.filter({ hasText: large.firstName }).first()).toBeInViewport();

  await openFilters();
  await button('Clear all').click();
  await expect(summary).toHaveText(total((await findMatches(app)).count));

  await openFilters();
  // Clearing removes the filters but keeps the sort order.
  await expect(button('Amount (high to low)')).toBeVisible();
  await button('Merchants').click();
  // The lookahead passes over the list's own field, "Search transactions", which would match
  // otherwise.
  await page.getByRole('searchbox', { name: /^Search(?! transactions)/ }).fill(large.firstName);
  await page.getByRole('checkbox', { name: large.firstName }).first().click();
  await button('Done').click();
  await expect(button(`Remove ${large.firstName}`)).toBeVisible();
  await button('Apply').click();
  await expect(rows.filter({ hasNotText: large.firstName })).toHaveCount(0);
});

test('a link filters what needs review, and all of it is marked at once', async ({ app, page, controls }) => {
  const { summary, button } = transactionsList(page);
  // Counted before anything is marked, since the button's name has to show this number.
  const { count } = await findMatches(app, { needsReview: true });
  await app.open('/transactions?needsReview=true');

  // The first attempt is refused, and the button must then offer the same count again, as nothing
  // was marked.
  await controls.refuse(BULK_UPDATE, { message: 'No.' });
  await button(`Mark all ${count} reviewed`).click();
  await button('Confirm').click();
  await button('OK').click();

  await button(`Mark all ${count} reviewed`).click();
  await button('Confirm').click();
  await button('View all transactions').click();
  await expect(summary).toHaveText(total((await findMatches(app)).count));
  // Asks the server too, since the screen alone could show a change that wasn't saved.
  expect((await findMatches(app, { needsReview: true })).count).toBe(0);
});

test('a bulk edit changes all matches but the one left out, only once and only on a yes', async ({
  app,
  page,
  controls,
  allowConsoleError,
}) => {
  const { rows, marks, summary, search, button, choose } = transactionsList(page);
  // Both the selection and the final count derive from this number. With 10 matches, 9 are edited
  // and 1 is left out.
  const { count } = await findMatches(app, { search: 'Coffee' });
  allowConsoleError(/status of 500/);
  await app.open('/transactions');

  await button('Select').click();
  await page.getByRole('checkbox', { name: 'Select all' }).click();
  // A new search drops the earlier selection. Otherwise "Select all" from the full list would
  // carry over to rows that are no longer shown.
  await search.fill('Coffee');
  await expect(summary).toHaveText(total(count));
  await expect(page.getByText('Select transactions')).toBeVisible();

  await page.getByRole('checkbox', { name: 'Select all' }).click();
  // Takes one row out again after all were selected, which leaves `count - 1`.
  await marks.first().click();
  await app.expectAccessible();
  await button('Edit').click();
  // Without a change there is nothing to review.
  await expect(button('Review changes')).toBeDisabled();
  // Escape closes the form only, and the selection outlasts it.
  await page.keyboard.press('Escape');
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(page.getByText(`${count - 1} selected`)).toBeVisible();

  await button('Edit').click();
  await page.getByRole('textbox', { name: 'Merchant' }).fill('Morning Coffee');
  await choose('Notes', 'Remove notes');
  await app.expectAccessible();
  // The double click stands for an impatient user, and must still send a single request. It can be
  // called again after an error because the form keeps what was entered.
  const apply = async () => {
    await button('Review changes').click();
    await button('Apply').dblclick();
  };

  await controls.refuse(BULK_UPDATE, { message: 'Not today.' });
  await apply();
  await expect(page.getByText("We couldn't update the transactions. Not today.")).toBeVisible();
  await controls.fail(BULK_UPDATE);
  await apply();
  await expect(page.getByText(IN_DOUBT)).toBeVisible();
  // Holds the answer back for a second, so that the second click falls while the first request is
  // still on its way.
  await controls.delay(BULK_UPDATE, 1000);
  await apply();
  await expect(page.getByText(`Updated ${count - 1} transactions`)).toBeVisible();
  // The search for "Coffee" is still on and finds the renamed ones as well, so the only other row
  // is the one left out.
  await expect(rows.filter({ hasNotText: 'Morning Coffee' })).toHaveCount(1);

  const sent = await controls.requests(BULK_UPDATE);
  // Three entries for three attempts: the refused, the failed and the delayed one. A double click
  // that sent twice would make more. The `null` is what removes the notes.
  expect(sent.map(({ variables }) => variables?.updates)).toEqual(
    Array(3).fill({ merchantName: 'Morning Coffee', notes: null }),
  );

  // Reads the result back after a restart, so it can't come from what the screen remembered.
  await app.restart();
  await app.open('/transactions');
  await search.fill('Morning Coffee');
  await expect(summary).toHaveText(total(count - 1));
});

test('hides with an undo, and deletes after asking', async ({ app, page, controls }) => {
  const { summary, button, editFirst, choose } = transactionsList(page);
  const { count } = await findMatches(app);
  await app.open('/transactions');

  await editFirst(2);
  await choose('Visibility', 'Hide transactions');
  await button('Review changes').click();
  await button('Apply').click();
  // Hidden transactions leave the total, and the undo brings both back.
  await expect(summary).toHaveText(total(count - 2));
  await button('Undo').click();
  await expect(summary).toHaveText(total(count));

  await editFirst(2);
  await controls.refuse(BULK_DELETE, { message: 'Not today.' });
  await button('Delete 2 transactions').click();
  await button("Yes, I'm Sure").click();
  await expect(page.getByText("We couldn't delete the transactions.")).toBeVisible();
  // The same button is there after the refusal, so the selection was kept for another try.
  await button('Delete 2 transactions').click();
  await button("Yes, I'm Sure").click();
  await expect(page.getByText('Transactions deleted successfully')).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(summary).toHaveText(total(count - 2));
  expect((await findMatches(app)).count).toBe(count - 2);
});

test('the bulk form does not call its tags failed while they are on their way', async ({ app, page, controls }) => {
  const { button, editFirst } = transactionsList(page);
  // Every request for the tags is held for a minute, so the form stays in its waiting state during
  // the checks.
  await controls.delay('Common_GetHouseholdTransactionTags', 60_000, { times: Infinity });
  await app.open('/transactions');
  await editFirst(2);
  // Waits for the row first, so that the check for the missing error isn't met by a form that
  // hasn't opened.
  await expect(button(/^Tags/)).toBeDisabled();
  await expect(button(/^Tags/)).not.toContainText("Couldn't load");
});

test('the total follows an edit that is answered after its screen was left', async ({ app, page, controls }) => {
  const { rows, summary, search, button } = transactionsList(page);
  await app.open('/transactions');
  await search.fill('Harbor Street Kiosk');
  // Exactly one match, as the amount follows "transaction" without an "s". The steps below rely on
  // this, since `rows` is clicked without choosing one.
  await expect(summary).toHaveText(/^Total1 transaction\$/);

  await rows.click();
  // The answer takes two seconds, so the user is back on the list before it arrives. Both the row
  // and the total must then take the new amount.
  await controls.delay('Mobile_UpdateTransactionDetailScreen', 2000);
  const amount = page.getByRole('textbox', { name: 'Amount' });
  await amount.fill('77.10');
  await amount.press('Enter');
  await button('Back').click();
  await expect(rows).toContainText('$77.10');
  await expect(summary).toContainText('$77.10');
});

test('a long press starts a selection, in which tags are added and taken away again', async ({
  app,
  page,
  controls,
}) => {
  const { rows, marks, button, editFirst } = transactionsList(page);
  // The same steps add the tag when the selected rows lack it and remove it when they have it, so
  // the test runs them twice. The last dialog is the summary, which lies over the form.
  const toggleVacation = async () => {
    await button(/^Tags:/).click();
    await page.getByRole('checkbox', { name: 'Vacation', exact: true }).click();
    await button('Done').click();
    await button('Review changes').click();
    await expect(page.getByRole('dialog').last()).toContainText('Vacation');
    await button('Apply').click();
  };
  await app.open('/transactions');

  await rows.first().hover();
  await page.mouse.down();
  // Checked while the mouse is still down, so it is the length of the press that selects and not
  // its release.
  await expect(marks.first()).toBeChecked();
  await page.mouse.up();
  await marks.nth(1).click();
  await expect(page.getByText('2 selected')).toBeVisible();
  await button('Edit').click();
  await toggleVacation();
  await expect(rows.nth(1)).toHaveAccessibleName(/tagged Vacation/);

  await editFirst(2);
  await toggleVacation();
  await expect(rows.nth(1)).not.toHaveAccessibleName(/tagged Vacation/);
  // One request for adding and one for removing.
  expect(await controls.requests(BULK_UPDATE)).toHaveLength(2);
});

test('a long list puts an edited amount in its new place', async ({ app, page, controls }) => {
  const { rows, list, summary, button, openFilters } = transactionsList(page);
  await app.open('/transactions');
  await openFilters();
  await button('Date (new to old)').click();
  await button('Amount (high to low)').click();
  await button('Apply').click();
  await list.hover();
  // Loads several pages first, so that the new place has to be found in a list that was put
  // together from many answers.
  await expect(async () => {
    await page.mouse.wheel(0, 2000);
    expect((await controls.requests(LIST)).map(({ variables }) => variables?.offset)).toContain(120);
  }).toPass();

  // The amounts of the others can't be changed there.
  const changeable = page.getByRole('button', { name: /^(?!.*, (pending|split)(,|$))/ });
  await rows.and(changeable).first().click();
  const amount = page.getByRole('textbox', { name: 'Amount' });
  // Meant to exceed the other amounts, so that sorting from high to low puts it at the top.
  await amount.fill('98765.43');
  await amount.press('Enter');
  await button('Back').click();
  await list.hover();
  // Far more than the list's length, as the browser stops at the top by itself.
  await page.mouse.wheel(0, -100_000);
  await expect(rows.filter({ hasText: '$98,765.43' })).toBeInViewport();
  await expect(summary).toBeInViewport();
});

test.describe('without accounts', () => {
  // Gives the tests in this group a household that starts without sample data.
  test.use({ householdOptions: { sample: false } });

  test('samples stand in for the list until the first account is added', async ({ app, page }) => {
    const { button, search } = transactionsList(page);
    await app.open('/transactions');
    await expect(page.getByTestId('placeholder-transactions')).toBeVisible();
    // The samples aren't real rows, so no search is offered over them.
    await expect(search).toHaveCount(0);
    await app.expectAccessible();

    await button('Add account').click();
    await button('Add manual account').click();
    await button('Credit Cards').click();
    await page.getByRole('textbox', { name: 'Name' }).fill('Store Card');
    await page.getByRole('textbox', { name: 'Balance' }).fill('120.50');
    // Several buttons bear this name by now, and the form's own is the last.
    await button('Add account').last().click();
    await expect(page.getByText('New transactions will show up here.')).toBeVisible();
    await expect(button('Add transaction')).toBeVisible();
  });

  test('an account that was added elsewhere is noticed on coming back', async ({ app, page }) => {
    await app.open('/');
    await page.getByRole('tab', { name: 'Transactions' }).click();
    await expect(page.getByTestId('placeholder-transactions')).toBeVisible();
    await transactionsList(page).button('Add account').click();
    // Adds the account past the app, which therefore can't know of it from its own request.
    await app.graphql(
      'mutation ($input: CreateManualAccountMutationInput!) { createManualAccount(input: $input) { account { id } } }',
      { input: { name: 'Jar', type: 'depository', subtype: 'checking', displayBalance: 5 } },
    );
    // Escape would do nothing before the dialog is open. Closing it is the return that must make
    // the list look again.
    await page.getByRole('dialog').waitFor();
    await page.keyboard.press('Escape');
    await expect(page.getByText('New transactions will show up here.')).toBeVisible();
  });
});
