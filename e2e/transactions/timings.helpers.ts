/*
 * Times two waits in the transactions list with the page's own clock. The loops run inside the
 * browser and look once per frame, so round trips between test and browser stay out of the result.
 * Both return milliseconds and have no time limit of their own.
 */
import type { Page } from '@playwright/test';
import { transactionsList } from './transactionsList.helpers.ts';

/**
 * The dollar sign in the label tells a loaded row from other buttons in the list.
 */
const ROW = '[data-testid="transactions-list"] button[aria-label*="$"]';

/** From the tap on the tab until the first frame with a row. */
export const timeFirstRows = (page: Page) =>
  page.getByRole('tab', { name: 'Transactions' }).evaluate(async (tab: HTMLElement, row) => {
    // The clock starts in the same script that taps, right before the tap.
    const start = performance.now();
    tab.click();
    // A row that is still fully transparent does not count as shown.
    while (!document.querySelector(row)?.checkVisibility({ opacityProperty: true }))
      await new Promise(requestAnimationFrame);
    return performance.now() - start;
  }, ROW);

/** From the last key until the list shows what the server found. */
export async function timeSearch(page: Page, text: string) {
  const { search } = transactionsList(page);
  await search.pressSequentially(text.slice(0, -1));
  // The promise is wrapped in an object on purpose. Returned bare, it would be awaited here,
  // before the key that it waits for is pressed.
  const measurement = await search.evaluateHandle(
    (input, { row, text }) => ({
      result: (async () => {
        // For "coffee", "coffe" is already typed by now, and the listener catches the last "e".
        await new Promise((resolve) => input.addEventListener('input', resolve, { once: true }));
        const start = performance.now();
        const summary = () => document.querySelector('[data-testid="transactions-summary"]');
        const isAnswered = () =>
          performance
            .getEntriesByType('resource')
            .some(({ name, startTime }) => name.endsWith('/graphql') && startTime > start);
        const isShown = () =>
          !summary()?.closest('[aria-busy="true"]') && document.querySelector(row)?.textContent.includes(text);
        // Emptying the browser's limited buffer makes room for the entry of the coming request.
        performance.clearResourceTimings();
        // Both are needed: a row from the earlier, shorter search may already contain the text
        // before the server has answered.
        while (!isAnswered() || !isShown()) await new Promise(requestAnimationFrame);
        return performance.now() - start;
      })(),
    }),
    { row: ROW, text },
  );
  await search.press(text.slice(-1));
  return measurement.evaluate(({ result }) => result);
}
