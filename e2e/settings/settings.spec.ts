/*
 * Walks through the settings as a member would: every screen and back, changes to profile, look
 * and tabs, demo mode, and the profile picture. What should last is checked after a restart of the
 * app or a reload, not only on the screen where it was set. Steps build on each other within a
 * test, so the saved name, theme and tab order are all in place when the app comes back.
 */
import { expectWelcome, signOut } from '../auth/auth.helpers.ts';
import { expect, test } from '../testing/fixtures.ts';
import { button, expectAlert, field, heading } from '../testing/page.ts';
import { openSettings } from './settings.helpers.ts';

const PIXEL = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';

test('the settings lead to each of their screens, and back', async ({ app, page }) => {
  await app.open();
  await openSettings(page);

  const titles = [
    'Profile',
    'Display & Navigation',
    'Security',
    'Household',
    'Members',
    'Businesses',
    'Merchants',
    'Rules',
    'Tags',
    'Preferences',
    'Data',
  ];
  // Each screen is left by Back before the next is opened, so a title whose screen fails to return
  // to the hub stops the loop there.
  for (const title of [...titles, 'Help & Support', 'Demo Mode']) {
    await button(page, title).click();
    // The title may appear in more than one heading, and Playwright refuses to check a locator
    // with several matches.
    await expect(heading(page, title).first()).toBeVisible();
    await button(page, 'Back').click();
    await expect(heading(page, 'Settings')).toBeVisible();
  }
  await app.expectAccessible();
});

test('a new look, other tabs and a profile are kept until the sign-out', async ({ app, page, allowConsoleError }) => {
  // The dashboard reloads as the settings close, and the sign-out may overtake it.
  allowConsoleError(/401 \(Unauthorized\)/);
  await app.open();
  await openSettings(page);

  await button(page, 'Profile').click();
  const picture = button(page, 'Change profile picture');
  await picture.click();
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'Select existing photo...').click();
  await (await chooser).setFiles({ name: 'me.png', mimeType: 'image/png', buffer: Buffer.from(PIXEL, 'base64') });
  await expect(picture.locator('img')).toBeVisible();
  // A name of nothing but blanks has to be refused with an alert, and the form stays open for the
  // next try.
  await field(page, 'Display Name').fill('  ');
  await button(page, 'Save').click();
  await expect(page.getByRole('alert')).toBeVisible();
  await field(page, 'Display Name').fill(' Sandy ');
  await button(page, /^Timezone/).click();
  await page.getByPlaceholder('Search').fill('new york');
  await page.getByText('America/New York').click();
  await app.expectAccessible();
  await button(page, 'Save').click();

  await button(page, 'Display & Navigation').click();
  await button(page, /^Visual Appearance/).click();
  await page.getByRole('radio', { name: 'Dark' }).click();
  await expect(button(page, 'Visual Appearance Dark')).toBeVisible();
  await button(page, 'Edit navigation').click();
  // The pattern matches the whole text, so a larger focusable element that merely contains the
  // word is passed over.
  const goals = page.getByRole('dialog').locator('[tabindex="0"]', { hasText: /^Goals$/ });
  // Moves the entry by keyboard alone. After the five presses Goals stands second, behind
  // Dashboard, as the tab list shows after the restart.
  for (let step = 0; step < 5; step++) await goals.press('Alt+ArrowUp');
  await button(page, 'Apply').click();
  await expect(heading(page, 'Display & Navigation')).toBeVisible();

  await app.restart();
  await page.goto('/');
  // A list given to `toHaveText` checks number and order as well as the words. The last tab may
  // bear either of two names.
  await expect(page.getByRole('tablist', { name: 'Main' }).getByRole('tab')).toHaveText([
    'Dashboard',
    'Goals',
    'Accounts',
    'Transactions',
    /Reports|Cash Flow/,
  ]);
  await button(page, 'Open menu').click();
  await expect(page.getByText('Sandy', { exact: true })).toBeVisible();
  await button(page, 'Settings').click();
  await button(page, 'Profile').click();
  await expect(button(page, 'Timezone America/New York')).toBeVisible();
  await picture.click();
  await button(page, 'Remove photo').click();
  await expect(picture.locator('img')).toHaveCount(0);
  await button(page, 'Back').click();

  await button(page, 'Sign out').click();
  // Cancelling must keep the member signed in: the settings can still be closed before the real
  // sign-out.
  await expectAlert(page, 'Sign out?', 'Cancel');
  await button(page, 'Close').click();
  await signOut(page);
  // A session that was only hidden, not ended, would come back with the reload.
  await page.reload();
  await expectWelcome(page);
});

