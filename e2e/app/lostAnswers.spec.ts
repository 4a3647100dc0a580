/*
 * Checks that work is not done twice when its answer is lost and the request is made again.
 * `loseAnswers` lets the server finish and then shows the page a cut connection. It is called
 * after the preparations and before the step that sends the request, so that the loss hits the
 * right one. The tests then press again or leave the repeating to the app, and most of them ask
 * the server what it really holds.
 */
import type { Page } from '@playwright/test';
import { newAddress, beginSignUp, enterSignUpCode, openWelcome } from '../auth/auth.helpers.ts';
import { chooseInstitution, connect, openAddAccount } from '../linking/linking.helpers.ts';
import { receiptScreens } from '../receipts/receipts.helpers.ts';
import { addGoal, choose, contribute, getAccount, readHeld } from '../savingsGoals/goalMoney.helpers.ts';
import { expect, test } from '../testing/fixtures.ts';
import { button, expectAlert, field, IN_DOUBT } from '../testing/page.ts';
import { RECEIPT, transactionDetail } from '../transactions/transactionDetail.helpers.ts';

/** Lets each request do its work on the server, and cuts the connection before the answer, the first few times. */
async function loseAnswers(page: Page, name: string, times = 1) {
  // The count belongs to one call, so several calls on the same page lose their answers
  // independently.
  let lost = 0;
  await page.route(/\/(graphql|auth|retail-sync)\b/, async (route) => {
    const request = route.request();
    // The name may stand in the address or in the body, so both a path and the name of a GraphQL
    // operation will do.
    const isMeant = request.url().includes(name) || request.postData()?.includes(name);
    // `fallback` passes the request on to handlers registered earlier, which is what lets several
    // calls be stacked; `continue` would skip them.
    if (!isMeant || lost >= times) return route.fallback();
    // Counted before the first await, so that two requests at the same time cannot both use up the
    // last loss.
    lost += 1;
    // The server has to be done before the abort. An abort alone would stop the request from
    // getting there at all, which is a different case.
    await route.fetch();
    await route.abort('connectionreset');
  });
}

test.beforeEach(({ allowConsoleError }) => allowConsoleError(/ERR_CONNECTION_RESET/));

test('all the money of an account moves once, though by then the account has none left', async ({ app, page }) => {
  const SAVINGS = 'Rainy Day Savings';
  await addGoal(app, 'Canoe', 100_000);
  await app.open('/goals');
  const tile = page.getByRole('button', { name: /^Canoe/ });
  await button(page, 'Goal accounts').click();
  await button(page, 'Allocate funds').click();
  await choose(page, 'From', SAVINGS);
  await choose(page, 'To', 'Canoe');
  const all = page.getByRole('button', { name: /^Total available: / });
  // Strips everything but digits and points, so "Total available: $1,234.50" gives 1234.5.
  const amount = Number((await all.innerText()).replace(/[^\d.]/g, ''));
  await all.click();
  await loseAnswers(page, 'Common_ContributeToSavingsGoal');
  // Registered before the press, since the summary may be loaded again soon after the answer is
  // lost.
  const reload = page.waitForResponse((response) => !!response.request().postData()?.includes('AllocationSummary'));
  await button(page, 'Save').click();
  await expectAlert(page, IN_DOUBT);
  // By now the page knows that the account has been emptied. Only after that does the missing
  // complaint about too little money mean anything.
  await (await reload).finished();
  await expect(page.getByText('This is more than the account has available')).toBeHidden();
  await button(page, 'Save').click();
  await expect(page.getByRole('textbox', { name: 'Amount' })).toBeHidden();
  await expect(tile).toBeVisible();
  // Exactly the amount read at the start: neither nothing nor twice as much.
  expect(await readHeld(app, 'Canoe', SAVINGS)).toBe(amount);
});

test('a purchase that was given to a goal by mistake is taken back, though the answer was lost', async ({
  app,
  page,
}) => {
  const goalId = await addGoal(app, 'Canoe', 1500);
  await contribute(app, goalId, (await getAccount(app, 'Rainy Day Savings')).id, 100);
  const detail = transactionDetail(page, app);
  const id = await detail.create();
  await detail.open();
  await page.getByRole('button', { name: /^Spend from goal/ }).click();
  const canoe = page.getByRole('radio', { name: /^Canoe/ });
  await canoe.click();
  await loseAnswers(page, 'ToGoal');
  await button(page, 'Save').click();
  await expectAlert(page, IN_DOUBT);
  const readGoal = () =>
    app.graphql('query ($id: UUID!) { getTransaction(id: $id) { savingsGoalEvent { id } } }', { id });
  // Read from the server, which has linked the purchase although the page was told of a failure.
  expect(await readGoal()).toEqual({ getTransaction: { savingsGoalEvent: { id: expect.any(String) } } });

  // Choosing the same goal a second time takes the choice back, so this save has to remove a link
  // whose making was never confirmed.
  await canoe.click();
  await button(page, 'Save').click();
  await expect(canoe).toBeHidden();
  expect(await readGoal()).toEqual({ getTransaction: { savingsGoalEvent: null } });
});

