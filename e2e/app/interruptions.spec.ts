import { investmentsOn } from '../investments/investments.helpers.ts';
import { expect, PHONE, TABLET, test } from '../testing/fixtures.ts';
import { button, field, heading } from '../testing/page.ts';
import { transactionDetail } from '../transactions/transactionDetail.helpers.ts';
import { transactionsList } from '../transactions/transactionsList.helpers.ts';

test('a list keeps its search and its filters at another window size, also those that are being chosen', async ({
  app,
  page,
}) => {
  const list = transactionsList(page);
  await app.open('/transactions');
  await list.search.fill('Coffee');
  await list.openFilters();
  await button(page, 'Amounts').click();
  await page.getByRole('radio', { name: 'Debits only' }).click();

  await page.setViewportSize(TABLET);
  await button(page, 'Apply').click();
  await expect(button(page, 'Remove Debits only')).toBeVisible();
  await button(page, 'Apply').click();
  await expect(button(page, 'Filters, 1')).toBeVisible();

  await page.setViewportSize(PHONE);
  await expect(button(page, 'Open menu')).toBeVisible();
  await expect(button(page, 'Filters, 1')).toBeVisible();
  await expect(list.search).toHaveValue('Coffee');
});

test('a form that is being filled in outlasts another window size', async ({ app, page }) => {
  await page.setViewportSize(TABLET);
  await app.open('/settings/merchants');
  await page.getByRole('searchbox', { name: 'Search' }).fill('metro valley');
  await button(page, /^Metro Valley Transit/).click();
  await field(page, 'Name').fill('Quince Orchard');

  await page.setViewportSize(PHONE);
  await expect(button(page, 'Settings')).toBeHidden();
  await expect(field(page, 'Name')).toHaveValue('Quince Orchard');
  await button(page, 'Save').click();
  await expect(page.getByRole('tablist', { name: 'Main', includeHidden: true })).toBeAttached();
});

test('a form that is being filled in outlasts the end of the session, for the same member', async ({
  app,
  page,
  server,
  household,
  allowConsoleError,
}) => {
  allowConsoleError(/40[01]|WebSocket/);
  await app.open('/settings/merchants');
  await page.getByRole('searchbox', { name: 'Search' }).fill('metro valley');
  await button(page, /^Metro Valley Transit/).click();
  await field(page, 'Name').fill('Quince Orchard');
  const headers = { authorization: `Token ${household.user.token}` };
  expect((await fetch(`${server.url}/auth/logout/`, { method: 'POST', headers })).ok).toBe(true);

  await button(page, 'Save').click();
  await expect(heading(page, 'Your session has ended')).toBeVisible();
  await expect(field(page, 'Name')).toBeHidden();
  await field(page, 'Password').fill('not-this-one');
  await button(page, 'Sign in').click();
  await expect(page.getByRole('alert')).toBeVisible();
  await app.expectAccessible();
  await field(page, 'Password').fill(household.password);
  await button(page, 'Sign in').click();

  await expect(field(page, 'Name')).toHaveValue('Quince Orchard');
  await button(page, 'Save').click();
  await expect(field(page, 'Name')).toBeHidden();
  await page.getByRole('searchbox', { name: 'Search' }).fill('quince orchard');
  await expect(button(page, /^Quince Orchard/)).toBeVisible();
});

test('a holding that is opened again shows what was saved, not what it was first opened with', async ({
  app,
  page,
}) => {
  const screen = investmentsOn(page);
  await app.open('/accounts');
  await screen.button(/Joint Brokerage/).click();
  await screen.row('VTI').click();
  await screen.button('Type ETF').click();
  const saved = page.waitForResponse((response) => !!response.request().postData()?.includes('Common_UpdateHolding'));
  await page.getByRole('radio', { name: 'Derivative' }).click();
  await (await saved).finished();
  await expect(screen.button('Type Derivative')).toBeVisible();
  // Until the app has taken in the answer, nothing is saved that could be shown again.
  await page.evaluate(() => new Promise((resolve) => void requestIdleCallback(resolve)));

  await page.setViewportSize(TABLET);
  await expect(button(page, 'Settings')).toBeVisible();
  await expect(screen.button('Type Derivative')).toBeVisible();
});

test('the second click of a double click does nothing to what the first one has opened or uncovered', async ({
  app,
  page,
}) => {
  const detail = transactionDetail(page, app);
  await detail.create();
  await detail.find();

  // The form's close button comes to lie under the pointer.
  await button(page, 'Add transaction').dblclick({ delay: 80 });
  await expect(heading(page, 'Add Transaction')).toBeVisible();
  // And then the button that has opened it.
  await button(page, 'Close').dblclick({ delay: 80 });
  await expect(heading(page, 'Transactions')).toBeVisible();

  // Here it is the backdrop of a sheet.
  await detail.rows.first().click();
  await detail.row('Owner').dblclick({ delay: 80 });
  await page.getByRole('radio', { name: /Sam/ }).click();
  await expect(detail.row('Owner')).toContainText('Sam');
});

test('after a start without the server, everything comes back with it', async ({ app, page, allowConsoleError }) => {
  allowConsoleError(/ERR_CONNECTION_REFUSED|WebSocket/);
  await page.route(/\/(graphql|flags|users)\b/, (route) => route.abort('connectionrefused'));
  await app.open();
  const failures = button(page, 'Try again');
  await expect(failures.nth(2)).toBeVisible();

  // Nobody presses any of them.
  await page.unrouteAll();
  await expect(button(page, /^Let's review some transactions/)).toBeVisible();
  await expect(failures).toHaveCount(0);
});
