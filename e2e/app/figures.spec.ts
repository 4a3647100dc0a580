/*
 * Registers browser tests that press the figures on the reports and on other screens, and expects
 * no differences from any walk. Each test starts its walk before it opens a page, brings a screen
 * into some state, and passes a name for that state to the walk. The differences gather in the
 * walk and are compared with an empty list at the very end, so the failure lists what was found in
 * all the states. The constants at the top decide how many households, devices, ranges and
 * groupings are registered.
 */
import type { Page } from '@playwright/test';
import { loadLowerCards } from '../dashboard/dashboard.helpers.ts';
import { expect, PHONE, TABLET, test } from '../testing/fixtures.ts';
import { button } from '../testing/page.ts';
import { startWalk } from './figures.helpers.ts';
import { makeOdd, monthsAgo } from './oddHousehold.ts';

/**
 * With QUORVAN_FIGURES=20, the walk goes everywhere and presses up to 20 figures that look alike, which takes hours.
 * Otherwise it presses two, where figures were wrong before.
 */
const { QUORVAN_FIGURES } = process.env;
/**
 * Being set is what counts, not the value: 0 also makes the walk whole, and the number then goes
 * to alike.
 */
const isWhole = QUORVAN_FIGURES !== undefined;
const alike = Number(QUORVAN_FIGURES ?? 2);

const DEVICES = isWhole ? ['phone', 'tablet'] : ['phone'];
const HOUSEHOLDS = isWhole ? ['a plain household', 'one of odd data'] : ['one of odd data'];

const LAST_YEAR = 'Last 12 months';
/**
 * Not a label in the app but a name for the test, which chooseRange turns into a filter and two
 * dates.
 */
const PARTS = 'parts of months, with hidden transactions';
const QUICK_RANGES = ['Last 7 days', 'Last 14 days', 'Last 30 days', 'Last 60 days', 'This month', 'Last month'];
const LONG_RANGES = ['This year', 'Last year', 'All time'];
/**
 * Two ranges without the variable, eleven with it.
 */
const RANGES = [LAST_YEAR, PARTS, ...(isWhole ? [...QUICK_RANGES, ...LONG_RANGES] : [])];

const SCREENS = ['/settings/businesses', '/dashboard', '/accounts'];
const MORE_SCREENS = ['/transactions', '/budget', '/recurring', '/goals', '/investments', '/scanned-receipts'];

/** A phone offers the choices in a sheet of buttons, a wide window in a menu. */
async function choose(page: Page, pill: string, choice: string) {
  // Matches the name up to the colon, so the pill is found whatever choice it shows now.
  await button(page, new RegExp(`^${pill}: `)).click();
  // The choice goes into the pattern unescaped, so it must not hold characters that are special
  // there. The menu may add ", selected", so choosing the present choice again works too.
  await button(page, choice)
    .or(page.getByRole('menuitem', { name: new RegExp(`^${choice}(, selected)?$`) }))
    .click();
}

async function pickDate(page: Page, name: string, date: string) {
  const field = page.getByLabel('Date', { exact: true });
  await button(page, new RegExp(`^${name}`)).click();
  await field.fill(date);
  await field.press('Enter');
  // Both dates are entered in a field labelled Date, so the first must be gone before the next is
  // opened.
  await expect(field).toBeHidden();
}

async function chooseRange(page: Page, range: string) {
  // The reports open with this range: the button that leads to the others bears its name.
  if (range === LAST_YEAR) return;
  await button(page, /^Filters/).click();
  if (range === PARTS) await page.getByRole('radio', { name: 'Hidden and not hidden' }).click();
  await button(page, LAST_YEAR).click();
  // A ready range is done with this press, while the custom one goes on to its dates and Apply.
  if (range !== PARTS) return page.getByRole('radio', { name: range, exact: true }).click();
  await button(page, 'Custom range').click();
  await pickDate(page, 'Start date', monthsAgo(4, 15));
  await pickDate(page, 'End date', monthsAgo(1, 15));
  await button(page, 'Apply').click();
}

/** Some of all ranges have no transactions, or no income. */
async function isEmpty(page: Page) {
  if (!isWhole) return false;
  // Looking for the message doesn't wait for it, so the page must first be still for 500 ms,
  // longer than the walker's usual 150.
  await page.evaluate(() => window.walker.settle(500));
  return page
    .getByText(/^(?:Nothing matches these filters\.|No income or expenses in this period)$/)
    .filter({ visible: true })
    .first()
    .isVisible();
}

/** Waits for what comes last, and unfolds what is hidden. */
async function openWhole(page: Page, address: string) {
  if (address === '/dashboard') {
    await loadLowerCards(page);
    await expect(button(page, /^Morgan Design Studio/)).toBeVisible();
  }
  if (address !== '/accounts') return;
  await expect(button(page, /^Joint Checking/)).toBeVisible();
  const unfold = button(page, /^Show \d+ hidden/);
  // Counts anew after each press, until no button offers hidden accounts.
  while ((await unfold.count()) > 0) await unfold.first().click();
}

for (const household of HOUSEHOLDS) {
  for (const device of DEVICES) {
    test.describe(`each figure opens to itself in ${household}, on a ${device}`, () => {
      test.use({
        viewport: device === 'phone' ? PHONE : TABLET,
        // Fewer have no bills.
        householdOptions: { sample: true, transactions: isWhole ? 300 : 100 },
      });
      test.beforeEach(async ({ app, page, controls }) => {
        if (isWhole) test.setTimeout(3_600_000);
        if (household !== 'a plain household') await makeOdd(app, page, controls);
      });

      for (const range of RANGES) {
        test(`in the reports of ${range}`, async ({ app, page }) => {
          const walk = await startWalk(page, app);
          await app.open('/reports');
          await chooseRange(page, range);
          // In a short run, the last 12 months are walked by category alone.
          for (const grouping of isWhole || range === PARTS ? ['Category', 'Group', 'Merchant'] : ['Category']) {
            await choose(page, 'Group by', grouping);
            if (!(await isEmpty(page))) await walk.from(`Cash flow by ${grouping}`, alike);
          }
          if (isWhole || range === PARTS) {
            await choose(page, 'Chart', 'Flow');
            if (!(await isEmpty(page))) await walk.from('Flow', alike);
          }
          for (const tab of isWhole ? ['Spending', 'Income'] : []) {
            await page.getByRole('radio', { name: tab }).click();
            const groupings = ['Merchant', 'Group', 'Business', ...(tab === 'Spending' ? ['Fixed / Flexible'] : [])];
            // Spending has five groupings and Income four, so with two charts each they make ten
            // and eight walks.
            for (const grouping of [...groupings, 'Category']) {
              await choose(page, 'Group by', grouping);
              for (const chart of ['Bar', 'Pie']) {
                await choose(page, 'Chart', chart);
                if (!(await isEmpty(page))) await walk.from(`${tab} by ${grouping}, ${chart}`, alike);
              }
            }
          }
          expect(walk.differences).toEqual([]);
        });
      }

      test('on the other screens', async ({ app, page }) => {
        const walk = await startWalk(page, app);
        for (const [index, address] of [...SCREENS, ...(isWhole ? MORE_SCREENS : [])].entries()) {
          await (index === 0 ? app.open(address) : page.goto(address));
          await openWhole(page, address);
          await walk.from(address, alike);
        }
        expect(walk.differences).toEqual([]);
      });
    });
  }
}
