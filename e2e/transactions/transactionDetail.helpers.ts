/*
 * Gives the tests and pictures of the detail screen one shared set of locators and steps. `create`
 * adds the purchase through GraphQL, `open` finds it in the list and enters it, and the remaining
 * steps act on the screen that is then open. Nothing is remembered between calls: locators look up
 * the page when they are used, so they still work after a reload.
 */
import { resolve } from 'node:path';
import type { Page } from '@playwright/test';
import { expect, type App } from '../testing/fixtures.ts';
import { transactionsList } from './transactionsList.helpers.ts';

/**
 * The path starts from the working directory, so the run has to start at the project's root.
 */
export const RECEIPT = resolve('src/catalogue/images/tax-forms-with-calculator.jpg');

/** The detail screen and the forms around it, for a purchase of $84.32 at "Aspen Market". */
export function transactionDetail(page: Page, app: App) {
  const { button, rows, search } = transactionsList(page);
  // Matches the start of the label, since the row's value follows its title. The title is read as
  // a pattern, so special characters would need escaping.
  const row = (title: string) => button(new RegExp(`^${title}`));
  const amount = page.getByRole('textbox', { name: 'Amount' });
  const alert = page.getByRole('alertdialog');

  async function find(text = 'Aspen') {
    await app.open('/transactions');
    await search.fill(text);
    // Waits until the rows that do not match are gone. It also passes with no rows at all, so
    // callers check for the row they need.
    if (text) await expect(rows.filter({ hasNotText: text })).toHaveCount(0);
  }

  async function chooseCategory(name: string) {
    await row('Category').click();
    // Dialogs can lie on top of each other, as when a split's category is chosen. The last one is
    // taken as the topmost.
    await page.getByRole('searchbox').last().fill(name);
    await page.getByRole('dialog').last().getByText(name, { exact: true }).last().click();
    await expect(row('Category')).toContainText(name);
  }

  return {
    ...{ button, rows, row, amount, alert, find, chooseCategory },
    notes: page.getByRole('textbox', { name: 'Notes' }),

    async create() {
      type Named = { id: string; name: string }[];
      const { accounts, categories } = await app.graphql<{ accounts: Named; categories: Named }>(
        '{ accounts { id name: displayName } categories { id name } }',
      );
      // A purchase is a negative amount. A name that is not found gives an undefined id, which
      // JSON leaves out of the request.
      const input = {
        amount: -84.32,
        merchantName: 'Aspen Market',
        accountId: accounts.find(({ name }) => name === 'Joint Checking')?.id,
        categoryId: categories.find(({ name }) => name === 'Groceries')?.id,
      };
      const { createTransaction } = await app.graphql<{ createTransaction: { transaction: { id: string } } }>(
        'mutation Add($input: CreateTransactionMutationInput!) { createTransaction(input: $input) { transaction { id } } }',
        { input },
      );
      return createTransaction.transaction.id;
    },

    async open(text = 'Aspen') {
      await find(text);
      await rows.filter({ hasText: text }).first().click();
      await expect(amount).toBeVisible();
    },

    async attach(file: string | { name: string; mimeType: string; buffer: Buffer }) {
      await button('Add an attachment').click();
      // The wait has to be set up before the click that opens the chooser, and is awaited only
      // after it.
      const chooser = page.waitForEvent('filechooser');
      await button('Select existing photo...').click();
      await (await chooser).setFiles(file);
    },

    /** Without an amount, the split takes what is left. */
    async addSplit(dollars?: string, category?: string) {
      const editor = page.getByRole('dialog', { name: 'Add Split' });
      await button('Add split').click();
      // After a first part of 50.00, the remaining part of 84.32 is 34.32.
      if (dollars) await editor.getByRole('textbox', { name: 'Amount' }).fill(dollars);
      else await button(/^Use the remaining/).click();
      if (category) await chooseCategory(category);
      await editor.getByRole('button', { name: 'Save' }).click();
      await expect(editor).toBeHidden();
    },
  };
}
