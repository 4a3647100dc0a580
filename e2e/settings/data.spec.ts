/*
 * Tests two settings pages: the one that deletes old data and the one with preferences. The first
 * test compares the server's answer before and after, so it notices any account or balance that
 * changes along with the deletion. The second checks that a switch follows the server, both when a
 * change is refused and when it is kept.
 */
import { expect, test } from '../testing/fixtures.ts';
import { button, expectAlert, heading } from '../testing/page.ts';
import { openSettings } from './settings.helpers.ts';

const PREVIEW = `query ($beforeDate: Date!) {
  previewDeleteTransactions(beforeDate: $beforeDate, includeSynced: true, includeManual: true, includeUploaded: true) {
    totalCount
  }
  accounts { id displayBalance }
}`;

interface Preview {
  previewDeleteTransactions: { totalCount: number };
  accounts: object[];
}

/**
 * The first day of the current month in UTC: 2026-03-17 is cut to "2026-03-" and becomes
 * 2026-03-01.
 */
const monthStart = new Date().toISOString().slice(0, 8) + '01';

test('old transactions and snapshots go for good, and balances stay', async ({ app, page }) => {
  const read = () => app.graphql<Preview>(PREVIEW, { beforeDate: monthStart });
  const before = await read();
  // The number goes into the button's label below, so the page has to announce as many
  // transactions as the server counts.
  const count = before.previewDeleteTransactions.totalCount;
  await app.open('/settings/data');

  for (const { row, choose, remove, question, done } of [
    {
      row: 'Delete transaction history',
      choose: /^Date/,
      remove: `Delete ${count} transactions`,
      question: /Are you sure you want to delete \d+ transactions/,
      done: /Successfully deleted/,
    },
    {
      row: 'Delete account balance snapshots',
      choose: /^Select a date/,
      remove: 'Delete account snapshots',
      question: /Are you sure you want to delete your account balance snapshots before/,
      done: 'Account balance snapshots successfully deleted',
    },
  ]) {
    await button(page, row).click();
    // Nothing can be deleted before a date is chosen, and the button has no count yet.
    await expect(button(page, /^Delete (transactions|account snapshots)$/)).toBeDisabled();
    await button(page, choose).click();
    // Matches the first of a month, as in "March 1st, 2026" or "March 1, 2026", but not the 11th
    // or 21st. The calendar has to open at the current month for the count to agree with
    // monthStart.
    await page
      .getByRole('button', { name: /\b1(st)?\b,? \d{4}/ })
      .first()
      .click();
    await button(page, remove).click();
    // Cancelling must keep the chosen date, as the same button is pressed again right after.
    await expectAlert(page, question, 'Cancel');
    await button(page, remove).click();
    await expectAlert(page, question, 'Delete');
    await expectAlert(page, done);
    await expect(button(page, /^Delete (transactions|account snapshots)$/)).toBeDisabled();
    await app.expectAccessible();
    await button(page, 'Back').click();
  }

  await app.restart();
  await expect(heading(page, 'Data')).toBeVisible();
  const after = await read();
  // Only the count may differ and must be 0. The accounts and their balances have to be the same
  // as before.
  expect(after).toEqual({ ...before, previewDeleteTransactions: { totalCount: 0 } });
});

test('a preference shows at once, is kept, and is taken back when the server refuses it', async ({
  app,
  page,
  controls,
}) => {
  await app.open();
  await openSettings(page, 'Preferences');
  const preference = page.getByRole('switch', { name: 'Review new transactions' });
  await controls.refuse('Common_UpdateHouseholdPreferences', { message: 'Not now.' });
  await preference.click();
  await expectAlert(page, 'Not now.');
  // The refused change must not stay on the page: the switch goes back to off.
  await expect(preference).not.toBeChecked();
  await preference.click();
  await expect(preference).toBeChecked();
  await app.expectAccessible();

  // The switch shows the change before the server has answered, so the request has to finish
  // before the restart.
  await page.waitForLoadState('networkidle');
  await app.restart();
  await page.goto('/settings/preferences');
  await expect(preference).toBeChecked();
});
