/*
 * Follows one new household from sign-up through bank link, receipt, budget, split, goal,
 * recurring bill and rule, then restarts the app and looks for the results. The steps share one
 * page and must run in order, since later ones use what earlier ones made: the split, the goal and
 * the recurring bill need the linked bank's data. Page helpers from the other areas do most of the
 * work on the screens. The last step checks what was kept by opening the screens again by address.
 */
import { signUpByEmail } from '../auth/auth.helpers.ts';
import { connect } from '../linking/linking.helpers.ts';
import { choosePriority, fillProfile } from '../onboarding/onboarding.helpers.ts';
import { receiptScreens } from '../receipts/receipts.helpers.ts';
import { options } from '../recurring/recurring.helpers.ts';
import { ruleScreens } from '../rules/rules.helpers.ts';
import { openSettings } from '../settings/settings.helpers.ts';
import { expect, test } from '../testing/fixtures.ts';
import { button, expectAlert, field } from '../testing/page.ts';
import { transactionDetail } from '../transactions/transactionDetail.helpers.ts';
import { transactionsList } from '../transactions/transactionsList.helpers.ts';

const DAY_MS = 86_400_000;
/** What the stand-in bank's checking account pays each month. */
const INTERNET = { merchant: 'Skylark Fiber', dollars: 65, dayOfMonth: 9 };
/**
 * Ties three steps together: it is the first recurring item to review, the rule is named after it,
 * and both are looked for after the restart.
 */
const PHONE = 'Beacon Mobile';
const INSURANCE = 'Evergreen Mutual';

test.use({ householdOptions: { sample: false } });

