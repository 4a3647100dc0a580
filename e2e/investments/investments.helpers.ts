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
    search: (text: string) => page.getByRole('searchbox').fill(text),
    openFilters: () => button(/^Filter/).click(),
  };
}
