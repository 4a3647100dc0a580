import type { Page } from '@playwright/test';

/** A row's name is its merchant, then its amount. */
const ROW_NAME = /, \+?\$[\d,]+\.\d\d/;

/** The parts of the Transactions screen, and the steps that several flows take on it. */
export function transactionsList(page: Page) {
  const list = page.getByTestId('transactions-list').filter({ visible: true });
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
  const marks = list.getByRole('checkbox', { name: ROW_NAME });

  return {
    list,
    button,
    marks,
    rows: list.getByRole('button', { name: ROW_NAME }),
    summary: list.getByTestId('transactions-summary'),
    search: page.getByRole('searchbox', { name: /Search transactions/ }),

    openFilters: () => button(/^Filters/).click(),

    /** Opens the bulk form for the first rows. */
    async editFirst(count: number) {
      await button('Select').click();
      for (let index = 0; index < count; index++) await marks.nth(index).click();
      await button('Edit').click();
    },

    /** Makes a choice in one of the bulk form's rows. */
    async choose(row: string, option: string) {
      await button(new RegExp(`^${row}(?! changes)`)).click();
      await page.getByRole('radio', { name: option, exact: true }).click();
    },
  };
}
