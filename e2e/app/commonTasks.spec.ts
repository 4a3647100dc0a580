/*
 * Holds everyday tasks to a limit of taps, starting from the dashboard. Before each test, the app
 * opens and the budget card has to show an amount, so that no tap falls on a page that is still
 * loading. A test creates a thumb, presses through it what should count, and ends by comparing the
 * count with its limit. Typing, scrolling and clicks made without the thumb are left out of the
 * count.
 */
import type { Locator, Page } from '@playwright/test';
import { loadLowerCards } from '../dashboard/dashboard.helpers.ts';
import { expect, test } from '../testing/fixtures.ts';
import { button, field } from '../testing/page.ts';

/** Presses on what can be seen, and counts. What has to be looked for first is scrolled to by `find`. */
function createThumb(page: Page) {
  // Each thumb has a count of its own, kept in this closure, so its functions can be taken out of
  // the object and called alone.
  let taps = 0;
  return {
    async tap(target: Locator) {
      // A click would scroll to its target by itself and hide that it was out of sight, so this is
      // checked first. A tap counts once the click has succeeded.
      await expect(target).toBeInViewport();
      await target.click();
      taps++;
    },
    find: (target: Locator) => target.scrollIntoViewIfNeeded(),
    tab: (name: string) => page.getByRole('tab', { name, exact: true }),
    // A limit and not an exact number: a task that gets shorter still passes.
    expectTaps: (most: number) => expect(taps).toBeLessThanOrEqual(most),
  };
}

test.beforeEach(async ({ page, app }) => {
  await app.open('/');
  await expect(page.getByTestId('dashboard-budget')).toContainText('$');
});

test('the net worth is in sight, and so is the next of the first steps', async ({ page }) => {
  await expect(page.getByRole('heading', { name: /net worth$/ })).toBeInViewport();
  // A ratio of 1 asks for the whole chart, where the default is content with any part of it.
  await expect(page.getByRole('group', { name: 'Balance over time' })).toBeInViewport({ ratio: 1 });
  const guide = page.getByTestId('dashboard-getting-started');
  await expect(guide).toContainText('Next');
  await button(page, 'Show all steps').click();
  await expect(guide).toContainText('Create a budget');
});

test('a cash purchase takes five taps', async ({ page }) => {
  const { tap, tab, expectTaps } = createThumb(page);
  await tap(tab('Transactions'));
  await tap(button(page, 'Add transaction'));
  // The amount has the focus already, which saves a tap. The five are the tab, the button that
  // adds, the merchant's field, the suggestion and the button that saves.
  await expect(field(page, 'Amount')).toBeFocused();
  await page.keyboard.type('12.34');
  await tap(field(page, 'Merchant'));
  await page.keyboard.type('Old Mill');
  await tap(button(page, 'Old Mill Bakery'));
  // Account and category have to be filled in by now, as a tap on either would exceed the limit.
  await expect(button(page, /^Account/)).toContainText('Wallet');
  await expect(button(page, /^Category/)).toContainText('Groceries');
  await tap(button(page, 'Add Transaction'));
  await expect(button(page, /^Old Mill Bakery, \$12\.34/)).toBeInViewport();
  expectTaps(5);
});

test('the spending of last month by category takes four taps', async ({ page }) => {
  const { tap, tab, expectTaps } = createThumb(page);
  await tap(tab('Reports'));
  await tap(page.getByRole('radio', { name: 'Spending' }));
  await tap(button(page, /^Dates: /));
  await tap(page.getByRole('menuitem', { name: 'Last month' }));
  await expect(button(page, /^Dates: Last month, /)).toBeVisible();
  await expect(page.getByText('Total spending')).toBeInViewport();
  expectTaps(4);
});

