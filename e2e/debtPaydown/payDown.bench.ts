/*
 * Measures the debt pay-down plan for ten long loans: opening its tab, calculating a new plan, and
 * the server's answer alone. `addDebts` first brings the household to the same ten debts, whatever
 * it had before. The browser times are taken inside the page, so they leave out the round trips
 * between test and browser.
 */
import type { Page } from '@playwright/test';
import { benchmark } from '../testing/benchmark.ts';
import type { App } from '../testing/fixtures.ts';
import { button } from '../testing/page.ts';

const DEBT_COUNT = 10;
/**
 * Matches only once the timeline has a path, so an empty chart doesn't count as drawn.
 */
const TIMELINE = '[aria-label="Your debts over time"] svg path';

const PLAN = `{ debtPaydownPlan(input: { debtPaydownMethod: avalanche, additionalMonthlyPayment: 10 }) {
  currentDebtPrincipal debtFreeDate projectedInterest projectedTotal adjustedDebtFreeDate adjustedProjectedInterest
  debtAccountProjections { account { id } principal projectedInterest debtFreeDate debtPaydownChart }
  maxDebtPaydownChartWithoutAdditionalPayments
} }`;

const DEBTS = `{ debtAccounts { id displayName excludeFromDebtPaydown } }`;
const ADD = `mutation ($input: CreateManualAccountMutationInput!) { createManualAccount(input: $input) { account { id } } }`;
const UPDATE = `mutation ($input: UpdateAccountMutationInput!) { updateAccount(input: $input) { account { id } } }`;

/** Ten loans that take nearly thirty years, and no other debts. */
async function addDebts(app: App) {
  const { debtAccounts } = await app.graphql<{
    debtAccounts: { id: string; displayName: string; excludeFromDebtPaydown: boolean }[];
  }>(DEBTS);
  const isAdded = ({ displayName }: { displayName: string }) => displayName.startsWith('Long Loan');
  for (const debt of debtAccounts) {
    // Leaves the ten loans alone, and debts already excluded, so a second call on the same
    // household sends no needless updates.
    if (isAdded(debt) || debt.excludeFromDebtPaydown) continue;
    await app.graphql(UPDATE, { input: { id: debt.id, excludeFromDebtPaydown: true } });
  }
  // Starts at the number of loans already there: with four present, it adds "Long Loan 5" to "Long
  // Loan 10".
  for (let index = debtAccounts.filter(isAdded).length; index < DEBT_COUNT; index++) {
    const { createManualAccount } = await app.graphql<{ createManualAccount: { account: { id: string } } }>(ADD, {
      input: {
        name: `Long Loan ${index + 1}`,
        type: 'loan',
        subtype: 'mortgage',
        displayBalance: 300_000,
        includeInNetWorth: true,
      },
    });
    // The first month's interest is 300,000 × 5% / 12 = 1,250, so a payment of 1,615 repays just
    // 365 and the loan takes about 358 months. The index makes the payments differ, from 1,615 to
    // 1,624, so the loans don't all run the same course.
    const terms = { interestRate: 5, minimumPayment: 1615 + index };
    await app.graphql(UPDATE, { input: { id: createManualAccount.account.id, ...terms } });
  }
}

async function openSavings(page: Page, app: App) {
  await addDebts(app);
  await app.open('/goals');
  const tab = page.getByRole('radio', { name: 'Pay down' });
  await tab.waitFor();
  // Lets the requests of the goals screen finish, so they don't compete with the work that is
  // measured next.
  await page.waitForLoadState('networkidle');
  return tab;
}

benchmark({ name: 'Ten debts over 30 years: pay down tab', unit: 'ms', goal: 400 }, async ({ page, app }) => {
  const tab = await openSavings(page, app);
  return tab.evaluate(async (element: HTMLElement, timeline) => {
    const start = performance.now();
    element.click();
    // Looks once per frame, so the result is accurate to about a frame.
    while (!document.querySelector(timeline)) await new Promise(requestAnimationFrame);
    return performance.now() - start;
  }, TIMELINE);
});

benchmark({ name: 'Ten debts over 30 years: a new plan', unit: 'ms', goal: 300 }, async ({ page, app }) => {
  await (await openSavings(page, app)).click();
  // The first plan has to be drawn before a new one is asked for, or its work would fall into the
  // measured time. Being in the document is enough here, whether or not the path counts as
  // visible.
  await page.locator(TIMELINE).first().waitFor({ state: 'attached' });
  await button(page, 'Savings Calculator').click();
  await page.getByRole('radio', { name: 'Avalanche' }).click();
  await page.getByRole('textbox', { name: 'Monthly payment' }).fill('500');
  return button(page, 'Calculate').evaluate(async (element: HTMLElement) => {
    const start = performance.now();
    element.click();
    // The word "earlier" is the sign that the new plan is on screen, so it must not be in the page
    // before the click.
    while (!document.body.textContent.includes('earlier')) await new Promise(requestAnimationFrame);
    return performance.now() - start;
  });
});

benchmark({ name: 'Server: plan of ten debts over 30 years', unit: 'ms', goal: 30 }, async ({ app }) => {
  await addDebts(app);
  // The first requests of a process also compile the code that answers them.
  for (let time = 0; time < 3; time++) await app.graphql(PLAN);
  // Times the fourth request for the same plan, including its way to the server and back.
  const start = performance.now();
  await app.graphql(PLAN);
  return performance.now() - start;
});
