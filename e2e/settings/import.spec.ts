/*
 * Drives the import screen in a browser, from choosing a file to the finished import and its undo.
 * The tests feed it small files made in memory, each with something the app can't settle alone:
 * the order of day and month, a foreign currency, turned signs, missing years. They answer the
 * questions and check what the preview and the buttons then say. The last test takes its file from
 * the app's own download instead.
 */
import { button, expectAlert } from '../testing/page.ts';
import { expect, TABLET, test } from '../testing/fixtures.ts';

/**
 * No date has a part above 12, so day and month can't be told apart. The two equal rows both
 * count, and the Total row has no date, which leaves 4 of the 5 rows to import. The quotes keep
 * the comma of 1,200.00 from splitting the amount.
 */
const FILE = [
  'Date,Description,Amount,Category,Account',
  '03/04/2026,BLUE DOOR CAFE,-4.50,Coffee Shops,Everyday',
  '03/04/2026,BLUE DOOR CAFE,-4.50,Coffee Shops,Everyday',
  '03/05/2026,CORNER MARKET,-30.10,Food from afar,Everyday',
  '04/06/2026,ACME PAYROLL,"1,200.00",Paychecks,Everyday',
  ',Total,1160.90,,',
].join('\n');

test('a file of another app becomes an account, brings nothing twice, and can be taken back', async ({ page, app }) => {
  await app.open('/settings/data');
  await button(page, 'Import from a file').click();

  async function choose() {
    // The wait is set up before the click, since a chooser that opens earlier would be missed.
    const chooser = page.waitForEvent('filechooser');
    await button(page, 'Choose a file').click();
    await (await chooser).setFiles({ name: 'history.csv', mimeType: 'text/csv', buffer: Buffer.from(FILE) });
  }
  await choose();
  await expect(page.getByText('Which day is 03/04/2026?')).toBeVisible();
  await page.getByRole('radio', { name: 'Mar 4, 2026' }).click();
  await button(page, /^Everyday/).click();
  await page.getByRole('radio', { name: 'New checking account' }).click();
  await button(page, 'Check 4 rows').click();
  await expect(page.getByText('There is no date.')).toBeVisible();
  // Another window size opens the screens anew.
  await page.setViewportSize(TABLET);
  // The button still offers 4 rows after the resize, so the answers and the check must outlive the
  // screens that held them.
  await button(page, 'Import 4 rows').click();
  await expect(page.getByText('4 rows imported')).toBeVisible();
  await expect(button(page, /^Acme Payroll/)).toBeVisible();

  await button(page, 'Back').click();
  // The same file again: the day is asked once more, but the account needs no second choice.
  await choose();
  await page.getByRole('radio', { name: 'Mar 4, 2026' }).click();
  await button(page, 'Check 4 rows').click();
  // All four rows are known by now, the doubled one included, so nothing is left to import.
  await expect(button(page, 'There is nothing new in this file')).toBeDisabled();
  await button(page, 'Back').click();
  await app.open('/settings/data/import');
  await button(page, /^history.csv/).click();
  await button(page, 'Undo import').click();
  await expectAlert(page, 'Undo this import?', 'Undo import');
  await expect(page.getByText('This import was undone')).toBeVisible();
  await app.open('/accounts');
  // Waiting for an account that stays shows that the list has loaded. Without it, the next check
  // would also pass on an empty page.
  await expect(page.getByText('Joint Checking')).toBeVisible();
  await expect(page.getByText('Everyday', { exact: true })).toBeHidden();
});

test('amounts in another currency come in only as their owner has said', async ({ page, app }) => {
  const rows = ['2026-03-13,CAFE,-4.50,USD,Everyday', '2026-03-14,BISTRO,-30.10,EUR,Everyday'];
  const file = ['Date,Description,Amount,Currency,Account', ...rows].join('\n');
  await app.open('/settings/data/import');
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'Choose a file').click();
  await (await chooser).setFiles({ name: 'trip.csv', mimeType: 'text/csv', buffer: Buffer.from(file) });
  await expect(page.getByText('Some amounts are in EUR, such as 30.10.')).toBeVisible();
  await expect(page.getByText('Please answer the question above.')).toBeVisible();
  await button(page, /^Everyday/).click();
  await page.getByRole('radio', { name: 'New checking account' }).click();
  // Each answer changes the count on the button: keeping the number leaves 2 rows to check,
  // leaving the EUR row out makes it 1.
  await page.getByRole('radio', { name: 'Keep the number, as $30.10' }).click();
  await expect(button(page, 'Check 2 rows')).toBeEnabled();
  await page.getByRole('radio', { name: 'Leave them out' }).click();
  await button(page, 'Check 1 row').click();
  await expect(page.getByText('In EUR')).toBeVisible();
  await expect(button(page, 'Import 1 row')).toBeEnabled();
});