test('money toward a goal takes five taps', async ({ page }) => {
  const { tap, find, expectTaps } = createThumb(page);
  const goal = page.getByTestId('dashboard-savings-goals').getByRole('button', { name: /^Down Payment/ });
  await loadLowerCards(page);
  await find(goal);
  await tap(goal);
  await tap(button(page, 'Allocate funds').first());
  await tap(page.getByRole('radio', { name: /^Rainy Day Savings/ }));
  await expect(field(page, 'Amount')).toBeFocused();
  await page.keyboard.type('20');
  await tap(button(page, 'Save'));
  await expect(field(page, 'Amount')).toBeHidden();
  expectTaps(5);
});

test('the budget opens where it was left, at the next start too', async ({ page, app }) => {
  const { tap, find, tab, expectTaps } = createThumb(page);
  const groceries = button(page, /^Groceries, planned/);
  // A plain click, because this first visit only prepares the place to come back to. The one tap
  // that counts follows the restart.
  await tab('Budget').click();
  await find(groceries);
  // Leaves time for the place in the list to be kept before the page is left.
  await page.waitForTimeout(1000);
  await page.goto('/');
  await app.restart();
  await tap(tab('Budget'));
  await expect(groceries).toBeInViewport();
  expectTaps(1);
});

test('what is due begins in sight after two taps', async ({ page }) => {
  const { tap, expectTaps } = createThumb(page);
  await tap(button(page, 'Open menu'));
  await tap(page.getByRole('link', { name: 'Recurring', exact: true }));
  // Towards a month's end, nothing may be left of it.
  const answer = page.getByText('Nothing more is due this month.').or(button(page, /^Options for /));
  // Several rows can match, and an expectation about one element fails when it finds more, so the
  // first is taken.
  await expect(answer.first()).toBeInViewport();
  expectTaps(2);
});

test('a category is corrected in two taps', async ({ page }) => {
  const { tap, find, expectTaps } = createThumb(page);
  const category = page.getByTestId('dashboard-transactions').getByRole('button', { name: /^Change category/ });
  await loadLowerCards(page);
  await find(category.first());
  await tap(category.first());
  await tap(button(page, 'Home Improvement'));
  // The locator is looked up anew each time, and its pattern leaves the category open, so it finds
  // the same button under its new name.
  await expect(category.first()).toHaveAccessibleName(/^Change category from Home Improvement, /);
  expectTaps(2);
});

test('a review takes one tap, a search two, and another plan three', async ({ page }) => {
  // Each of the three tasks gets a new thumb, so its count starts at 0 and the way back between
  // them is free.
  const review = createThumb(page);
  await review.tap(button(page, /^Let's review/));
  await expect(button(page, 'Reviewed')).toBeInViewport();
  review.expectTaps(1);
  await button(page, 'Back').click();

  const search = createThumb(page);
  await search.tap(search.tab('Transactions'));
  await search.tap(page.getByRole('searchbox'));
  await page.keyboard.type('Hollis');
  await expect(button(page, /^Hollis Hardware, /).first()).toBeInViewport();
  search.expectTaps(2);

  const plan = createThumb(page);
  await plan.tap(plan.tab('Budget'));
  await plan.tap(button(page, /^Interest, planned/));
  // `fill` focuses the field itself, so the three taps are the tab, the row and the button that
  // saves.
  await field(page, 'Amount').fill('90');
  await plan.tap(button(page, 'Save'));
  await expect(button(page, /^Interest, planned/)).toHaveText('$90');
  plan.expectTaps(3);
});

test('the performance is in front of the allocation, and a long note can be read', async ({ page }) => {
  await page.goto('/investments');
  await expect(page.getByText('S&P 500')).toBeVisible();
  await expect(page.getByRole('radio', { name: '1W' })).toBeInViewport();

  await page.goto('/transactions');
  await button(page, /\$/).first().click();
  const note = field(page, 'Notes');
  await note.fill('Eight lines\n'.repeat(8));
  // The difference is what would have to be scrolled inside the field. It comes to 0 once the
  // field is as tall as its text, which may take a moment after the filling.
  await expect.poll(() => note.evaluate((area) => area.scrollHeight - area.clientHeight)).toBe(0);
});