test('demo mode hides the numbers until it is left, and keeps the other settings closed', async ({ app, page }) => {
  await app.open('/demo-mode');
  await button(page, 'Turn on').click();
  await expect(button(page, 'Turn off')).toBeVisible();
  await button(page, 'Back').click();
  await expect(heading(page, 'Settings')).toBeVisible();
  // Leaves the settings, so that the next button is the one shown outside them while the mode is
  // on.
  await button(page, 'Back').click();
  await button(page, 'Demo mode').click();
  await expect(button(page, 'Turn off')).toBeVisible();
  await button(page, 'Close').click();

  await openSettings(page);
  await button(page, 'Profile').click();
  // With demo mode on, Profile answers with this alert instead of opening. The Demo Mode entry
  // still works, which is the way out.
  await expectAlert(page, 'Action Unavailable', 'Back');
  await button(page, 'Demo Mode').click();
  await button(page, 'Turn off').click();
  await expect(button(page, 'Turn on')).toBeVisible();
  await page.goto('/');
  // The menu shows that the page has loaded. Only then does a count of zero mean that the demo
  // button is gone.
  await expect(button(page, 'Open menu')).toBeVisible();
  await expect(button(page, 'Demo mode')).toHaveCount(0);
});

test('a picture is sent small, an unreadable one is refused, and a lost one gives way to the initial', async ({
  app,
  page,
  allowConsoleError,
}) => {
  // Chromium logs this error for the image request that is aborted at the end of the test.
  allowConsoleError(/ERR_FAILED/);
  await app.open();
  await openSettings(page);
  await button(page, 'Profile').click();
  const picture = button(page, 'Change profile picture');
  async function choose(name: string, mimeType: string, buffer: Buffer) {
    await picture.click();
    const chooser = page.waitForEvent('filechooser');
    await button(page, 'Select existing photo...').click();
    await (await chooser).setFiles({ name, mimeType, buffer });
  }

  // A browser may give no type for a file it doesn't know, so the refusal can't rest on the type
  // alone.
  for (const type of ['image/heic', '']) {
    await choose('me.heic', type, Buffer.from('not for this browser'));
    await expectAlert(page, "This picture can't be read");
  }

  // The picture is drawn in the page, which saves keeping a large file. A data URL has its base64
  // after the comma, and that part is what comes back.
  const large = await page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 6000, height: 3000 });
    canvas.getContext('2d')?.fillRect(0, 0, 3000, 3000);
    return canvas.toDataURL('image/png').split(',')[1] ?? '';
  });
  await choose('me.png', 'image/png', Buffer.from(large, 'base64'));
  const image = picture.locator('img');
  await expect(image).toBeVisible();
  // 6000 pixels wide when chosen, 512 when shown, so it was made smaller on the way.
  expect(await image.evaluate((element: HTMLImageElement) => element.naturalWidth)).toBe(512);

  // From here on image requests fail, and the reload makes the page ask for the picture again.
  await page.route(/\/images\//, (route) => route.abort());
  await page.reload();
  await button(page, 'Profile').click();
  // Exactly one capital letter, so neither a broken image's text nor a whole name would pass.
  await expect(picture).toHaveText(/^[A-Z]$/);
});
