/*
 * Tests what surrounds the single screens: the layout for each window size, the way back, the
 * lock, the offline screen, the forced update, and how several windows of one browser keep in
 * step. Most steps act as a person would, through roles and names; visibility, network and flags
 * are changed from outside. Tests with a second window open it in the same browser context, so
 * that both share storage and sign-in.
 */
import {
  enableAppLock,
  expectSignedIn,
  expectWelcome,
  openSignIn,
  setVisibility,
  signOut,
  submitSignIn,
} from '../auth/auth.helpers.ts';
import { expect, PHONE, TABLET, test } from '../testing/fixtures.ts';
import { button, expectAlert, field, heading } from '../testing/page.ts';
import { transactionDetail } from '../transactions/transactionDetail.helpers.ts';
import { transactionsList } from '../transactions/transactionsList.helpers.ts';

test('the window decides between drawer and split view, and either leads to the settings', async ({ app, page }) => {
  await app.open();
  const settings = button(page, 'Settings');
  await expect(page.getByRole('button', { name: 'Open menu' })).toBeVisible();
  await expect(settings).toHaveCount(0);
  await app.expectAccessible();

  await page.setViewportSize(TABLET);
  await expect(settings).toBeVisible();
  await page.getByRole('button', { name: 'Hide sidebar' }).click();
  // Hiding the sidebar has to take its buttons out of reach as well, not just out of sight.
  await expect(settings).toHaveCount(0);
  await page.getByRole('button', { name: 'Show sidebar' }).click();
  await expect(settings).toBeVisible();

  await page.setViewportSize(PHONE);
  await page.getByRole('button', { name: 'Open menu' }).click();
  await app.expectAccessible();
  await settings.click();
  await expect(heading(page, 'Settings')).toBeVisible();
});

test('Back from a screen of the menu leads to the tab that was left', async ({ app, page }) => {
  await app.open('/budget');
  // Runs the same way twice, once with the button in the app and once with the browser's own Back,
  // since both have to end at the same place.
  for (const goBack of [() => button(page, 'Back').click(), () => page.goBack()]) {
    await button(page, 'Open menu').click();
    await page.getByRole('link', { name: 'Recurring' }).click();
    await expect(heading(page, 'Recurring')).toBeVisible();
    await goBack();
    await expect(heading(page, 'Budget')).toBeVisible();
    // The heading alone would not tell whether the tab bar also points at the right tab.
    await expect(page.getByRole('tab', { name: 'Budget' })).toHaveAttribute('aria-selected', 'true');
  }
  // The tabs must still respond after both returns.
  await page.getByRole('tab', { name: 'Dashboard' }).click();
  await expect(heading(page, 'Dashboard')).toBeVisible();
});

test('the own name in the menu leads to the profile', async ({ app, page }) => {
  await page.setViewportSize(TABLET);
  await app.open();
  // Limited to the navigation, because the name could also begin a button elsewhere on the page.
  await page.getByRole('navigation').getByRole('button', { name: /^Alex/ }).click();
  await expect(heading(page, 'Profile')).toBeVisible();
  // The settings were not opened on the way here, and yet Back leads to them: the profile stands
  // above them however it was reached.
  await button(page, 'Back').click();
  await expect(heading(page, 'Settings')).toBeVisible();
});

test('a new window size keeps the open screens', async ({ app, page }) => {
  await app.open('/accounts');
  await page.getByRole('button', { name: /^Joint Checking/ }).click();
  await expect(heading(page, 'Joint Checking')).toBeVisible();

  await page.setViewportSize(TABLET);
  // The wide layout has links in place of tabs, so the current one is marked by `aria-current`
  // instead of `aria-selected`.
  await expect(page.getByRole('link', { name: 'Accounts' })).toHaveAttribute('aria-current', 'page');
  await expect(heading(page, 'Joint Checking')).toBeVisible();
  // The history has to survive the new size too: the account was opened on the phone, and is left
  // in the split view.
  await page.goBack();
  await expect(heading(page, 'Accounts')).toBeVisible();

  // On a phone it has no tab, and stands above the dashboard.
  const investments = page.getByRole('link', { name: 'Investments' });
  await investments.click();
  await page.setViewportSize(PHONE);
  // Its Back button shows that the screen was kept when the window shrank. Growing again must then
  // mark the same link as current.
  await expect(button(page, 'Back')).toBeVisible();
  await page.setViewportSize(TABLET);
  await expect(investments).toHaveAttribute('aria-current', 'page');
});

