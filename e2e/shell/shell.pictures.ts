/*
 * Brings the app into the states of its shell that are to be pictured: the menu, the offline
 * screen, the required update and a crash. Each callback ends once its state is reached.
 */
import { crashDashboard } from '../dashboard/dashboard.helpers.ts';
import { expect } from '../testing/fixtures.ts';
import { picture } from '../testing/picture.ts';

picture('shell-menu', async ({ app, page }) => {
  await app.open();
  const openMenu = page.getByRole('button', { name: 'Open menu' });
  const settings = page.getByRole('button', { name: 'Settings', exact: true });
  // A narrow window offers the menu button, a wide one the settings at once. This waits for
  // whichever comes; `isVisible` below answers immediately and would be too early without it.
  await expect(openMenu.or(settings)).toBeVisible();
  if (await openMenu.isVisible()) await openMenu.click();
});

picture('shell-offline', async ({ app, page, allowConsoleError }) => {
  allowConsoleError(/ERR_INTERNET_DISCONNECTED|WebSocket/);
  await app.open();
  // The app has to be loaded before the line is cut, or there would be no page to show the offline
  // screen.
  await page.getByRole('button', { name: /Open menu|Hide sidebar/ }).waitFor();
  await page.context().setOffline(true);
  await page.getByText('No Internet Connection').waitFor();
});

picture('shell-update-required', async ({ app, page, controls }) => {
  await controls.setFlag('force-version-update', 'on');
  await app.open();
  await page.getByText('App update required').waitFor();
});

picture('shell-error', async ({ app, page, allowConsoleError }) => {
  allowConsoleError(/TypeError/);
  await crashDashboard(page, app);
});