test('a photo is attached once, without anybody pressing again', async ({ app, page }) => {
  const detail = transactionDetail(page, app);
  const transactionId = await detail.create();
  await detail.open();
  await loseAnswers(page, 'Common_AddTransactionAttachment');
  await detail.attach(RECEIPT);
  await expect(detail.button(/^tax-forms/)).toBeEnabled();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  // The list has to match as a whole, so a second copy of the photo would fail here.
  expect(
    await app.graphql('query ($id: UUID!) { getTransaction(id: $id) { attachments { filename } } }', {
      id: transactionId,
    }),
  ).toEqual({ getTransaction: { attachments: [{ filename: expect.stringMatching(/^tax-forms/) }] } });
});

test('a receipt is uploaded once, whatever answer is lost on the way', async ({ app, page }) => {
  const receipts = receiptScreens(page, app);
  const COUNT = '{ retailSyncsWithTotal(includeTotalCount: true) { totalCount } }';
  const count = async () =>
    (await app.graphql<{ retailSyncsWithTotal: { totalCount: number } }>(COUNT)).retailSyncsWithTotal.totalCount;
  // The household may have receipts already, so the difference is what counts.
  const before = await count();
  await receipts.open();
  await receipts.pick({ merchant: 'Harbor Tools', items: [['Claw Hammer', 23.9]] });
  // Three handlers, one for each request named here. Each loses its own first answer and passes on
  // what is not meant for it, so a single upload can be interrupted at several points.
  for (const name of ['createBulkRetailSync', 'retail-sync', 'startRetailSync']) await loseAnswers(page, name);
  await button(page, 'Upload 1 receipt').click();
  const again = button(page, 'Try again');
  // How often the upload stops is left open. Each round presses the button if it is there and
  // gives the dialog a second to go, until a round succeeds.
  await expect(async () => {
    if (await again.isVisible()) await again.click();
    await expect(page.getByRole('dialog')).toHaveCount(0, { timeout: 1000 });
  }).toPass();
  expect(await count()).toBe(before + 1);
});

test.describe('in a new household', () => {
  // Without sample data, the accounts read at the end are those that the connection has added.
  test.use({ householdOptions: { sample: false } });

  // The third entry is given for Coinbase alone; for the others `connect` gets undefined.
  for (const [institution, write, choice] of [
    ['Tidewell', 'Common_CreateAccountsFromPlaidToken'],
    ['Fernhollow', 'createMxCredentials'],
    ['Northquay', 'createFinicityCredentials'],
    ['Coinbase', 'createCoinbaseAccount', /^(Authorize|Allow|Connect)/],
  ] as const) {
    test(`the accounts of ${institution} are added once`, async ({ app, page }) => {
      await openAddAccount(page, app);
      await chooseInstitution(page, institution);
      if (institution === 'Northquay') await button(page, 'Continue').click();
      await loseAnswers(page, write);
      await connect(page, choice);
      const { accounts } = await app.graphql<{ accounts: { displayName: string }[] }>('{ accounts { displayName } }');
      expect(accounts.length).toBeGreaterThan(0);
      // A set drops repeated names: three accounts of which one was added twice would give 3
      // against 4.
      expect(new Set(accounts.map(({ displayName }) => displayName)).size).toBe(accounts.length);
    });
  }
});

test('whoever presses "Create account" again is signed in', async ({ page, server }) => {
  const email = newAddress();
  await openWelcome(page);
  await beginSignUp(page, email);
  // Asks for the mails to this new address only, so the code belongs to this sign-up.
  const mailbox = await page.request.get(`${server.url}/mailbox?to=${email}`);
  await enterSignUpCode(page, />(\d{6})</.exec(await mailbox.text())?.[1]);
  await field(page, 'Password').fill('quiet-harbour-7');
  // The account exists on the server after the first press, though the page does not know it. The
  // second press sends the same address again and has to get past the form instead of being
  // refused.
  await loseAnswers(page, 'signup/finish');
  await button(page, 'Create account').click();
  await expectAlert(page, IN_DOUBT);
  await button(page, 'Create account').click();
  await expect(button(page, 'Create account')).toBeHidden();
});
