/*
 * Drives the card-by-card review screen in a real browser, on a sample household. Setup goes
 * through GraphQL: openReview empties the review queue, adds purchases for the merchants it is
 * given, and waits until the first of them is the top card. The headings and the order of cards
 * can then be foretold exactly. From there the tests act through buttons and drags, while
 * `controls` refuses, fails, delays or counts requests by operation name. Reopening the screen
 * shows which results outlive the page.
 */
import type { Page } from '@playwright/test';
import { expect, test, type App } from '../testing/fixtures.ts';
import { button, IN_DOUBT } from '../testing/page.ts';

/**
 * These names are looked up in request bodies and handed to `controls`, so they must match the
 * operation names that the app sends.
 */
const MARK = 'Common_MarkTransactionAsReviewed';
const SAVE_CHOICE = 'Mobile_UpdateTransactionChoice';
const GENERAL_ERROR = 'Sorry, something went wrong. Please try again.';

test.use({ householdOptions: { sample: true, transactions: 60 } });

/** The cards behind the top one are hidden from the accessibility tree. */
const topCard = (page: Page, merchant: string) => button(page, `Merchant: ${merchant}`);

/** Leaves exactly these transactions to review, in this order. */
async function leaveToReview(app: App, merchants: string[]) {
  type Ids = { id: string }[];
  const { accounts, categories, allTransactions } = await app.graphql<{
    accounts: Ids;
    categories: Ids;
    allTransactions: { results: Ids };
  }>(
    `{ accounts { id } categories { id } allTransactions(filters: { needsReview: true }) { results(limit: 100) { id } } }`,
  );
  // Used twice below: to take old transactions out of the queue, and to put the new ones in.
  const update = (input: object) =>
    app.graphql(
      'mutation ($input: UpdateTransactionMutationInput!) { updateTransaction(input: $input) { transaction { id } } }',
      { input },
    );

  // The old queue goes first, or its cards would mix with the new ones. The query takes at most
  // 100 results, so anything waiting beyond that would stay in the queue.
  for (const { id } of allTransactions.results) await update({ id, reviewed: true });
  for (const [index, merchantName] of merchants.entries()) {
    // The first merchant is dated two days ago, the second three, and so on. With the newest
    // first, the cards therefore lie in the order of the array. The cut leaves the UTC day, such
    // as 2024-05-03.
    const date = new Date(Date.now() - (index + 2) * 86_400_000).toISOString().slice(0, 10);
    const { createTransaction } = await app.graphql<{ createTransaction: { transaction: { id: string } } }>(
      'mutation ($input: CreateTransactionMutationInput!) { createTransaction(input: $input) { transaction { id } } }',
      { input: { accountId: accounts[0]?.id, categoryId: categories[0]?.id, amount: -12.5, date, merchantName } },
    );
    // Flagging is a second step, because it needs the id that the creation returns.
    await update({ id: createTransaction.transaction.id, needsReview: true });
  }
}

/**
 * The tuple type demands at least one merchant, so the wait for `merchants[0]` has a card to look
 * for.
 */
async function openReview(app: App, page: Page, merchants: [string, ...string[]]) {
  await leaveToReview(app, merchants);
  await app.open('/rapid-transaction-review');
  await expect(topCard(page, merchants[0])).toBeVisible();
}

/** Starts on a button, which must not take the drag for a press. */
async function swipe(page: Page, merchant: string, distance: number) {
  // Hovering waits for the card to be visible and puts the pointer on the middle of the button,
  // where the press then lands. The box is read afterwards, as hovering may scroll.
  await topCard(page, merchant).hover();
  const { x, y, width, height } = (await topCard(page, merchant).boundingBox())!;
  await page.mouse.down();
  // The distance counts from the middle: positive goes right, negative left. Twelve steps give the
  // page a run of move events, as a finger would, instead of one jump.
  await page.mouse.move(x + width / 2 + distance, y + height / 2, { steps: 12 });
  await page.mouse.up();
}

test('swipes and buttons review, skip and undo, and the result is kept', async ({ app, page, controls }) => {
  await openReview(app, page, ['Alder Cafe', 'Birch Books', 'Cedar Gym']);
  await app.expectAccessible();

  // 30 pixels are too few to decide anything: the next swipe finds the same card still on top.
  await swipe(page, 'Alder Cafe', 30);
  await swipe(page, 'Alder Cafe', 170);
  await swipe(page, 'Birch Books', -170);
  // Three cards less two swiped leaves one.
  await expect(page.getByRole('heading', { name: '1 to review' })).toBeVisible();

  await button(page, 'Undo').click();
  await expect(topCard(page, 'Birch Books')).toBeVisible();
  await button(page, 'Undo').click();
  await expect(topCard(page, 'Alder Cafe')).toBeVisible();
  // Two swipes, two undos: nothing is left to take back.
  await expect(button(page, 'Undo')).toBeDisabled();

  await button(page, 'Skip').click();
  await expect(topCard(page, 'Birch Books')).toBeVisible();
  await button(page, 'Reviewed').click();
  await expect(topCard(page, 'Cedar Gym')).toBeVisible();
  // Listening starts before the click, so that a quick answer is not missed.
  const lastMark = page.waitForResponse((response) => !!response.request().postData()?.includes(MARK));
  await button(page, 'Reviewed').click();
  await lastMark;
  await expect(page.getByText('You reviewed 2 transactions. The 1 you skipped')).toBeVisible();
  // Two of the four requests mark Birch Books and Cedar Gym by button. The other two come from the
  // swipes and their undoing.
  expect(await controls.requests(MARK)).toHaveLength(4);

  // A blank page drops the document and its memory, so what shows after the restart has to come
  // from what was stored.
  await page.goto('about:blank');
  await app.restart();
  await app.open('/rapid-transaction-review');
  await expect(topCard(page, 'Alder Cafe')).toBeVisible();
  // The skipped card is still waiting, and the two reviewed ones are gone.
  await expect(page.getByRole('heading', { name: '1 to review' })).toBeVisible();
});

