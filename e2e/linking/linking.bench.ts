/*
 * Times two steps of adding an account: from the press on the link button to the groups, and from
 * the last key of a search to its result. Both go through timeUntilShown, which starts its watcher
 * in the page first and only then acts.
 */
import type { Locator } from '@playwright/test';
import { benchmark } from '../testing/benchmark.ts';
import { openAccounts } from '../accounts/accounts.helpers.ts';
import { openAddAccount } from './linking.helpers.ts';

/** Does `act`, and gives the time from its event at `target` until a button with this text shows. */
async function timeUntilShown(target: Locator, event: 'click' | 'input', act: () => Promise<void>, text: string) {
  // Watched inside the page, as a locator looks only every half second after a while.
  const measurement = await target.evaluateHandle(
    (element, { event, text }) => ({
      result: (async () => {
        await new Promise((resolve) => element.addEventListener(event, resolve, { once: true, capture: true }));
        const start = performance.now();
        const buttons = () => [...document.querySelectorAll('button, [role="button"]')];
        while (!buttons().some(({ textContent }) => textContent.includes(text)))
          await new Promise(requestAnimationFrame);
        return performance.now() - start;
      })(),
    }),
    { event, text },
  );
  // The watcher's promise is wrapped in an object because evaluateHandle would wait for a bare
  // one, and the event that promise needs comes only from this call.
  await act();
  return measurement.evaluate(({ result }) => result);
}

benchmark({ name: 'Add account: groups of institutions', unit: 'ms', goal: 300 }, async ({ page, app }) => {
  await openAccounts(page, app);
  await page.waitForLoadState('networkidle');
  const link = page.getByRole('button', { name: 'Link account' });
  return timeUntilShown(link, 'click', () => link.click(), 'Banks & credit cards');
});

benchmark({ name: 'Add account: a search, from the last key', unit: 'ms', goal: 450 }, async ({ page, app }) => {
  await openAddAccount(page, app);
  await page.waitForLoadState('networkidle');
  const search = page.getByRole('searchbox');
  await search.pressSequentially('tidewel');
  // The first seven letters are typed beforehand, so the clock starts at the input event of the
  // eighth.
  return timeUntilShown(search, 'input', () => search.press('l'), 'Tidewell');
});
