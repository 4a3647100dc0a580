/*
 * Takes an account through three uploads of a CSV file: one that is refused, one that creates the
 * account and one that overlaps with it. The files are strings handed to the file chooser from
 * memory. The balance after a restart shows whether the overlapping rows were counted once.
 */
import { button } from '../testing/page.ts';
import { expect, test } from '../testing/fixtures.ts';

const STATEMENT = [
  'Transaction Date,Clearing Date,Description,Merchant,Category,Type,Amount (USD)',
  '03/02/2026,03/03/2026,BLUE DOOR CAFE,Blue Door Cafe,Restaurants,Purchase,4.50',
  '03/28/2026,03/29/2026,CORNER MARKET 7,Corner Market,Grocery,Purchase,30.10',
].join('\n');

test('a statement from the Wallet app becomes an account, and the next one joins it', async ({
  page,
  app,
  allowConsoleError,
}) => {
  await app.open('/accounts');
  await button(page, 'Add an account').click();
  await page.getByRole('searchbox').fill('apple');
  await page.getByRole('button', { name: /^Apple Card/ }).click();

  async function choose(content: string, name = 'Choose a file') {
    // Waiting starts before the click, since the event may fire before the click has returned.
    const chooser = page.waitForEvent('filechooser');
    await button(page, name).click();
    await (await chooser).setFiles({ name: 'statement.csv', mimeType: 'text/csv', buffer: Buffer.from(content) });
  }

  // The browser logs the refused upload as a failed request.
  allowConsoleError(/status of 400/);
  await choose('Something,else\n1,2');
  await expect(page.getByText("This isn't a statement that the Wallet app exported.")).toBeVisible();

  await choose(STATEMENT, 'Choose another file');
  await expect(page.getByText('Imported 2 transactions for Mar 2 - Mar 28.')).toBeVisible();
  await expect(page.getByText('Blue Door Cafe')).toBeVisible();

  await button(page, 'Import another').click();
  // Repeats both known rows and adds one without clearing date or category. One row is new, yet
  // the period spans the whole file.
  await choose(`${STATEMENT}\n04/01/2026,,CORNER MARKET 7,Corner Market,,Purchase,5`);
  await expect(page.getByText('Imported 1 transactions for Mar 2 - Apr 1.')).toBeVisible();
  await button(page, 'Close').click();

  await app.restart();
  await expect(page.getByText('Apple Card')).toBeVisible();
  // 4.50 + 30.10 + 5.00 = 39.60. With the repeated rows counted twice it would be 74.20.
  await expect(page.getByText('$39.60')).toBeVisible();
});
