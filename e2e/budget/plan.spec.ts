/*
 * Plans amounts in the budget and checks that the sums, other months, the dashboard and a
 * restarted app agree with them. The tests find rows and months by their accessible names, read
 * the dollars as numbers and compare them with what was there before, so they depend on no fixed
 * sample amounts. The later tests hold back, refuse or break the write, to see what the page shows
 * in the meantime and afterwards.
 */
import type { Page } from '@playwright/test';
import { expect, test } from '../testing/fixtures.ts';
import { button, expectAlert, field, heading, IN_DOUBT } from '../testing/page.ts';

const WRITE = 'Common_UpdateBudgetItem';

/** The overview lists the income, the expenses and what goes into goals. */
const EXPENSES = 1;

const planned = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^${name}, planned`) });
const month = (page: Page, monthsAhead: number) => {
  const date = new Date();
  // Sets the day to the first together with the month. From 31 January, one month ahead would
  // otherwise be 31 February, which JavaScript turns into a day in March. Month 12 rolls over into
  // the next January.
  date.setMonth(date.getMonth() + monthsAhead, 1);
  return page.getByRole('radio', { name: date.toLocaleDateString('en-US', { month: 'long', year: 'numeric' }) });
};

/**
 * Keeps digits and the minus sign: "-$1,234" gives -1234. It suits whole dollars only, as a
 * decimal point would be dropped too. A missing text gives NaN, which equals no expected sum.
 */
const readDollars = (text: string | null) => Number(text?.replace(/[^\d-]/g, ''));

/** The sum that a change of one amount moves. */
const leftToBudget = async (page: Page) =>
  readDollars(await page.getByRole('button', { name: /^Left to budget/ }).textContent());

async function enterAmount(page: Page, name: string, amount: string, { isForLater }: { isForLater: boolean }) {
  await planned(page, name).click();
  await expect(heading(page, name)).toBeVisible();
  await field(page, 'Amount').fill(amount);
  // setChecked states the wanted position, so the result does not depend on how the sheet sets the
  // switch at first.
  await page.getByRole('switch', { name: 'Apply to all future months' }).setChecked(isForLater);
  await button(page, 'Save').click();
}

test('this month and later ones are planned, and the sums follow', async ({ app, page }) => {
  await app.open('/budget');
  const groceries = planned(page, 'Groceries');
  await groceries.scrollIntoViewIfNeeded();
  await app.expectAccessible();
  const plannedBefore = readDollars(await groceries.textContent());
  const leftBefore = await leftToBudget(page);

  await enterAmount(page, 'Groceries', '612', { isForLater: false });
  await expect(groceries).toHaveText('$612');
  // The old amount is given back and the new one taken: with 600 planned and 100 left, 100 + 600 -
  // 612 leaves 88.
  await expect.poll(() => leftToBudget(page)).toBe(leftBefore + plannedBefore - 612);

  await month(page, 1).click();
  // The change was for one month, so the next one still has the old amount. The text is built
  // without a thousands separator, so that amount must be below 1,000.
  await expect(groceries).toHaveText(`$${plannedBefore}`);
  await enterAmount(page, 'Groceries', '634', { isForLater: true });
  await expect(groceries).toHaveText('$634');
  await month(page, 2).click();
  await expect(groceries).toHaveText('$634');

  await app.restart();
  // After a restart the amounts come from the server. The 634 for later months must not have
  // reached back into this one.
  await expect(groceries).toHaveText('$612');
  const expenses =
    (await page
      .getByText(/^\$[\d,]+ planned$/)
      .nth(EXPENSES)
      .textContent()) ?? '';
  // Leaves the budget on a later month, so that the dashboard has to show this month's expenses by
  // itself and not those last looked at.
  await month(page, 2).click();
  await expect(groceries).toHaveText('$634');

  await page.getByRole('tab', { name: 'Dashboard' }).click();
  await expect(page.getByTestId('dashboard-budget')).toContainText(expenses);
});

test('what rolls over into a month that was open before shows only as it is now', async ({ app, page, controls }) => {
  const QUERY = 'Common_GetJointPlanningData';
  await app.open('/budget');
  const remaining = page.getByText(/^-?\$[\d,]+ remaining$/).nth(EXPENSES);
  const travel = planned(page, 'Travel');
  const stored = readDollars(await travel.textContent());
  const thisMonth = (await remaining.textContent()) ?? '';
  await month(page, 1).click();
  // Waits until the figures of the other month have replaced these, which needs the two to differ.
  // Reading at once could store this month's sum under the wrong name.
  await expect(remaining).not.toHaveText(thisMonth);
  const nextMonth = (await remaining.textContent()) ?? '';

  await month(page, 0).click();
  await expect(remaining).toHaveText(thisMonth);
  const requestCount = (await controls.requests(QUERY)).length;
  await enterAmount(page, 'Travel', String(stored + 100), { isForLater: false });
  // The refetch after the save must have gone out before the delay is set, so that the delay meets
  // the request for the next month.
  await expect.poll(async () => (await controls.requests(QUERY)).length).toBeGreaterThan(requestCount);

  await controls.delay(QUERY, 1500);
  await month(page, 1).click();
  await expect(month(page, 1)).toBeChecked();
  // Reads once, without retrying: while the slow answer is on its way, the old sum must not be on
  // the screen even briefly.
  expect(await remaining.textContent()).not.toBe(nextMonth);
  // The 100 added to Travel are unspent and roll over, so 900 remaining next month becomes 1,000.
  await expect.poll(async () => readDollars(await remaining.textContent())).toBe(readDollars(nextMonth) + 100);
});

test('whoever looks at this month goes on with the next one when that begins', async ({ app, page }) => {
  // Installed before the app opens, so that the timers it starts run on the controlled clock.
  await page.clock.install();
  await app.open('/budget');
  await expect(month(page, 0)).toBeChecked();
  const nextMonth = new Date();
  nextMonth.setMonth(nextMonth.getMonth() + 1, 1);
  await page.clock.setSystemTime(nextMonth);
  // Setting the time fires no timers. Running a minute lets those that are due notice the new
  // month.
  await page.clock.runFor(60_000);
  // month() counts from the clock of the test process, which has not moved, so the month that has
  // just begun is still number 1 here.
  await expect(month(page, 1)).toBeChecked();

  // For a month that is over, later ones change only by choice.
  await month(page, 0).click();
  await planned(page, 'Groceries').click();
  const name = nextMonth.toLocaleDateString('en-US', { month: 'long', year: 'numeric' });
  await expect(page.getByRole('switch', { name: `Apply to ${name} and all later months` })).not.toBeChecked();
});

test('whoever reads late that an amount may not be saved reads which one, over whatever sheet', async ({
  app,
  page,
  allowConsoleError,
}) => {
  allowConsoleError(/ERR_CONNECTION_RESET/);
  let lose = () => {};
  // The promise hands out its resolve function as lose, so the test decides when the held write
  // breaks off.
  const isLost = new Promise<void>((resolve) => (lose = resolve));
  await page.route(/\/graphql\b/, async (route) => {
    // Other requests pass, or the budget itself could not load.
    if (!route.request().postData()?.includes(WRITE)) return route.fallback();
    await isLost;
    await route.abort('connectionreset');
  });

  await app.open('/budget');
  await enterAmount(page, 'Groceries', '700', { isForLater: false });
  await planned(page, 'Travel').click();
  await expect(heading(page, 'Travel')).toBeVisible();
  // The connection breaks only now, with the sheet of another category open, so the message has to
  // name Groceries and its month by itself.
  lose();
  const thisMonth = new Date().toLocaleDateString('en-US', { month: 'long', year: 'numeric' });
  await expect(page.getByRole('alertdialog')).toContainText(`${IN_DOUBT}Groceries, ${thisMonth}`);
});

test('an amount that is not saved makes way for the stored one', async ({ app, page, controls, allowConsoleError }) => {
  allowConsoleError(/500/);
  await app.open('/budget');
  const groceries = planned(page, 'Groceries');
  const stored = (await groceries.textContent()) ?? '';
  const leftBefore = await leftToBudget(page);

  await controls.refuse(WRITE, { message: 'Not now.' });
  await enterAmount(page, 'Groceries', '700', { isForLater: false });
  await expectAlert(page, 'Not now.');
  await expect(groceries).toHaveText(stored);

  // Two failures use up the first attempt and its repetition, so the page is left not knowing
  // whether the amount was stored. It says so and goes back to the stored one.
  await controls.fail(WRITE, { times: 2 });
  await enterAmount(page, 'Groceries', '700', { isForLater: false });
  await expectAlert(page, IN_DOUBT);
  await expect(groceries).toHaveText(stored);
  await expect.poll(() => leftToBudget(page)).toBe(leftBefore);

  // The second edit overtakes nothing: it waits for the slow one.
  await controls.delay(WRITE, 1500);
  await enterAmount(page, 'Groceries', '701', { isForLater: false });
  // The new amount shows while its write is still held up for a second and a half.
  await expect(groceries).toHaveText('$701');
  await enterAmount(page, 'Groceries', '702', { isForLater: false });
  await expect(groceries).toHaveText('$702');
  // Counts the writes of the whole test: one refused, two failed, then 701 and 702, which makes
  // five.
  await expect.poll(async () => (await controls.requests(WRITE)).length).toBe(5);
  await app.restart();
  // The restarted app reads what the server kept, so this shows that 702 was stored last.
  await expect(groceries).toHaveText('$702');
});
