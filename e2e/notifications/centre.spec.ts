/*
 * Walks through the notification centre in one go, from a new bill to reading, switching off and
 * clearing, and then checks after a restart that the cleared list and the disabled setting have
 * lasted. The steps share one household, so each finds the centre as the one before left it.
 */
import { expect, test } from '../testing/fixtures.ts';
import { button, heading } from '../testing/page.ts';

test('the bell leads to what is new, and what was read, cleared or switched off stays so', async ({
  page,
  app,
  household,
  controls,
}) => {
  // How much is new by itself depends on the day.
  await controls.fillCentre(household.email, 2);
  await app.open();
  await button(page, 'Notifications, new').click();
  const bill = button(page, /is due on/).first();
  await expect(bill).toBeVisible();
  await app.expectAccessible();
  await bill.click();
  await expect(heading(page, 'Recurring')).toBeVisible();

  await button(page, 'Back').click();
  await button(page, 'Notifications').click();
  await button(page, 'Mark all as read').click();
  // Once all is read the "New" heading has to go, though the notifications themselves stay until
  // they are cleared.
  await expect(heading(page, 'New')).toHaveCount(0);
  await button(page, 'Notification settings').click();
  await button(page, /^Budget overspending/).click();
  // The row reads "Disabled" after both of these channels have been switched.
  await page.getByRole('switch', { name: 'Quorvan' }).click();
  await page.getByRole('switch', { name: 'Push' }).click();
  await app.expectAccessible();
  await button(page, 'Back').click();
  await expect(button(page, 'Budget overspending Disabled')).toBeVisible();
  await button(page, 'Back').click();
  await button(page, 'Clear all').click();
  await expect(page.getByText('Nothing new')).toBeVisible();

  await app.restart();
  await app.open('/notifications');
  await expect(page.getByText('Nothing new')).toBeVisible();
  await button(page, 'Choose notifications').click();
  await expect(button(page, 'Budget overspending Disabled')).toBeVisible();
});
