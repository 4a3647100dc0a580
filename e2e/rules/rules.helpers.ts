/*
 * Gives tests and pictures one set of steps for the rules list and the rule editor, bound to a
 * page and an app. Steps such as `nameIs` and `setCategory` build on `add`, which starts in the
 * open editor and returns to it, so they can follow one another in any order between `create` and
 * `save`. Purchases and categories go through GraphQL instead of the screen.
 */
import type { Page } from '@playwright/test';
import type { App } from '../testing/fixtures.ts';
import { button, field } from '../testing/page.ts';

type Named = { id: string; name: string };

/** The rules list and the rule editor. */
export function ruleScreens(page: Page, app: App) {
  // Matches only the beginning, because a row's label goes on with its value once it has one. The
  // title becomes part of a pattern, so it must not contain characters with a special meaning
  // there.
  const row = (title: string) => button(page, new RegExp(`^${title}`));
  const back = () => button(page, 'Back').click();
  // A locator looks for its element only when used, so it can be made before the editor is open.
  const preview = button(page, /^Would change/);

  /** Opens a condition or an action that is off, switches it on and lets `fill` give it its value. */
  async function add(title: string, fill: () => Promise<unknown>) {
    await row(title).click();
    await page.getByRole('switch', { name: title }).click();
    await fill();
    await back();
  }

  return {
    ...{ row, back, preview, add },
    open: () => app.open('/settings/rules'),
    create: () => button(page, 'Create a new rule').first().click(),

    nameIs: (name: string) => add('Matches merchant name', () => field(page, 'Name').fill(name)),

    setCategory: (name: string) =>
      add('Update category', async () => {
        await button(page, /^Update category to/).click();
        // The list of categories opens above other dialogs, so the last search box and the last
        // dialog are the ones on top.
        await page.getByRole('searchbox').last().fill(name);
        await page.getByRole('dialog').last().getByText(name, { exact: true }).click();
      }),

    /** Confirms the summary, by choice with the existing transactions. */
    async save({ withExisting = false } = {}) {
      await button(page, 'Save').click();
      const summary = page.getByRole('dialog', { name: 'Does this look right?' });
      // The switch is clicked, not set, so without `withExisting` it stays as the summary shows
      // it.
      if (withExisting) await summary.getByRole('switch', { name: /^Also change \d+ existing/ }).click();
      await summary.getByRole('button', { name: 'Save' }).click();
    },

    /** Adds a purchase without a category, as a bank would bring it. */
    async buyAt(merchantName: string) {
      // `displayName` is asked for as `name`, so that accounts and categories fit the same type.
      const { accounts, categories } = await app.graphql<{ accounts: Named[]; categories: Named[] }>(
        '{ accounts { id name: displayName } categories { id name } }',
      );
      const { createTransaction } = await app.graphql<{ createTransaction: { transaction: Named } }>(
        'mutation Add($input: CreateTransactionMutationInput!) { createTransaction(input: $input) { transaction { id } } }',
        {
          input: {
            merchantName,
            amount: -12.5,
            accountId: accounts.find(({ name }) => name === 'Joint Checking')?.id,
            categoryId: categories.find(({ name }) => name === 'Uncategorized')?.id,
          },
        },
      );
      return createTransaction.transaction.id;
    },

    async getCategory(id: string) {
      // Asks the server and not the screen, so a test learns what was stored even while the page
      // shows something older.
      const { getTransaction } = await app.graphql<{ getTransaction: { category: Named } }>(
        'query Get($id: UUID!) { getTransaction(id: $id) { category { name } } }',
        { id },
      );
      return getTransaction.category.name;
    },
  };
}
