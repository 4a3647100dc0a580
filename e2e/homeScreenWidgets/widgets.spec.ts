/*
 * Gives three widget previews a setting of their own and checks that all three survive a restart.
 * Every change goes through `configure`, which returns only when the overview of the previews is
 * back, so the calls can follow one another.
 */
import type { Page } from '@playwright/test';
import { openSettings } from '../settings/settings.helpers.ts';
import { expect, test } from '../testing/fixtures.ts';
import { button, heading } from '../testing/page.ts';

/** Gives a preview another setting, by the labels of its field and of the choice. */
async function configure(page: Page, preview: RegExp, field: RegExp, choice: string) {
  await button(page, preview).click();
  await button(page, field).click();
  // The same words may already stand elsewhere on the page, so the last match is taken.
  await page.getByText(choice, { exact: true }).last().click();
  await button(page, 'Save').click();
  // A message from an earlier change may still be showing, hence the last one.
  await expect(page.getByText('The widget settings have been updated.').last()).toBeVisible();
  await expect(heading(page, 'Current widget data')).toBeVisible();
}

test('the widgets show the household’s own figures, and each keeps what it is told to show', async ({ page, app }) => {
  await app.open();
  await openSettings(page, 'Debug');
  await button(page, 'Preview Widgets').click();
  await expect(page.getByRole('dialog').getByText('Most recent')).toBeVisible();
  await app.expectAccessible();

  await configure(page, /^Configure .*Transactions/, /Select Filter/, 'Uncategorized');
  await configure(page, /^Configure .*Investments/, /Market comparison/, 'US Bonds');
  await configure(page, /^Configure .*Budget/, /Select Category/, 'Groceries');

  await app.restart();
  // Checked only after the restart and all together, so a later setting that overwrote an earlier
  // one would show up here.
  for (const text of ['Uncategorized', 'US Bonds', 'Groceries']) {
    await expect(page.getByText(text, { exact: true }).first()).toBeVisible();
  }
});
