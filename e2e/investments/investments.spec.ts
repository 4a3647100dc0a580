/*
 * Tests the investments screens from the outside: the sums and the chart, the filters, the life of
 * a holding from its search to its deletion, and what shows when loading fails or there is nothing
 * to load. Every test works through the shared screen controls. Server answers are bent through
 * controls, where refuse brings a message of the server to the screen and fail breaks a query.
 * Several checks first wait for a sign that the content is there, since counting or reading rows
 * does not wait.
 */
import { expect, test } from '../testing/fixtures.ts';
import { expectAlert } from '../testing/page.ts';
import { investmentsOn } from './investments.helpers.ts';

/**
 * Reads the first dollar amount with two decimals: 3 shares $1,234.50 becomes 1234.5. A text
 * without one gives NaN, which spoils the whole sum, so a row that cannot be read fails the test
 * instead of counting as zero.
 */
const toAmount = (text: string) => Number(/\$([\d,]+\.\d\d)/.exec(text)?.[1]?.replaceAll(',', ''));

test('the portfolio is the sum of its holdings, and can be read day by day', async ({ app, page }) => {
  const screen = investmentsOn(page);
  await app.open('/investments');
  await expect(page.getByText('S&P 500')).toBeVisible();
  await expect(screen.row('VTI')).toBeVisible();

  // The first visible text that consists of an amount and nothing else. It is a locator and is
  // looked up anew at every use, so the value of today is kept separately.
  const total = page
    .getByText(/^\$[\d,]+\.\d\d$/)
    .filter({ visible: true })
    .first();
  const today = await total.innerText();
  const rows = await screen.button(/shares?$/).allInnerTexts();
  // Compared to within half a cent, as adding decimal fractions leaves small rounding errors.
  expect(rows.reduce((sum, row) => sum + toAmount(row), 0)).toBeCloseTo(toAmount(today), 2);
  await app.expectAccessible();

  await page.getByRole('radio', { name: '1W' }).click();
  // Waits until the chart has taken on the new range, before its place is measured and the mouse
  // goes down.
  await expect(screen.chart).toHaveAttribute('aria-valuemax', '8');
  // The mouse works in coordinates of the page, so the chart's box is needed. It is null for an
  // element that is not visible.
  const box = await screen.chart.boundingBox();
  if (!box) throw new Error('The chart has no size.');
  await page.mouse.move(box.x + box.width - 30, box.y + 50);
  await page.mouse.down();
  // Drags from near the right edge to near the left: on a chart 390 wide at x 0, from 360 to 60.
  // The steps send moves in between, as a finger or a mouse would.
  await page.mouse.move(box.x + 60, box.y + 50, { steps: 8 });
  await expect(page.getByText(/^\w{3} \d+, \d{4} - \w{3} \d+, \d{4}$/)).toBeVisible();
  // While the button is held, the total belongs to the stretch chosen on the chart. Letting go
  // must bring back today's.
  await expect(total).not.toHaveText(today);
  await page.mouse.up();
  await expect(total).toHaveText(today);

  await page.getByRole('radio', { name: 'Change' }).click();
  await expect(screen.row('VTI').getByRole('img', { name: /^(Up|Down) / })).toBeVisible();
  await expect(page.getByRole('tab', { name: 'Page 1 of 2' })).toHaveAttribute('aria-selected', 'true');
  await page.getByRole('tab', { name: 'Page 2 of 2' }).click();
  // The second page may exist in the document before it is turned to, so being visible is not
  // enough and it has to lie within the viewport.
  await expect(page.getByText(/^\$[\d,.]+ \([\d.]+%\)$/).first()).toBeInViewport();
});

test('filters choose the accounts and the benchmark', async ({ app, page }) => {
  const screen = investmentsOn(page);
  const rows = screen.button(/shares?$/);
  await app.open('/investments');
  await expect(page.getByText('S&P 500')).toBeVisible();
  await expect(screen.row('VTI')).toBeVisible();
  // Counting does not wait, so it comes after a row has been seen. The number is compared with the
  // filtered list and again once the filters are cleared.
  const allCount = await rows.count();

  await screen.openFilters();
  await screen.button(/^Accounts/).click();
  await page.getByRole('checkbox', { name: /Roth IRA/ }).click();
  await screen.button('Done').click();
  await screen.button(/^Market Comparison/).click();
  await screen.button(/^Comparison to/).click();
  await page.getByRole('radio', { name: 'None' }).click();
  await screen.button('Back').click();
  // The choice already shows among the filters before Apply has put it into force.
  await expect(screen.button('Market Comparison None')).toBeVisible();
  await screen.button('Apply').click();

  await expect(page.getByText('S&P 500')).toBeHidden();
  // Two things were chosen, an account and no benchmark, yet the button counts 1.
  await expect(screen.button(/^Filter/)).toHaveText('1');
  await expect(rows).not.toHaveCount(allCount);

  await screen.openFilters();
  await screen.button('Clear all').click();
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(page.getByText('S&P 500')).toBeVisible();
  await expect(rows).toHaveCount(allCount);
});

