import type { Page } from '@playwright/test';

/** The controls of the investments screens, as a person finds them. */
export function investmentsOn(page: Page) {
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
  return {
    button,
    /** A holding or a search result, by the ticker that its row begins with. */
    row: (ticker: string) => button(new RegExp(`^${ticker} `)),
    chart: page.getByRole('slider', { name: 'Point on the chart' }),
    quantity: page.getByRole('textbox', { name: 'Quantity' }),
    openSearch: () => button('Add holding').first().click(),
    /** Until the results are there, a press may meet a row of the list whose place they take. */
    async search(text: string) {
      await page.getByRole('searchbox').fill(text);
      await page.getByText(/^\d+ results? found$/).waitFor();
    },
    openFilters: () => button(/^Filter/).click(),
  };
}
