/*
 * Takes one sample goal through its whole life on the settings screens: edited, archived, restored
 * and deleted. Two of the requests are refused first, to check that the page reports it and that a
 * second try works. The steps build on each other, so the goal is called New Roof from the edit
 * on.
 */
import { expect, test } from '../testing/fixtures.ts';
import { button, expectAlert, field } from '../testing/page.ts';

test('a goal is changed, set aside, taken up again and deleted', async ({ app, page, controls }) => {
  await app.open('/goals');
  await page.getByRole('button', { name: /House Repairs/ }).click();
  // The menu closes after a choice, so it is opened anew for each action.
  const choose = async (action: string) => {
    await button(page, 'More options').click();
    await page.getByRole('menuitem', { name: action }).click();
  };

  await choose('Edit goal');
  await app.expectAccessible();
  await field(page, 'Name').fill('');
  await button(page, 'Save').click();
  await expect(page.getByText('Name is required')).toBeVisible();
  await field(page, 'Name').fill('New Roof');
  await field(page, 'Monthly amount, General contribution').fill('300');
  await controls.refuse('Common_UpdateSavingsGoal', { message: 'Not now.' });
  await button(page, 'Save').click();
  await expectAlert(page, 'Not now.');
  await button(page, 'Change picture').click();
  await page.getByPlaceholder(/Search/).fill('boat');
  await button(page, /^Choose .*boat/)
    .first()
    .click();
  // The name and amount are not filled in again after the refusal. Finding them after the restart
  // proves that the form kept them.
  await button(page, 'Save').click();
  await expect(page).toHaveURL(/\/goals\/savings\/\d+$/);

  await app.restart();
  await choose('Edit goal');
  await expect(field(page, 'Name')).toHaveValue('New Roof');
  await expect(field(page, 'Monthly amount, General contribution')).toHaveValue('$300.00');
  await button(page, 'Close').click();

  await choose('Archive goal');
  await app.expectAccessible();
  await button(page, 'Archive').click();
  // This entry replaces "Archive goal" once the goal is archived, so finding it confirms the step
  // before.
  await choose('Restore goal');

  await choose('Delete goal');
  await controls.refuse('Common_DeleteSavingsGoal', { message: 'Not now.' });
  await expectAlert(page, 'Delete goal', 'Delete');
  await expectAlert(page, 'Not now.');
  await choose('Delete goal');
  await expectAlert(page, 'Delete goal', 'Delete');
  await app.open('/goals');
  // Another goal must be visible first, or the next check would pass on a list not yet loaded.
  await expect(page.getByRole('button', { name: /Down Payment/ })).toBeVisible();
  await expect(page.getByText('New Roof')).toBeHidden();
});
