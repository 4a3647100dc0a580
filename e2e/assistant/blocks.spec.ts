/*
 * Checks what answers are made of and where they lead: lists, tables and charts that open the
 * record they name, the buttons for copying and rating, and links to the pages where something is
 * done by hand. The tests stay in one chat and ask several questions, so locators have to tell the
 * newest answer from earlier ones. Leaving the chat and coming back is part of most checks.
 */
import type { Page } from '@playwright/test';
import { expect, test } from '../testing/fixtures.ts';
import { button } from '../testing/page.ts';
import { ask, chat, openAssistant } from './assistant.helpers.ts';

// Enough to compare one month with another.
test.use({ householdOptions: { sample: true, transactions: 1500 } });

/** Opens what an answer names, and comes back to the chat. */
async function visit(page: Page, name: string | RegExp, title: string) {
  // What an answer names may be a button or a link, and may occur more than once, so the first of
  // either kind is taken.
  await chat(page).getByRole('button', { name }).or(chat(page).getByRole('link', { name })).first().click();
  // Counts visible text alone, because the same words may also stand in an element that is hidden.
  await expect(page.getByText(title, { exact: true }).filter({ visible: true }).first()).toBeVisible();
  await expect(chat(page)).toBeHidden();
  await page.goBack();
  await expect(chat(page)).toBeVisible();
}

test('answers show records, charts and tables, which open what they name', async ({ page, app }) => {
  await openAssistant(page, app);

  await ask(page, 'What are my 10 largest payments (last 3 months)?');
  await button(page, 'View all (10)').click();
  await expect(button(page, 'View less')).toBeVisible();
  await app.expectAccessible();
  await visit(page, /^Hearthmere Home Loans, \$/, 'Hearthmere Home Loans');

  await ask(page, 'Where did I spend more last month?');
  // Index 0 is the header row. The locator is looked up anew at every use, so after sorting it
  // means whichever row is then on top.
  const firstRow = chat(page).getByRole('table').getByRole('row').nth(1);
  const change = firstRow.getByRole('cell').nth(1);
  const largest = await change.innerText();
  // The first press sorts by the largest change, which was on top already, so the cell stays the
  // same. The second press reverses the order and brings up another value.
  await button(page, 'Change').click();
  await expect(change).toHaveText(largest);
  await button(page, 'Change').click();
  await expect(change).not.toHaveText(largest);
  await app.expectAccessible();

  await ask(page, 'How much did I spend on groceries in the last 6 months?');
  await button(page, 'View Legend').click();
  await chat(page)
    .getByRole('button', { name: /Greenleaf Market/ })
    .click();
  await app.expectAccessible();

  // Still the top row of the first table in the chat, although another answer has come since.
  const category = firstRow.getByRole('button').or(firstRow.getByRole('link'));
  await category.first().click();
  await expect(chat(page)).toBeHidden();
});

test('an answer is rated with a reason, and copied without its marks', async ({ page, app, context }) => {
  // Without this the browser would refuse to let the test read the clipboard.
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await openAssistant(page, app);
  await ask(page, 'How much did I spend on groceries last month?');

  await button(page, 'Copy').click();
  await expect(page.getByText('Copied!')).toBeVisible();
  // Bound to the start of the text and to its exact wording: "You spent $412.30 on Groceries"
  // fits, while "You spent **$412.30** on Groceries" doesn't.
  expect(await page.evaluate(() => navigator.clipboard.readText())).toMatch(/^You spent \$[\d,.]+ on Groceries/);

  await button(page, 'Bad answer').click();
  await button(page, 'Inaccurate').click();
  await expect(page.getByRole('button', { name: 'Inaccurate', pressed: true })).toBeVisible();
  await app.expectAccessible();

  // Both the rating and its reason must come back pressed, so they can't live in the page alone.
  await app.restart();
  await expect(page.getByRole('button', { name: 'Bad answer', pressed: true })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Inaccurate', pressed: true })).toBeVisible();
});

test('an answer leads to the page where something is done by hand', async ({ page, app }) => {
  await openAssistant(page, app);
  for (const [question, link] of [
    ['How do I create a rule?', 'Rules'],
    ['How do I change my budget?', 'Budget'],
    ['How can I export my transactions?', 'Data'],
  ] as const) {
    await ask(page, question);
    // All three questions go into the same chat, so the last matching link is the one from the
    // newest answer.
    await chat(page)
      .getByRole('link', { name: new RegExp(`^${link}`) })
      .last()
      .click();
    await expect(page.getByRole('heading', { name: link, exact: true }).first()).toBeVisible();
    await expect(chat(page)).toBeHidden();
    await app.open('/assistant');
    await expect(chat(page)).toBeVisible();
  }
});
