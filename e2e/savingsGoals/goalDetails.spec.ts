/*
 * Follows one goal from its contributions to a note on one of them and the deletion of the other.
 * The money is put in over GraphQL, so the test itself only uses the screens that read and correct
 * it. After app.restart() the note and the remaining amount are checked again, the latter on the
 * server too.
 */
import type { Page } from '@playwright/test';
import { expect, test } from '../testing/fixtures.ts';
import { button, field, heading } from '../testing/page.ts';
import { addGoal, contribute, getAccount, readHeld } from './goalMoney.helpers.ts';

const SAVINGS = 'Rainy Day Savings';

const event = (page: Page, amount: string) => button(page, `${SAVINGS}, Contribution, ${amount}`);

/** Presses the amount. In the middle of the row lies the account's name, which opens the account. */
async function openEvent(page: Page, amount: string) {
  // In a row 600 pixels wide this presses at x 560, near the right edge.
  const { width = 0 } = (await event(page, amount).boundingBox()) ?? {};
  await event(page, amount).click({ position: { x: width - 40, y: 28 } });
}

test("a goal's history is read, noted and corrected", async ({ app, page, controls }) => {
  const goalId = await addGoal(app, 'Canoe', 1500);
  const { id: accountId } = await getAccount(app, SAVINGS);
  await contribute(app, goalId, accountId, 100);
  await contribute(app, goalId, accountId, 250.5);
  await app.open('/goals');
  await page.getByRole('button', { name: /^Canoe/ }).click();

  await expect(page.getByText('+$350.50').first()).toBeVisible();
  // 100 and 250.50 make 350.50, which leaves 1,149.50 of the target of 1,500.
  await expect(page.getByText('$1,149.50')).toBeVisible();
  await expect(page.getByRole('img', { name: "The goal's savings over time" }).locator('svg')).toBeVisible();
  await app.expectAccessible();

  await openEvent(page, '$250.50');
  // Back closes the screen while the field still has the focus.
  await field(page, 'Notes').fill('From the yard sale');
  await page.goBack();
  await expect(heading(page, 'Allocation details')).toBeHidden();

  await openEvent(page, '$100.00');
  await button(page, 'Delete goal allocation').click();
  // Set only now, just before the request is sent. After the refusal the question must still be
  // open, as the same button is pressed again without reopening it.
  await controls.refuse('Common_DeleteSavingsGoalEvent', { message: 'Not now.' });
  await button(page, 'Delete allocation').click();
  await expect(page.getByRole('alertdialog')).toContainText('Not now.');
  await button(page, 'OK').click();
  await button(page, 'Delete allocation').click();
  await expect(event(page, '$100.00')).toBeHidden();
  await expect(event(page, '$250.50')).toBeVisible();

  // Closing the event has to lead back to this goal, because the steps after the restart go on
  // from its page.
  await expect(page).toHaveURL(new RegExp(`/goals/savings/${goalId}$`));
  await app.restart();
  await expect(event(page, '$250.50')).toBeVisible();
  await openEvent(page, '$250.50');
  await expect(field(page, 'Notes')).toHaveValue('From the yard sale');
  expect(await readHeld(app, 'Canoe', SAVINGS)).toBe(250.5);
});