test('a household begins with nothing, sets everything up on its screens, and keeps it', async ({
  app,
  page,
  server,
}) => {
  const receipts = receiptScreens(page, app);
  const rules = ruleScreens(page, app);
  const detail = transactionDetail(page, app);
  const list = transactionsList(page);
  const openTab = (name: string) => page.getByRole('tab', { name }).click();
  const openFromMenu = async (name: string) => {
    await button(page, 'Open menu').click();
    await page.getByRole('link', { name }).click();
  };
  // The time makes the address differ from run to run, so an invite left by an earlier run can't
  // be mistaken for this one. The last step looks for the same address among the members.
  const partner = `partner.${Date.now()}@example.com`;

  await test.step('sign up, and invite the partner', async () => {
    await signUpByEmail(page, server);
    await choosePriority(page);
    await button(page, 'Web search').click();
    await fillProfile(page, { name: 'Dana Reyes', hasPartner: true });
    await button(page, 'Continue').click();
    await page.getByRole('switch', { name: 'Use Biometric Authentication' }).click();
    await button(page, 'Close').click();
    await field(page, 'Partner’s email').fill(partner);
    await button(page, 'Continue').click();
    await expectAlert(page, 'Invite sent', 'Continue');
  });

  await test.step('link a bank', async () => {
    await button(page, 'Connect your bank & credit cards').click();
    await button(page, /^Banks & credit cards/).click();
    await page.getByRole('button', { name: /^Tidewell Bank/ }).click();
    await connect(page);
    await button(page, 'Continue').click();
    await button(page, 'Skip').click();
  });

  await test.step('scan a receipt, which is read meanwhile', async () => {
    const { merchant, dollars, dayOfMonth } = INTERNET;
    // Finds the latest 9th that isn't in the future. Going back 8 days stays in this month from
    // the 9th on and falls into the month before until then. On 20 May that gives 12 May, then 9
    // May; on 5 May it gives 27 April, then 9 April. A date still to come would have no payment to
    // match.
    const paidOn = new Date(Date.now() - (dayOfMonth - 1) * DAY_MS);
    paidOn.setDate(dayOfMonth);
    await openFromMenu('Receipts');
    // The Swedish locale writes a date as year-month-day in local time, whereas `toISOString`
    // would use UTC and could shift the day.
    await receipts.pick({ merchant, items: [['Home Internet', dollars]], date: paidOn.toLocaleDateString('sv') });
    // Nothing waits for the reading here. It goes on during the following steps, and its result is
    // checked at the end.
    await button(page, 'Upload 1 receipt').click();
  });

  await test.step('make a budget', async () => {
    await openTab('Budget');
    await button(page, 'Create my plan').click();
    await button(page, 'Continue').click();
    await page.getByRole('radio', { name: 'Category Budget' }).click();
    await button(page, 'Continue').click();
    await expect(button(page, /^Rent, planned/)).toBeVisible();
    await button(page, 'Continue').click();
    await button(page, 'Go to my budget').click();
  });

  await test.step('split a transaction', async () => {
    await openTab('Transactions');
    await list.search.fill(INSURANCE);
    await list.rows.filter({ hasText: INSURANCE }).first().click();
    await detail.button('Split').click();
    await detail.addSplit('18.40', 'Gifts');
    // This split is given no amount. The last step finds rows of $100.00 and $18.40, so the two
    // parts make $118.40.
    await detail.addSplit();
    await button(page, 'Split into 2 transactions').click();
    await expect(button(page, 'Edit splits')).toBeVisible();
  });

  await test.step('make a goal', async () => {
    await openTab('Budget');
    await openFromMenu('Goals');
    await button(page, 'Add a goal').last().click();
    await button(page, 'Vacation').click();
    await page.getByPlaceholder('No target').fill('3000');
    await button(page, 'Continue').click();
    await button(page, 'Add account').click();
    await page.getByText('Tidewell Savings').last().click();
    // 500 of the target of 3000 is 16.7%, which the goal shows as 17% after the restart.
    await field(page, 'Amount from Tidewell Savings').fill('500');
    await button(page, 'Continue').click();
    await expect(field(page, 'Monthly amount, Tidewell Savings')).toBeVisible();
    await button(page, 'Continue').click();
    await button(page, 'Save and view goals').click();
  });

  await test.step('mark a bill as recurring', async () => {
    await openTab('Accounts');
    await openFromMenu('Recurring');
    await button(page, /^Recurring items to review/).click();
    await expect(page.getByRole('heading', { level: 2 })).toHaveText(PHONE);
    await button(page, 'Approve').click();
    // The heading names the item under review, so its change shows that the approval was taken
    // before the test leaves the screen.
    await expect(page.getByRole('heading', { level: 2 })).not.toHaveText(PHONE);
    await button(page, 'Back').click();
  });

  await test.step('make a rule', async () => {
    await openTab('Reports');
    await openSettings(page, 'Rules');
    await rules.create();
    await rules.nameIs(PHONE);
    await rules.setCategory('Gifts');
    await rules.save({ withExisting: true });
    await expect(page.getByText('Rule created')).toBeVisible();
  });

  await test.step('find it all again after a restart', async () => {
    await app.restart();
    // Checked without going anywhere first: the restart has to come back to the rules, where the
    // last step ended.
    await expect(page.getByText(`If merchant name contains "${PHONE}"`)).toBeVisible();
    await page.goto('/settings/members');
    await expect(page.getByText(partner)).toBeVisible();
    await page.goto('/budget');
    await expect(button(page, 'Rent, planned $1,450')).toBeVisible();
    await page.goto('/goals');
    await expect(page.getByRole('button', { name: /^Vacation / })).toContainText('17% of $3,000.00');
    await page.goto('/recurring');
    await page.getByRole('radio', { name: 'All Recurring' }).click();
    await expect(options(page, PHONE)).toBeVisible();
    await page.goto('/scanned-receipts');
    // The receipt has the merchant, amount and day of the bank's own payment, which is what lets a
    // match be found. The extra options are there because the reading may take longer than an
    // ordinary check.
    await expect(receipts.row(/Skylark Fiber/i)).toContainText('Match found', receipts.whileReading);
    await page.goto('/transactions');
    await list.search.fill(INSURANCE);
    await expect(list.rows.filter({ hasText: '$100.00' })).toBeVisible();
    await expect(list.rows.filter({ hasText: '$18.40' })).toBeVisible();
  });
});
