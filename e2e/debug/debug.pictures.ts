/*
 * Opens the debug settings for two pictures, one of the testing section and one after a feature
 * flag has been pinned.
 */
import { openSettings } from '../settings/settings.helpers.ts';
import { button } from '../testing/page.ts';
import { picture } from '../testing/picture.ts';

picture('debug-testing', async ({ app, page }) => {
  await app.open();
  await openSettings(page, 'Debug');
  await page.getByText('All of this goes back').scrollIntoViewIfNeeded();
});

picture('debug-pinned-flag', async ({ app, page }) => {
  await app.open();
  await openSettings(page, 'Debug');
  await button(page, 'Feature flags').click();
  // Only the start is matched, since the flag's value can follow its name on the button.
  await button(page, /^exp-milestone-sharing-mobile/).click();
  await page.getByRole('switch', { name: 'Pin' }).click();
  await button(page, 'Close').click();
});