test('the lock hides an open question, and gives it back with its screen', async ({ app, page }) => {
  await transactionDetail(page, app).create();
  await app.open();
  await enableAppLock(page);
  await button(page, 'Pass').click();
  await page.getByRole('tab', { name: 'Transactions' }).click();
  await transactionsList(page).rows.filter({ hasText: 'Aspen Market' }).click();
  await button(page, 'Delete transaction').click();
  await expect(page.getByRole('alertdialog', { name: 'Delete transaction?' })).toBeVisible();

  await setVisibility(page, 'hidden');
  // Expected while the page is still hidden: the lock has to come on leaving, not on return, when
  // the content could show for a moment.
  await expect(heading(page, 'Quorvan is locked')).toBeVisible();
  await expect(page.getByRole('alertdialog', { name: 'Delete transaction?' })).toBeHidden();
  await setVisibility(page, 'visible');
  await button(page, 'Pass').click();
  await expectAlert(page, 'Delete transaction?', 'Cancel');
  await expect(heading(page, 'Transaction')).toBeVisible();
});

test("the browser's tabs sign out and in together", async ({ app, page, household }) => {
  const detail = transactionDetail(page, app);
  await detail.create();
  await detail.open();
  await button(page, 'Delete transaction').click();
  await expect(detail.alert).toBeVisible();
  // A page of the same context shares cookies and storage with the first, as two tabs of one
  // browser do. A new context would be another visitor.
  const other = await page.context().newPage();
  await other.goto('/');
  await signOut(other);
  await expectWelcome(page);
  // The question was open when the other tab signed out, and must not be left standing over the
  // welcome screen.
  await expect(detail.alert).toBeHidden();
  // Starts from what is stored, which shows that the sign-out is more than a change of the view.
  await page.reload();
  await expectWelcome(page);

  await openSignIn(other);
  await submitSignIn(other, household);
  await expectSignedIn(page);
  // The same proof for signing in, this time in the tab that did it.
  await other.reload();
  await expectSignedIn(other);
});

test('a screen follows another window at once, and everybody else when the app comes back', async ({ app, page }) => {
  await app.open('/settings/members');
  const first = page.getByText('first@example.com');
  const second = page.getByText('second@example.com');
  await expect(button(page, 'Invite member')).toBeVisible();

  const other = await page.context().newPage();
  await other.goto('/settings/members');
  await button(other, 'Invite member').click();
  await field(other, 'Email').fill('first@example.com');
  await other.getByRole('radio', { name: 'Other' }).click();
  await button(other, 'Send invite').click();
  // Here `page` is neither reloaded nor hidden, so the news must have come from the other window.
  await expect(first).toBeVisible();

  // Hidden before the change is made, so that the return below is what brings the news. The
  // invitation goes straight to the server, and no window of this browser has sent it.
  await setVisibility(page, 'hidden');
  await app.graphql(
    `mutation ($input: InviteUserToHouseholdMutationInput!) {
      inviteUserToHousehold(input: $input) { errors { message } }
    }`,
    { input: { email: 'second@example.com', relationshipToOwner: 'other' } },
  );
  // Passes at once when the address is absent. It fixes the state before the return, so that the
  // last line proves a change.
  await expect(second).toBeHidden();
  await setVisibility(page, 'visible');
  await expect(second).toBeVisible();
});

test('a lost connection shows the offline screen, and its return brings back the open tab', async ({
  app,
  page,
  allowConsoleError,
}) => {
  allowConsoleError(/ERR_INTERNET_DISCONNECTED|WebSocket/);
  // Starts on a tab other than the first, so that a return to the dashboard would be noticed.
  await app.open('/accounts');
  await expect(page.getByRole('button', { name: /^Joint Checking/ })).toBeVisible();

  await page.context().setOffline(true);
  // Pressed while the line is still down, so the offline screen has to stay. It goes without
  // another press once the connection is back.
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(page.getByRole('heading', { name: 'No Internet Connection' })).toBeVisible();
  await page.context().setOffline(false);
  await expect(page.getByRole('button', { name: /^Joint Checking/ })).toBeVisible();
});

test('the forced update appears without a reload and cannot be left', async ({ app, page, controls }) => {
  await app.open();
  await expect(page.getByRole('tablist', { name: 'Main' })).toBeVisible();

  // Set only after the app is showing, so the open page has to learn of it by itself.
  await controls.setFlag('force-version-update', 'on');
  const heading = page.getByRole('heading', { name: 'App update required' });
  await expect(heading).toBeVisible();
  await app.expectAccessible();
  // From here on come the ways out that a person might try: the key, the browser's Back, another
  // window size and a click beside the dialog.
  await page.keyboard.press('Escape');
  await page.goBack();
  await page.setViewportSize(TABLET);
  // The dialog hides the sidebar's button from accessibility, but its presence tells that the wide
  // layout has been drawn before the click.
  await expect(page.getByRole('button', { name: 'Hide sidebar', includeHidden: true })).toBeAttached();
  await page.mouse.click(10, 10);
  await expect(heading).toBeVisible();
  await expect(page.getByRole('dialog', { includeHidden: true })).toHaveCount(1);
});
