/*
 * Checks that lists keep their scroll position, both when the window changes between phone and
 * tablet size and when the user comes back from another screen. Positions are read from the real
 * element and polled, because layout and data settle after the action.
 */
import { expect, PHONE, TABLET, test } from '../testing/fixtures.ts';
import { button, heading } from '../testing/page.ts';
import { transactionsList } from '../transactions/transactionsList.helpers.ts';

test('a list stays where it is when the window becomes wide, and narrow again', async ({ app, page }) => {
  const { list } = transactionsList(page);
  const readPlace = () => list.evaluate(({ scrollTop }) => scrollTop);
  await app.open('/transactions');
  // Beyond the first page.
  await expect(async () => {
    // More rows load as the end comes near, so one long jump would stop short. Repeated steps of
    // 1000 go on until the place is past 4000.
    await list.evaluate((view) => view.scrollBy(0, 1000));
    expect(await readPlace()).toBeGreaterThan(4000);
  }).toPass();
  const place = await readPlace();

  for (const size of [TABLET, PHONE]) {
    await page.setViewportSize(size);
    // The main tab list exists only at phone size, so its count shows that the layout has switched
    // before the place is read.
    await expect(page.getByRole('tablist', { name: 'Main' })).toHaveCount(size === PHONE ? 1 : 0);
    await expect.poll(readPlace).toBe(place);
  }

  // So does a tab that isn't in front.
  await page.getByRole('tab', { name: 'Budget' }).click();
  for (const size of [TABLET, PHONE]) {
    await page.setViewportSize(size);
    await expect(page.getByRole('tablist', { name: 'Main' })).toHaveCount(size === PHONE ? 1 : 0);
  }
  await page.getByRole('tab', { name: 'Transactions' }).click();
  await expect.poll(readPlace).toBe(place);
});

test('Back from a notification leads to its place in the list', async ({ app, page, controls, household }) => {
  await controls.fillCentre(household.email, 60);
  await app.open();
  await button(page, /^Notifications/).click();
  const notification = button(page, /\$524\.00 spent/);
  // The wheel acts on whatever lies under the pointer, so the pointer must be over the list first.
  await button(page, /\$500\.00 spent/).hover();
  await expect(async () => {
    await page.mouse.wheel(0, 500);
    await expect(notification).toBeInViewport({ timeout: 300 });
  }).toPass();
  await notification.click();
  await expect(heading(page, 'Transactions')).toBeVisible();

  // The second way goes forward to the transactions and back again, so the place must be restored
  // twice.
  for (const goBack of [() => page.goBack(), () => page.goForward().then(() => page.goBack())]) {
    await goBack();
    await expect(heading(page, 'Notifications')).toBeVisible();
    await expect(notification).toBeInViewport();
  }
});