test('the wrong way round is seen before anything comes in, and turned', async ({ page, app }) => {
  // Together with the -90 row these make four of five amounts negative, so the file looks like one
  // where a minus means spending. The purchase of 4.50 therefore first shows as money coming in.
  const returned = ['ZOO', 'FERN HALL', 'PAINTS'].map((name) => `2026-03-15,${name},-5`).join('\n');
  const file = `Date,Description,Amount\n2026-03-13,SQ *BLUE DOOR CAFE,4.50\n2026-03-14,THANK YOU,-90\n${returned}`;
  await app.open('/settings/data/import');
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'Choose a file').click();
  await (await chooser).setFiles({ name: 'card.csv', mimeType: 'text/csv', buffer: Buffer.from(file) });
  await expect(page.getByText('Blue Door Cafe', { exact: true })).toBeVisible();
  // The pattern allows just one part after the date, as no account is chosen yet. Once there is
  // one, the line has three parts, which the end of the test checks.
  await expect(page.getByText(/^Mar 13, 2026 · [^·]+$/)).toBeVisible();
  await expect(page.getByText('+$4.50')).toBeVisible();
  await button(page, 'Swap money in and out').click();
  // The swap turns the payment of -90 into +$90.00.
  await expect(page.getByText('+$90.00')).toBeVisible();
  // Without an Account column, one choice covers all rows.
  await button(page, /^All rows/).click();
  await page.getByRole('radio', { name: 'New credit card' }).click();
  await page.getByLabel('Name').fill('My card');
  await expect(page.getByText('Mar 13, 2026 · Uncategorized · My card')).toBeVisible();
});

test('a list without years and signs comes in as its owner says', async ({ page, app }) => {
  // The dates lack a year, the amounts have no sign, and the direction stands only in the words of
  // the Way column.
  const file = 'Date,Details,Way,Amount\n13-Sep,Shop,Ausgabe,25\n14-Sep,Ann,Einnahme,500\n15-Sep,Cafe,Ausgabe,5';
  await app.open('/settings/data/import');
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'Choose a file').click();
  await (await chooser).setFiles({ name: 'list.csv', mimeType: 'text/csv', buffer: Buffer.from(file) });
  await page.getByRole('radio', { name: '2024' }).click();
  await page.getByRole('radio', { name: 'Spent' }).click();
  // An exact match, so that "+$500.00" would not pass: with all amounts taken as spent, Ann's 500
  // is still shown without a plus.
  await expect(page.getByText('$500.00', { exact: true })).toBeVisible();
  await button(page, 'Way: Not used').click();
  await page.getByRole('radio', { name: 'Debit or credit' }).click();
  // What was said of the amounts alone is asked again.
  await page.getByRole('radio', { name: 'Spent' }).click();
  // With the Way column in use, the Einnahme row counts as money in and gains its plus.
  await expect(page.getByText('+$500.00')).toBeVisible();
  await expect(page.getByText(/^Sep 14, 2024/)).toBeVisible();
  await expect(page.getByText('Please choose an account above.')).toBeVisible();
});

test('a file that is no table says what it is', async ({ page, app }) => {
  await app.open('/settings/data/import');
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'Choose a file').click();
  await (await chooser).setFiles({ name: 'a.qif', mimeType: 'application/qif', buffer: Buffer.from('!Type:Bank\n^') });
  await expect(page.getByText('This is a Quicken file')).toBeVisible();
});

test('what is taken out is known again when it is read back', async ({ page, app }) => {
  await app.open('/settings/data');
  const saved = page.waitForEvent('download');
  await button(page, 'Download transactions').click();
  // `path()` resolves once the download is complete. Playwright stores the file under a random
  // name, so the import can't count on a .csv ending.
  const path = await (await saved).path();
  await button(page, 'Import from a file').click();
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'Choose a file').click();
  await (await chooser).setFiles(path);
  await expect(button(page, /^Check [\d,]+ rows$/)).toBeEnabled();
  // Waited for first, because the hidden check below would also pass before the preview is drawn.
  await expect(page.getByText('How it will look')).toBeVisible();
  await expect(button(page, 'Swap money in and out')).toBeHidden();
  await button(page, /^Check [\d,]+ rows$/).click();
  await expect(button(page, 'There is nothing new in this file')).toBeDisabled();
});
