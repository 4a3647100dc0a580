/*
 * Follows links from an answer and checks the browser's history, once at the width of a phone and
 * once in a wide window.
 */
import { expect, PHONE, TABLET, test } from '../testing/fixtures.ts';
import { heading } from '../testing/page.ts';
import { ask, chat, openAssistant } from './assistant.helpers.ts';

for (const [width, viewport] of [
  ['a phone', PHONE],
  ['a wide window', TABLET],
] as const) {
  test.describe(`on ${width}`, () => {
    test.use({ viewport });

    test('Back leads from what the assistant linked to back to the chat', async ({ app, page }) => {
      await openAssistant(page, app);
      for (const [question, title] of [
        ['How do I add an account?', 'Accounts'],
        ['How do I add a rule?', 'Rules'],
      ] as const) {
        await ask(page, question);
        await chat(page)
          .getByRole('link', { name: new RegExp(`^${title}`) })
          .click();
        await expect(heading(page, title)).toBeVisible();
        await page.goBack();
        await expect(chat(page).getByText(question)).toBeVisible();
        // Going forward and back a second time shows that the first Back kept the linked page in
        // the history and did not replace it.
        await page.goForward();
        await expect(heading(page, title)).toBeVisible();
        await page.goBack();
        // Ends on the chat, where the next question of the loop is typed.
        await expect(chat(page).getByText(question)).toBeVisible();
      }
    });
  });
}
