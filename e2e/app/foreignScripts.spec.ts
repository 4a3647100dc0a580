/*
 * Tries five ways to get a script to run in the open page, and expects that none did. Each script
 * would push its own name to one array, so a failure tells which ways worked.
 */
import { expect, isOnBuild, test } from '../testing/fixtures.ts';

test.skip(!isOnBuild, 'the server sends its policy with a build');

test('a script that finds its way into the page is not run', async ({ app, page, allowConsoleError }) => {
  allowConsoleError(/Content Security Policy/);
  await app.open();
  await expect(page.getByRole('heading', { name: 'Dashboard' })).toBeVisible();

  const ways = await page.evaluate(async () => {
    const ran: string[] = [];
    // Must be global, since the scripts given as text can't see the local variable.
    Object.assign(window, { ran });
    const inline = document.createElement('script');
    inline.textContent = 'ran.push("inline")';
    const foreign = document.createElement('script');
    foreign.src = 'data:text/javascript,ran.push("foreign")';
    document.body.append(inline, foreign);
    document.body.insertAdjacentHTML('beforeend', '<img src="data:," onerror="ran.push(\'attribute\')">');
    // Until the first pause, the browser lets the test itself do anything.
    await new Promise((resolve) => setTimeout(resolve, 200));
    const handler = document.createElement('button');
    handler.setAttribute('onclick', 'ran.push("handler")');
    handler.click();
    // oxlint-disable-next-line typescript/no-implied-eval -- it must not work
    setTimeout('ran.push("text")');
    // Gives the timer its turn before the array is read; without this pause its script could run
    // unnoticed.
    await new Promise((resolve) => setTimeout(resolve, 50));
    return ran;
  });
  expect(ways).toEqual([]);
});