test('a holding is added, edited and deleted, and only what the server took counts', async ({
  app,
  page,
  controls,
}) => {
  const screen = investmentsOn(page);
  // There is no button to save a quantity. Leaving the field sends it.
  async function saveQuantity(text: string) {
    await screen.quantity.fill(text);
    await screen.quantity.blur();
  }
  async function deleteHolding() {
    await screen.button('More options').click();
    await page.getByRole('menuitem', { name: 'Delete holding' }).click();
  }

  await app.open('/investments');
  await screen.openSearch();
  // Closing the search without a choice has to lead back, before it is opened again in earnest.
  await screen.button('Close').click();
  await expect(page.getByRole('searchbox')).toBeHidden();

  await screen.openSearch();
  await screen.search('kstl');
  await expect(page.getByText('1 result found')).toBeVisible();
  await app.expectAccessible();
  await screen.row('KSTL').click();
  await screen.quantity.fill('2.5');
  // Without an account nothing is added, and the form asks for one while keeping the quantity.
  await screen.button('Add holding').click();
  await expect(page.getByText('Choose an account')).toBeVisible();
  await screen.button(/^Account/).click();
  await page.getByText('Joint Brokerage').filter({ visible: true }).click();
  // Refuses one request. The next press succeeds without anything being entered again, so the form
  // must have kept its values.
  await controls.refuse('Common_CreateManualHolding', { message: 'Not today.' });
  await screen.button('Add holding').click();
  await expectAlert(page, 'Not today.');
  await screen.button('Add holding').click();
  await expect(screen.row('KSTL')).toContainText('2.50 shares');

  await screen.row('KSTL').click();
  await screen.button(/^Joint Brokerage/).click();
  await expect(screen.button(/^Type/)).toBeVisible();
  await app.expectAccessible();
  await controls.refuse('Common_UpdateHolding', { message: 'Not that many.' });
  await saveQuantity('900');
  await expectAlert(page, 'Not that many.');
  // The refused 900 gives way to 2.5, the last quantity that the server accepted.
  await expect(screen.quantity).toHaveValue('2.5');
  await saveQuantity('4');
  await screen.button(/^Type/).click();
  await page.getByRole('radio', { name: 'Derivative' }).click();
  await screen.button('Back').click();
  // The row of the account writes 4 shares, while the list of holdings writes 4.00 shares.
  await expect(screen.button(/^Joint Brokerage/)).toContainText('4 shares');
  await screen.button('Back').click();
  // The type chosen on the holding shows as a heading after going back, so the list has followed
  // the change.
  await expect(page.getByRole('heading', { name: 'Derivative' })).toBeVisible();

  await app.restart();
  await app.open('/investments');
  await expect(screen.row('KSTL')).toContainText('4.00 shares');
  await screen.row('KSTL').click();
  await screen.button(/^Joint Brokerage/).click();
  await controls.refuse('Common_DeleteHolding', { message: 'It has to stay.' });
  await deleteHolding();
  await expectAlert(page, 'It has to stay.');
  await deleteHolding();
  // Seeing another holding first shows that the list is back. On a screen still loading, KSTL
  // would be missing anyway.
  await expect(screen.row('VTI')).toBeVisible();
  await expect(screen.row('KSTL')).toBeHidden();
});

test('a holding is added from its account', async ({ app, page }) => {
  const screen = investmentsOn(page);
  await app.open('/accounts');
  await screen.button(/Joint Brokerage/).click();
  await expect(screen.row('VTI')).toBeVisible();
  await screen.openSearch();
  await screen.search('kstl');
  await screen.row('KSTL').click();
  await screen.quantity.fill('3');
  // Looked for within the dialog, as the account behind it has an Add holding button of its own.
  await page.getByRole('dialog').getByRole('button', { name: 'Add holding' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(screen.row('KSTL')).toContainText('3.00 shares');
});

test('a portfolio that fails to load says so and can be asked for again', async ({
  app,
  page,
  controls,
  allowConsoleError,
}) => {
  const screen = investmentsOn(page);
  allowConsoleError(/500/);
  // Fails every time until the controls are cleared, so no repeated request can succeed early. The
  // chart and the list load by queries of their own, which is why two buttons are expected.
  await controls.fail('Mobile_GetInvestmentsPortfolio', { times: Infinity });
  await controls.fail('Mobile_GetInvestmentsHoldingsList', { times: Infinity });
  await app.open('/investments');
  await expect(screen.button('Try again')).toHaveCount(2);

  await controls.clear();
  // The last button brings back the holdings alone. One button is left after that, so the next
  // click needs no choice between them.
  await screen.button('Try again').last().click();
  await expect(screen.row('VTI')).toBeVisible();
  await screen.button('Try again').click();
  await expect(screen.chart).toBeVisible();
});

test.describe('without investments', () => {
  test.use({ householdOptions: { sample: false } });

  test('a sample portfolio stands out of reach behind the invitation', async ({ app, page }) => {
    const screen = investmentsOn(page);
    await app.open('/investments');
    await expect(screen.button('Add account')).toBeVisible();
    await expect(page.getByText('$250,000.00').filter({ visible: true }).first()).toBeVisible();
    // The amount of the sample can be seen, but none of its rows, nor the buttons to add and to
    // filter, may be found as a button. The visible invitation and amount come first, because a
    // count of zero would also hold on an empty page.
    await expect(screen.button(/shares?$|Add holding|^Filter/)).toHaveCount(0);
    await app.expectAccessible();
  });
});