test('a review that is refused or fails brings its card back', async ({ app, page, controls, allowConsoleError }) => {
  allowConsoleError(/500/);
  await openReview(app, page, ['Alder Cafe']);

  // Each round spoils one request in its own way and names the words that must follow. `as const`
  // keeps the pairs as tuples, so that `spoil` can be called and `words` is text.
  for (const [spoil, words] of [
    [() => controls.refuse(MARK, { message: 'Not now.' }), "Couldn't mark as reviewed"],
    [() => controls.fail(MARK), IN_DOUBT],
  ] as const) {
    await spoil();
    await button(page, 'Reviewed').click();
    await expect(page.getByText(words)).toBeVisible();
    // A card that slid off the side would still pass as visible. Being in the viewport proves that
    // it came back.
    await expect(topCard(page, 'Alder Cafe')).toBeInViewport();
    // A review that did not happen leaves nothing to undo.
    await expect(button(page, 'Undo')).toBeDisabled();
    // The message has to go before the next round starts, so that it is not standing over the next
    // press.
    await expect(page.getByText(words)).toBeHidden();
  }

  // The third press goes through, and the total is 1 although the button was pressed three times.
  await button(page, 'Reviewed').click();
  await expect(page.getByText('You reviewed 1 transaction.')).toBeVisible();
});

test('a category waits for the server, and is sent once', async ({ app, page, controls }) => {
  await openReview(app, page, ['Alder Cafe']);
  await button(page, /^Category: /).click();
  await page.getByRole('searchbox').fill('grocer');
  await app.expectAccessible();

  await controls.refuse(SAVE_CHOICE, { message: 'Not now.' });
  await button(page, 'Groceries').click();
  // The refused choice leaves the list open, so Groceries can be pressed again once the alert is
  // closed.
  await expect(page.getByRole('alertdialog')).toContainText(GENERAL_ERROR);
  await button(page, 'OK').click();

  await controls.delay(SAVE_CHOICE, 600);
  // The delay keeps the first click's request under way while the second click arrives.
  await button(page, 'Groceries').dblclick();
  await expect(button(page, 'Category: Groceries')).toBeVisible();
  // One request was refused and one saved; the second half of the double click adds none.
  expect(await controls.requests(SAVE_CHOICE)).toHaveLength(2);
});

test('a card takes a new merchant, an owner and a new tag, and can be deleted', async ({ app, page }) => {
  await openReview(app, page, ['Alder Cafe', 'Birch Books']);

  await topCard(page, 'Alder Cafe').click();
  await page.getByRole('searchbox').fill('Aspen Bakery');
  await button(page, 'Create new merchant "Aspen Bakery"').click();

  await button(page, /^Owner: /).click();
  await page.getByRole('radio', { name: /Sam/ }).click();

  await button(page, /^Tags: /).click();
  await page.getByRole('searchbox').fill('Treats');
  await button(page, 'Add tag Treats').click();
  // Saving creates the tag but does not choose it; the checkbox does that in the next step.
  await button(page, 'Save').click();
  await page.getByRole('checkbox', { name: 'Treats' }).click();
  await button(page, 'Done').click();
  await expect(button(page, 'Tags: Treats')).toBeVisible();

  await page.goto('about:blank');
  await app.restart();
  await app.open('/rapid-transaction-review');
  await expect(topCard(page, 'Aspen Bakery')).toBeVisible();
  await expect(button(page, /^Owner: Sam/)).toBeVisible();
  await expect(button(page, 'Tags: Treats')).toBeVisible();

  await button(page, 'Delete').click();
  // The screen has a Delete button of its own, so the one that confirms is sought inside the
  // alert.
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  await expect(topCard(page, 'Birch Books')).toBeVisible();
  await expect(page.getByRole('heading', { name: '1 to review' })).toBeVisible();
});

test('a chosen order outlives the visit, and the parts of a split replace their card', async ({ app, page }) => {
  await openReview(app, page, ['Alder Cafe', 'Birch Books']);
  await button(page, /^Filter/).click();
  // The first press opens the choice by its present value, and the second picks the new one. Birch
  // Books is a day older than Alder Cafe, so it moves to the top.
  await button(page, 'Date (new to old)').click();
  await button(page, 'Date (old to new)').click();
  await button(page, 'Close').click();
  await expect(topCard(page, 'Birch Books')).toBeVisible();

  // Opened again with no order chosen, the screen must still put the older card first.
  await app.open('/rapid-transaction-review');
  await expect(topCard(page, 'Birch Books')).toBeVisible();

  await button(page, 'Split').click();
  // The card is worth $12.50, and 10.00 + 2.50 uses it up exactly.
  for (const amount of ['10.00', '2.50']) {
    await button(page, 'Add split').click();
    await page.getByRole('textbox', { name: 'Amount' }).fill(amount);
    await button(page, 'Save').click();
    // The form must be closed before the next round presses "Add split" again.
    await expect(page.getByRole('textbox', { name: 'Amount' })).toBeHidden();
  }
  await button(page, 'Split into 2 transactions').click();
  // Birch Books gives way to its two parts, and with Alder Cafe that makes three.
  await expect(page.getByRole('heading', { name: '3 to review' })).toBeVisible();
});
