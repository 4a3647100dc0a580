/*
 * Holds tables of what can be entered in the app: forms that are sent, fields that save themselves
 * when left, and choices that can be put back. A case brings a fresh page to its screen, often
 * after making what it needs through GraphQL, and names the button that submits. Its steps stop
 * before that button is pressed. Most cases also tell how to read the outcome from the server, by
 * a query or a function, so that what was entered can be compared with what was kept. The
 * functions between the tables are steps that several cases share.
 */
import type { Page } from '@playwright/test';
import { openAccount, openAccountEditor } from '../accounts/accounts.helpers.ts';
import { messageField, openAssistant } from '../assistant/assistant.helpers.ts';
import { newAddress } from '../auth/auth.helpers.ts';
import { chooseForConnection } from '../connections/connections.helpers.ts';
import { investmentsOn } from '../investments/investments.helpers.ts';
import { openAddAccount } from '../linking/linking.helpers.ts';
import { openLastMonth, openRecurring, options } from '../recurring/recurring.helpers.ts';
import { ruleScreens } from '../rules/rules.helpers.ts';
import { addGoal, choose as chooseSide, contribute, getAccount } from '../savingsGoals/goalMoney.helpers.ts';
import { openSettings } from '../settings/settings.helpers.ts';
import { fillIn } from '../support/contactSupport.helpers.ts';
import { expect, type App } from '../testing/fixtures.ts';
import { button, field, heading } from '../testing/page.ts';
import { transactionDetail } from '../transactions/transactionDetail.helpers.ts';
import { transactionsList } from '../transactions/transactionsList.helpers.ts';
import { NAME, OTHER_NAME, type ChoiceCase, type FieldCase, type FormCase, type Steps } from './forms.helpers.ts';

// The server that several flows share keeps the mails to each.
const [EMAIL, NEW_EMAIL, CODE_EMAIL] = [newAddress(), newAddress(), newAddress()];

/**
 * A name given as a string matches any part of the label, in upper or lower case.
 */
const radio = (page: Page, name: string | RegExp) => page.getByRole('radio', { name });
/**
 * The first day of this month in UTC, taken once when the module loads: on 17 March 2026 it is
 * 2026-03-01.
 */
const MONTH = `${new Date().toISOString().slice(0, 7)}-01`;
/**
 * Sets no filter, so a new transaction must be among the first nine that the server returns.
 */
const LATEST = `{ allTransactions { results(limit: 9) { merchant { name } } } }`;

/**
 * Starts and ends in the same month, so other months can't add amounts. The amount is the one
 * field asked for in its object, so as JSON 617 reads ":617}", which is how the cases write it in
 * done. The colon and the brace keep 6170 or 1617 from matching.
 */
const PLANNED = `{ budgetData(startMonth: "${MONTH}", endMonth: "${MONTH}") {
  monthlyAmountsByCategory { monthlyAmounts { plannedCashFlowAmount } }
} }`;

/**
 * Plans an amount for this month through the server, without the form under test. The name must be
 * exactly that of a category, or the id stays undefined.
 */
async function planMonth(app: App, name: string, amount: number) {
  const { categories } = await app.graphql<{ categories: { id: string; name: string }[] }>(
    '{ categories { id name } }',
  );
  const categoryId = categories.find((category) => category.name === name)?.id;
  await app.graphql(
    `mutation ($input: UpdateOrCreateBudgetItemMutationInput!) { updateOrCreateBudgetItem(input: $input) { __typename } }`,
    { input: { categoryId, amount, startDate: MONTH, timeframe: 'month' } },
  );
}

/** Its form closes at once, whatever becomes of the amount. */
async function enterGroceries(page: Page, amount: string) {
  const input = field(page, 'Amount');
  // Serves both the first entry and the correction. The form may have closed in between, and
  // isVisible answers at once, so the row is pressed only if the field isn't there.
  if (!(await input.isVisible())) await page.getByRole('button', { name: /^Groceries, planned/ }).click();
  await input.fill(amount);
  // Sets the switch rather than pressing it, so a second call doesn't turn it on again.
  await page.getByRole('switch', { name: 'Apply to all future months' }).setChecked(false);
}

async function chooseBusiness(page: Page, name: string) {
  // What follows the colon is left open, so the same step finds the account before and after a
  // business was chosen.
  await button(page, /^Wallet: /).click();
  await radio(page, name).click();
}

/**
 * Fills the form but leaves Save to the caller: one case tests this very form, the other has to
 * get past it to the code.
 */
async function enterEmail({ app, page, household }: Steps, email: string) {
  await app.open();
  await openSettings(page, 'Security');
  await button(page, /^Email/).click();
  await field(page, 'New email').fill(email);
  await field(page, 'Confirm new email').fill(email);
  await field(page, 'Current password').fill(household.password);
}

/**
 * Shared by the cases that add a category, add a group and reorder the groups; they differ in the
 * menu item that they pass. Expenses is chosen first, so all three work on the groups of expenses.
 */
async function openCategories({ app, page }: Steps, action: string) {
  await app.open('/settings/categories');
  await radio(page, 'Expenses').click();
  await button(page, 'Add or reorder').click();
  await page.getByRole('menuitem', { name: action }).click();
}

/**
 * Puts 100 into the goal before the page opens, so that there is something to take out: 61.17
 * leaves 38.83 there.
 */
async function openGoalMoney({ app }: Steps) {
  const goalId = await addGoal(app, 'Canoe', 1500);
  const { id: accountId } = await getAccount(app, 'Rainy Day Savings');
  await contribute(app, goalId, accountId, 100);
  await app.open('/goals/savings/allocation');
}

/**
 * The titles in the order in which the steps come. A changed title or order stops the case at the
 * heading that it waits for.
 */
const UPDATE_STEPS = [
  'Let’s look at your savings goals',
  'Review your targets',
  'Review your monthly contributions',
  'Now for your debts',
  'Which debts do you want to pay down?',
  'Tell us about your debts',
];

/**
 * The 100 from openGoalMoney is among these amounts before a form is sent, so the cases enter
 * others, 31.17 and 61.17.
 */
const MOVES = '{ savingsGoals { events: goalEvents { amount } } }';

/**
 * Forms by a name for what they enter. The cases without typed enter NAME; the others give there
 * the text that stands for their entry, written as the server returns it where that differs from
 * what is filled in. A few have no readBack. Where the text alone wouldn't prove the outcome, done
 * holds a longer piece of the answer.
 */
export const FORMS: Record<string, FormCase> = {
  'a new transaction': {
    screen: 'AddTransactionScreen',
    async fill({ app, page }) {
      const detail = transactionDetail(page, app);
      await app.open('/transactions');
      await button(page, 'Add transaction').click();
      await field(page, 'Amount').fill('25.00');
      await field(page, 'Merchant').fill(NAME);
      // The case doesn't choose an account, so it waits until the form shows one of its own.
      await expect(detail.row('Account')).toContainText('Wallet');
      await detail.chooseCategory('Groceries');
    },
    submit: 'Add Transaction',
    readBack: LATEST,
  },
  'a split': {
    screen: 'SplitTransactionForm',
    async fill({ app, page }) {
      const detail = transactionDetail(page, app);
      await detail.create();
      await detail.open();
      await button(page, 'Split').click();
      // One part gets an amount and a category, the other is added without either. Together they
      // are the 2 transactions that the button names.
      await detail.addSplit('31.17', 'Gifts');
      await detail.addSplit();
    },
    typed: '31.17',
    // The two parts must add up to the 84.32 of the transaction, so a new amount for the first
    // changes the second too: 40.00 leaves 44.32. Rounding to two places removes the tail that
    // subtracting binary fractions can leave.
    async correct({ page }, amount) {
      for (const [index, part] of [amount, (84.32 - Number(amount)).toFixed(2)].entries()) {
        // The parts have no names of their own, so they are found by position among the buttons
        // that show an amount.
        await page.getByRole('button', { name: /\$\d/ }).nth(index).click();
        const editor = page.getByRole('dialog', { name: 'Edit Split' });
        await editor.getByRole('textbox', { name: 'Amount' }).fill(part);
        await button(page, 'Save').click();
        // The editor of the other part has the same title, so this one must be gone before the
        // next is opened.
        await expect(editor).toBeHidden();
      }
    },
    submit: 'Split into 2 transactions',
    readBack: '{ allTransactions(filters: { search: "Aspen" }) { results { amount } } }',
  },
  'an edit of several transactions': {
    screen: 'BulkUpdateTransactionScreen',
    async fill({ app, page }) {
      const list = transactionsList(page);
      await app.open('/transactions');
      await list.editFirst(1);
      await list.choose('Notes', 'Replace notes');
      await field(page, 'New notes').fill(NAME);
    },
    // The form itself has no button that applies the changes. This step leads to the review, where
    // Apply is.
    confirm: (page) => button(page, 'Review changes').click(),
    submit: 'Apply',
    readBack: '{ allTransactions { results(limit: 5) { notes } } }',
  },
  'a rule': {
    screen: 'CreateEditRuleScreen',
    async fill({ app, page }) {
      const rules = ruleScreens(page, app);
      await rules.open();
      await rules.create();
      await rules.nameIs(NAME);
      await rules.setCategory('Gifts');
    },
    // Once set, the name is changed on a screen of its own behind the row, so this goes in, fills
    // it and comes back.
    async correct({ app, page }, name) {
      const rules = ruleScreens(page, app);
      await rules.row('Matches merchant name').click();
      await field(page, 'Name').fill(name);
      await button(page, 'Back').click();
    },
    // Opens the dialog that asks for confirmation; the rule isn't sent yet.
    confirm: (page) => button(page, 'Save').click(),
    // The button in the dialog has the same name as the one that opened it, so it is looked for
    // inside the dialog.
    submit: (page) => page.getByRole('dialog', { name: 'Does this look right?' }).getByRole('button', { name: 'Save' }),
    readBack: '{ transactionRules { merchantNameCriteria { value } } }',
  },
  'a category': {
    screen: 'AddEditCategoryScreen',
    // Hands over all the steps, since openCategories needs the app as well as the page. The group
    // is chosen on top of the name, as a category belongs to one.
    async fill(steps) {
      await openCategories(steps, 'Add category');
      await field(steps.page, 'Name').fill(NAME);
      await button(steps.page, /^Group/).click();
      await radio(steps.page, 'Housing').click();
    },
    submit: 'Save',
    readBack: '{ categories { name } }',
  },
  'a group': {
    screen: 'AddEditCategoryGroupScreen',
    async fill(steps) {
      await openCategories(steps, 'Add group');
      await field(steps.page, 'Name').fill(NAME);
    },
    submit: 'Save',
    readBack: '{ categoryGroups { name } }',
  },
  'a tag': {
    screen: 'UpsertTagScreen',
    async fill({ app, page }) {
      await app.open('/settings/tags');
      await button(page, 'Add tag').click();
      await field(page, 'Name').fill(NAME);
      await radio(page, 'Lime').click();
    },
    submit: 'Save',
    readBack: '{ householdTransactionTags { name } }',
  },
  'a merchant': {
    screen: 'EditMerchantScreen',
    // Renames a merchant that exists, so the old name is given in before. The query searches for a
    // single letter, because a search for the old name would lose the merchant once it is renamed.
    async fill({ app, page }) {
      await app.open('/settings/merchants');
      await page.getByRole('searchbox', { name: 'Search' }).fill('metro valley');
      await button(page, /^Metro Valley Transit/).click();
      await field(page, 'Name').fill(NAME);
    },
    before: 'Metro Valley Transit',
    submit: 'Save',
    readBack: '{ merchants(search: "r", limit: 500) { name } }',
  },
  'something recurring': {
    screen: 'EditMerchantScreen',
    // Reaches the same screen as the merchant case, but by way of adding something recurring, and
    // there fills in the frequency, the amount and the date instead of the name.
    async fill({ app, page }) {
      await app.open('/recurring/add');
      await page.getByRole('searchbox').fill('metro valley');
      await button(page, /^Metro Valley Transit/).click();
      await button(page, /^Recurring frequency/).click();
      await radio(page, 'Every month').click();
      await field(page, 'Amount').fill('45.17');
      await button(page, /^Starting date/).click();
      await field(page, 'Date').fill('2026-01-05');
      // Confirms the date with the keyboard, as the button to press next is Save on the form
      // itself.
      await page.keyboard.press('Enter');
    },
    typed: '45.17',
    submit: 'Save',
    readBack: '{ recurringTransactionStreams(includePending: true) { stream { amount } } }',
  },
  "a bill's amount": {
    screen: 'ChangeBillAmountScreen',
    // Enough for bills in the month before, also on its last day.
    household: { sample: true, transactions: 300 },
    // Goes back a month before it looks for the card, and changes the amount of that one
    // statement.
    async fill({ app, page }) {
      await openRecurring(page, app);
      await openLastMonth(page);
      await options(page, 'Everyday Rewards Card').click();
      await button(page, 'Change amount').click();
      await field(page, 'Statement amount').fill('12.34');
    },
    typed: '12.34',
    submit: 'Save',
    // The statements can be asked for by one account at a time, so this first gets the ids and
    // then sends a query for each. The answers come back as one list, in which the new amount may
    // be in any place.
    async readBack({ app }) {
      const { bills } = await app.graphql<{ bills: { id: string }[] }>(
        '{ bills: creditReportLiabilityAccounts { id } }',
      );
      const list =
        'query ($id: ID!) { creditReportLiabilityStatements(filters: { creditReportLiabilityAccountId: $id }, limit: 9) { billAmount } }';
      // Sends the queries together; if one fails, the whole reading fails.
      return Promise.all(bills.map(({ id }) => app.graphql(list, { id })));
    },
  },
  'a business': {
    screen: 'BusinessEntityForm',
    async fill({ app, page }) {
      await app.open('/settings/businesses');
      await button(page, 'Add a business').click();
      await field(page, 'Name').fill(NAME);
      await button(page, /^Legal structure/).click();
      await radio(page, 'Nonprofit').click();
    },
    submit: 'Save business',
    readBack: '{ businessEntities { name } }',
  },
  'the businesses of many accounts': {
    screen: 'BulkEditAccountBusinessEntityModal',
    // Makes both businesses before the page opens, so that the first choice and the corrected one
    // are in the list from the start.
    async fill({ app, page }) {
      for (const name of [NAME, OTHER_NAME]) {
        await app.graphql(
          'mutation ($input: UpsertBusinessEntityInput!) { upsertBusinessEntity(input: $input) { __typename } }',
          { input: { name } },
        );
      }
      await app.open('/settings/businesses');
      await button(page, 'More options').click();
      await page.getByRole('menuitem', { name: 'Edit account assignments' }).click();
      await chooseBusiness(page, NAME);
    },
    // Needs no way back to the form: the button of the account opens the choice again.
    correct: ({ page }, name) => chooseBusiness(page, name),
    submit: 'Save',
    readBack: '{ accounts { businessEntity { name } } }',
  },
  'an account by hand': {
    screen: 'ManualAccountCreationScreen',
    // Picks the kind of account first, since the name and the balance are filled in after it.
    async fill({ app, page }) {
      await openAddAccount(page, app);
      await button(page, 'Add manual account').click();
      await button(page, 'Credit Cards').click();
      await field(page, 'Name').fill(NAME);
      await field(page, 'Balance').fill('120.50');
    },
    submit: 'Add account',
    readBack: '{ accounts { displayName } }',
  },
  "an account's editor": {
    screen: 'EditAccountScreen',
    // Renames an account that exists. The answer lists the names of the accounts, so it has Wallet
    // until the change is saved and NAME after it.
    async fill({ app, page }) {
      await openAccount(page, app, 'Wallet');
      await openAccountEditor(page);
      await field(page, 'Name').fill(NAME);
    },
    before: 'Wallet',
    submit: 'Save',
    readBack: '{ accounts { displayName } }',
  },
  "a debt's terms": {
    screen: 'EditAccountScreen',
    // Uses the same editor as the case before, but on a loan, which has an interest rate. With
    // three decimals, a rate that was rounded to 4.13 on its way wouldn't be found.
    async fill({ app, page }) {
      await openAccount(page, app, 'Car Loan');
      await openAccountEditor(page);
      await field(page, 'Interest rate').fill('4.127');
    },
    typed: '4.127',
    submit: 'Save',
    readBack: '{ accounts { interestRate } }',
  },
  'a holding': {
    screen: 'AddHoldingScreen',
    async fill({ app, page }) {
      const screen = investmentsOn(page);
      await app.open('/investments');
      await screen.openSearch();
      await screen.search('kstl');
      await screen.row('KSTL').click();
      await screen.quantity.fill('2.517');
      await screen.button(/^Account/).click();
      // The account's name can also be in the page where it isn't shown, so only a visible one is
      // pressed.
      await page.getByText('Joint Brokerage').filter({ visible: true }).click();
    },
    typed: '2.517',
    submit: 'Add holding',
    readBack: '{ portfolio { aggregateHoldings { edges { node { quantity } } } } }',
  },
  "a budget's amount": {
    screen: 'BudgetAmountInputModal',
    async fill({ app, page }) {
      await app.open('/budget');
      await enterGroceries(page, '617');
    },
    // The same step as in fill, because it opens the form again if that has closed.
    correct: ({ page }, amount) => enterGroceries(page, amount),
    typed: '617',
    submit: 'Save',
    repeatsItself: true,
    done: ':617}',
    readBack: PLANNED,
  },
  'the settings of the budget': {
    screen: 'BudgetSettingsScreen',
    async fill({ app, page }) {
      await app.open('/budget');
      await button(page, 'Budget settings').click();
      // The switch and the balance belong to the flexible budget, so this kind of budget is chosen
      // before them.
      await radio(page, 'Flex Budget').click();
      await page.getByRole('switch', { name: 'Make your Flexible budget a rollover' }).click();
      // Entered with a dollar sign, while typed has the bare number that the server keeps.
      await field(page, 'Starting balance').fill('$25.17');
    },
    typed: '25.17',
    submit: 'Save',
    readBack: '{ flexExpenseRolloverPeriod { startingBalance } }',
  },
  'money moved in the budget': {
    screen: 'MoveMoneyScreen',
    // Pets starts with 900 and gives away 37, which leaves the 863 in done. Looking for 37 itself
    // would prove nothing, as the query returns what is planned and not what was moved.
    async fill({ app, page }) {
      await planMonth(app, 'Pets', 900);
      // A plan this small lets the spending exceed it, which gives the negative remainder that the
      // next steps press.
      await planMonth(app, 'Groceries', 10);
      await app.open('/budget');
      await page
        .getByRole('button', { name: /, -\$[\d,]+ remaining$/ })
        .first()
        .click();
      // Chooses both sides itself, so the case doesn't depend on the row from which the form was
      // opened.
      for (const [side, category] of [
        ['From', 'Pets'],
        ['To', 'Groceries'],
      ] as const) {
        await button(page, new RegExp(`^${side}`)).click();
        await page.getByPlaceholder('Search...').fill(category);
        await page.getByRole('button', { name: new RegExp(category) }).click();
      }
      await field(page, 'Amount').fill('37');
    },
    typed: '37',
    isFinal: true,
    submit: 'Move',
    done: ':863}',
    readBack: PLANNED,
  },
  'a goal': {
    screen: 'SavingsGoalSettingsForm',
    // Car is only a starting point, and its name is replaced with NAME. Continue leads to further
    // steps, as addCanoe shows, yet the goal is looked for on the server right after it.
    async fill({ app, page }) {
      await app.open('/goals');
      await button(page, 'Add a goal').click();
      await button(page, 'Car').click();
      await field(page, 'Name').fill(NAME);
      await page.getByPlaceholder('No target').fill('6000');
    },
    submit: 'Continue',
    readBack: '{ savingsGoals { name } }',
  },
  'the choice of a goal': {
    screen: 'AddSavingsGoalSelectScreen',
    // There is nothing to fill in here: pressing the choice is what submits, so typed and submit
    // are the same.
    async fill({ app, page }) {
      await app.open('/goals');
      await button(page, 'Add a goal').click();
    },
    typed: 'Wedding',
    isFinal: true,
    submit: 'Wedding',
    readBack: '{ savingsGoals { name } }',
  },
  'the choice of an earlier goal': {
    screen: 'SelectGoalsScreen',
    household: { sample: true, transactions: 100, earlierGoals: true },
    // This household has goals of the earlier kind, so the way to the choice goes through a menu,
    // the choice is a checkbox with a button of its own, and the outcome is in goalsV2.
    async fill({ app, page }) {
      await app.open('/goals');
      await button(page, 'Goal options').click();
      await page.getByRole('menuitem', { name: 'Add a goal' }).click();
      await page.getByRole('checkbox', { name: 'Education' }).click();
    },
    typed: 'Education',
    isFinal: true,
    submit: 'Add goal',
    readBack: '{ goalsV2 { name } }',
  },
  'the update of the goals': {
    screen: 'SavingsGoalsMigrateFinishScreen',
    household: { sample: true, transactions: 100, earlierGoals: true },
    // Takes all the steps of the update up to the last screen and leaves the final button. The
    // server then answers with a plain true, so done looks for that rather than for a text.
    async fill({ app, page }) {
      await app.open('/goals');
      await page.getByRole('button', { name: /^A completely reimagined Goals/ }).click();
      await button(page, 'Begin Update').click();
      for (const title of UPDATE_STEPS) {
        // Every step has a button named Continue, so without this wait it could be pressed twice
        // on the same step.
        await heading(page, title).waitFor();
        await button(page, 'Continue').click();
      }
      await heading(page, 'You’re all set').waitFor();
    },
    typed: 'Complete upgrade',
    isFinal: true,
    submit: 'Complete upgrade',
    seesOutcome: true,
    done: 'true',
    readBack: '{ migratedToSavingsGoals }',
  },
  "a goal's settings": {
    screen: 'SavingsGoalSettingsForm',
    // Makes the goal through the server and opens its settings by its id, so the steps for adding
    // a goal aren't needed here.
    async fill({ app, page }) {
      const goalId = await addGoal(app, 'Canoe');
      await app.open(`/goals/savings/${goalId}/settings`);
      await field(page, 'Name').fill(NAME);
    },
    before: 'Canoe',
    submit: 'Save',
    readBack: '{ savingsGoals { name } }',
  },
  'money put into a goal': {
    screen: 'GoalAllocationScreen',
    // From an account to a goal; the next case uses the same screen with the two sides exchanged.
    async fill(steps) {
      await openGoalMoney(steps);
      await chooseSide(steps.page, 'From', 'Rainy Day Savings');
      await chooseSide(steps.page, 'To', 'Canoe');
      await field(steps.page, 'Amount').fill('31.17');
    },
    typed: '31.17',
    submit: 'Save',
    readBack: MOVES,
  },
  'money taken out of a goal': {
    screen: 'GoalAllocationScreen',
    async fill(steps) {
      await openGoalMoney(steps);
      await chooseSide(steps.page, 'From', 'Canoe');
      await chooseSide(steps.page, 'To', 'Rainy Day Savings');
      // Has to stay below the 100 that the goal holds.
      await field(steps.page, 'Amount').fill('61.17');
    },
    typed: '61.17',
    submit: 'Save',
    readBack: MOVES,
  },
  'an invitation': {
    screen: 'InviteHouseholdMemberScreen',
    // What is looked for in done runs from the end of the address into the next field, so an
    // invitation that was revoked doesn't count. It relies on the query asking for invitedEmail
    // first and isRevoked straight after it.
    async fill({ app, page }) {
      await app.open('/settings/members');
      await button(page, 'Invite member').click();
      await radio(page, 'Partner').click();
      await field(page, 'Email').fill(EMAIL);
    },
    typed: EMAIL,
    submit: 'Send invite',
    done: `${EMAIL}","isRevoked":false`,
    readBack: '{ householdInvites { invitedEmail isRevoked } }',
  },
  'an invitation of an advisor': {
    screen: 'InviteHouseholdAdvisorScreen',
    async fill({ app, page }) {
      await app.open('/settings/members');
      await button(page, 'Invite financial professional').click();
      await field(page, 'Email').fill('advisor@example.com');
    },
    typed: 'advisor@example.com',
    isFinal: true,
    submit: 'Send Invite',
    readBack: '{ householdAccessGrants { toEmail } }',
  },
  "a member's profile": {
    screen: 'EditMemberScreen',
    async fill({ app, page }) {
      await app.open('/settings/members');
      await button(page, 'Edit Alex Morgan').click();
      // Typed with a comma, as a person would, while the server returns the bare number 61717.
      await field(page, 'Gross annual income').fill('61,717');
    },
    typed: '61717',
    submit: 'Save',
    readBack: '{ me { financialProfile { grossAnnualIncome } } }',
  },
  'a message to support': {
    screen: 'ContactSupportScreen',
    async fill({ app, page }) {
      await app.open('/dashboard/contact-support');
      await fillIn(page);
      // Comes after fillIn, so the description is NAME whatever was entered there before.
      await field(page, 'Description').fill(NAME);
    },
    isFinal: true,
    submit: 'Submit issue',
    // The message is looked for as a mail, so this reads the text of the mailbox rather than
    // asking by GraphQL.
    readBack: ({ page }) => page.request.get('/mailbox').then((answer) => answer.text()),
  },
  'the profile': {
    screen: 'ProfileSettingsScreen',
    async fill({ app, page }) {
      await app.open();
      await openSettings(page, 'Profile');
      await field(page, 'Full Name').fill(NAME);
    },
    submit: 'Save',
    readBack: '{ me { name } }',
  },
  'the household': {
    screen: 'HouseholdSettingsScreen',
    async fill({ app, page }) {
      await app.open('/settings/household');
      await field(page, 'Name').fill(NAME);
    },
    submit: 'Save',
    readBack: '{ myHousehold { name } }',
  },
  'a new password': {
    screen: 'ChangePasswordScreen',
    // The present password comes from the household. The new one has to be the same in both
    // fields, in typed and in readBack.
    async fill({ app, page, household }) {
      await app.open();
      await openSettings(page, 'Security');
      await button(page, 'Change password').click();
      await field(page, 'Current Password').fill(household.password);
      await field(page, 'New Password').fill('tide-pool-42');
      await field(page, 'Confirm Password').fill('tide-pool-42');
    },
    typed: 'tide-pool-42',
    isFinal: true,
    submit: 'Submit',
    repeatsItself: true,
    // A password can't be read from the server, so this tries to log in with the new one. If that
    // works, it returns the text that typed has, and otherwise false.
    readBack: async ({ page, household }) => {
      const data = { username: household.email, password: 'tide-pool-42' };
      return (await page.request.post('/auth/login/', { data })).ok() && 'tide-pool-42';
    },
  },
  'a new email': {
    screen: 'ChangeEmailFormScreen',
    // Has an address of its own, so the mails of the case that enters a code aren't counted here.
    fill: (steps) => enterEmail(steps, NEW_EMAIL),
    typed: NEW_EMAIL,
    isFinal: true,
    submit: 'Save',
    // Looks for the mail to the new address rather than for a changed profile. It returns the
    // address once for each mail: none gives an empty list, and two mails give it twice, so a form
    // that was sent twice can be told.
    readBack: ({ controls }) => controls.mails(NEW_EMAIL).then((mails) => mails.map(() => NEW_EMAIL)),
  },
  'the code of a new email': {
    screen: 'ChangeEmailVerificationScreen',
    // Sends the first form for real, since the code exists only after that. What counts in the end
    // is the address and not the code, so typed has the address.
    async fill(steps) {
      const { controls, page } = steps;
      await enterEmail(steps, CODE_EMAIL);
      await button(page, 'Save').click();
      // The mail is read once, without trying again, so the field must have appeared first.
      await field(page, 'Code').waitFor();
      await field(page, 'Code').fill((await controls.mails(CODE_EMAIL))[0]?.code ?? '');
    },
    typed: CODE_EMAIL,
    isFinal: true,
    submit: 'Save',
    readBack: '{ me { email } }',
  },
  'a request for an institution': {
    screen: 'RequestNewInstitution',
    async fill({ app, page }) {
      await openAddAccount(page, app);
      // The button that opens the request is pressed from this search, so the search comes first.
      await page.getByRole('searchbox').fill('Quince');
      await button(page, /^Request/).click();
      await field(page, 'Name').fill(NAME);
      await field(page, 'Website').fill('https://quince.example.com');
    },
    isFinal: true,
    submit: 'Send',
  },
  'the end of a connection': {
    screen: 'DeleteOrDisableCredentialConfirmation',
    // The name has to be typed to confirm, and capitals are enough for that. The connection stays
    // in the list afterwards, so done looks for a date in syncDisabledAt: it ends in an opening
    // quote, which null doesn't have.
    async fill({ app, page }) {
      await app.open('/settings/institutions');
      await chooseForConnection(page, 'Fernhollow Credit Union', 'Delete this connection');
      await radio(page, 'Connection only').click();
      await field(page, 'Fernhollow Credit Union').fill('FERNHOLLOW CREDIT UNION');
    },
    typed: 'FERNHOLLOW CREDIT UNION',
    isFinal: true,
    submit: 'Delete permanently',
    done: '"name":"Fernhollow Credit Union"},"syncDisabledAt":"',
    readBack: '{ credentials { institution { name } syncDisabledAt } }',
  },
  'a trusted sender of receipts': {
    screen: 'TrustedReceiptSenderList',
    async fill({ app, page }) {
      await app.open('/settings/scanned-receipts');
      await button(page, 'Add email address').click();
      await field(page, 'Email address').fill(EMAIL);
    },
    typed: EMAIL,
    submit: 'Add',
    readBack: '{ trustedReceiptSenders { email } }',
  },
  "a goal's growth": {
    screen: 'EditGrowthRateScreen',
    // The rate is edited from the goal but read from the accounts, where the server keeps it.
    async fill({ app, page }) {
      await app.open('/goals');
      await page.getByRole('button', { name: /House Repairs/ }).click();
      await button(page, 'More options').click();
      await page.getByRole('menuitem', { name: 'Edit goal' }).click();
      // More than one button can end like this, and a press needs exactly one, so the first is
      // taken.
      await button(page, /% a year$/)
        .first()
        .click();
      await field(page, 'Annual growth rate').fill('4.127');
    },
    typed: '4.127',
    submit: 'Save',
    readBack: '{ accounts { growthRate } }',
  },
  "a goal's month": {
    screen: 'EditGoalBudgetGrowthRates',
    async fill({ app, page }) {
      await app.open('/budget');
      await page.getByRole('button', { name: /^House Repairs, planned/ }).click();
      // The field is found by place and not by label: it must be the last text box in the page.
      await page.getByRole('textbox').last().fill('317');
    },
    typed: '317',
    submit: 'Save',
    done: ':317}',
    readBack: `{ savingsGoalMonthlyBudgetAmounts(startMonth: "${MONTH}", endMonth: "${MONTH}") {
      monthlyAmounts { plannedAmount }
    } }`,
  },
  'feedback on a connection': {
    screen: 'ConnectionFeedbackModal',
    // The text goes into the last text box, after the checkbox was ticked. There is no readBack,
    // as in the other cases that leave nothing to query.
    async fill({ app, page }) {
      await openAccount(page, app, 'Joint Checking');
      await button(page, 'This connection has problems').click();
      await page.getByRole('checkbox', { name: 'Incorrect balance' }).click();
      await page.getByRole('textbox').last().fill(NAME);
    },
    isFinal: true,
    submit: 'Submit',
  },
  'the removal of a member': {
    screen: 'DeleteMemberScreen',
    // The member's name has to be typed to confirm, and small letters will do.
    async fill({ app, page }) {
      await app.open('/settings/members');
      await button(page, 'Edit Sam Morgan').click();
      await button(page, 'Remove from household').click();
      await field(page, 'Sam Morgan').fill('sam morgan');
    },
    typed: 'sam morgan',
    isFinal: true,
    submit: 'Remove from household',
    // Success means that something is missing, so this turns it into a text to look for: what was
    // typed if the member is gone, and another text as long as the member is there.
    async readBack({ app }) {
      const { myHousehold } = await app.graphql<{ myHousehold: { users: { name: string }[] } }>(
        '{ myHousehold { users { name } } }',
      );
      return myHousehold.users.some(({ name }) => name === 'Sam Morgan') ? 'still there' : 'sam morgan';
    },
  },
  'an item of a receipt': {
    screen: 'MagicImportEditLineItemScreen',
    // Adds an item to a receipt that exists. Of the two fields, only the title is asked for in
    // readBack, so it is the one with NAME.
    async fill({ app, page }) {
      await app.open('/scanned-receipts');
      await button(page, /^Alder Street Books/).click();
      await button(page, '+ Add item').click();
      await field(page, 'Price').fill('7.17');
      await field(page, 'Item').fill(NAME);
    },
    isFinal: true,
    submit: 'Save',
    readBack: '{ retailSyncsWithTotal(limit: 9) { results { orders { retailLineItems { title } } } } }',
  },
  'a question to the assistant': {
    screen: 'MessageInputContainer',
    // The query takes the content of the user's messages alone, so an answer that repeats the
    // question isn't mistaken for it.
    async fill({ app, page }) {
      await openAssistant(page, app);
      await messageField(page).fill(NAME);
    },
    isFinal: true,
    submit: 'Send',
    takesNext: true,
    readBack: '{ messageThreads { messages { ... on UserMessage { content } } } }',
  },
  'a reason against an advice': {
    screen: 'InsightNotInterestedScreen',
    household: { sample: true, transactions: 1200 },
    // Asks for more transactions than the other cases, and has the savings looked for before it
    // opens the options of one.
    async fill({ app, page }) {
      await app.open('/advice');
      await button(page, 'Find savings').click();
      await button(page, 'Options for Larkspur Wireless').click();
      await page.getByRole('menuitem', { name: 'Not interested' }).click();
      await page.getByRole('textbox').fill(NAME);
    },
    isFinal: true,
    submit: 'Submit',
  },
  "a debt's terms in the update of the goals": {
    screen: 'SavingsGoalsMigratePayDownEditAccountScreen',
    household: { sample: true, transactions: 60, earlierGoals: true },
    // Opens this one step of the update by its address, without the steps before it. The account's
    // id is part of the address, so it is asked for first.
    async fill({ app, page }) {
      const { id } = await getAccount(app, 'Car Loan');
      await app.open(`/goals/savings/migrate/pay-down-edit-account/${id}`);
      await field(page, 'Interest rate').fill('4.127');
    },
    typed: '4.127',
    submit: 'Save',
    readBack: '{ accounts { interestRate } }',
  },
  'an expense that comes every few months': {
    screen: 'BudgetOnboardingNonMonthlySettingsModal',
    household: { sample: false },
    async fill({ app, page }) {
      // Without sample data, the household has no account yet, so one is made before the budget is
      // opened.
      await app.graphql(`mutation {
        createManualAccount(input: { type: "depository", subtype: "checking", name: "Checking", displayBalance: 100 }) {
          account { id }
        }
      }`);
      await app.open('/budget');
      await button(page, 'Create my plan').click();
      // One thing to recognize each step by, in the order of the steps. Locators search only when
      // they are used, so they can be listed before their steps are on the screen.
      const steps = [
        page.getByRole('button', { name: /^Paychecks, planned/ }),
        radio(page, 'Flex Budget'),
        heading(page, 'How flex budgeting works'),
        button(page, 'Restaurants: Flexible'),
        heading(page, 'Does this look right for your fixed expenses?'),
      ];
      for (const step of steps) {
        // Waits for what belongs to this step, so that Continue isn't pressed on the one before.
        await step.waitFor();
        // Only the kind of budget has to be chosen; the other steps are passed as they are.
        if (step === steps[1]) await step.click();
        await button(page, 'Continue').click();
      }
      await page.getByRole('button', { name: /Auto Maintenance/ }).click();
      await field(page, 'Monthly budget').fill('317');
    },
    typed: '317',
    submit: 'Save',
    done: ':317}',
    readBack: PLANNED,
  },
};

async function openAspen({ app, page }: Steps) {
  const detail = transactionDetail(page, app);
  await detail.create();
  await detail.open();
}

/**
 * Asks for both the amount and the notes, because two cases share it.
 */
const ASPEN = '{ allTransactions(filters: { search: "Aspen" }) { results { amount notes } } }';

/** What saves itself when it is left. */
export const FIELDS: Record<string, FieldCase> = {
  "a transaction's notes": {
    screen: 'NotesRow',
    open: openAspen,
    label: 'Notes',
    texts: ['Quince', 'Orchard'],
    readBack: ASPEN,
  },
  "a transaction's amount": {
    screen: 'EditCurrencyHeader',
    open: openAspen,
    label: 'Amount',
    texts: ['31.17', '61.27'],
    readBack: ASPEN,
  },
  "an allocation's notes": {
    screen: 'GoalEventDetailsScreen',
    // A contribution leaves an event, and its details are the screen in question. The goal is new,
    // so the first event is this contribution.
    async open({ app }) {
      const goalId = await addGoal(app, 'Canoe', 1500);
      await contribute(app, goalId, (await getAccount(app, 'Rainy Day Savings')).id, 100);
      const { savingsGoal } = await app.graphql<{ savingsGoal: { goalEvents: { id: string }[] } }>(
        `{ savingsGoal(id: "${goalId}") { goalEvents { id } } }`,
      );
      await app.open(`/goals/savings/${goalId}/event/${savingsGoal.goalEvents[0]?.id}`);
    },
    label: 'Notes',
    texts: ['Quince', 'Orchard'],
    readBack: '{ savingsGoals { goalEvents { notes } } }',
  },
  'the amount from which an expense is told': {
    screen: 'NotificationAdditionalPreferencesForm',
    // The button is found by how its name starts and the field by a part of its label, so neither
    // depends on the amount shown.
    async open({ app, page }) {
      await app.open('/settings/notifications');
      await button(page, /^Large/)
        .first()
        .click();
    },
    label: /at least/,
    texts: ['317', '617'],
    readBack: '{ notificationPreferences { additionalPreferences } }',
  },
  "a holding's quantity": {
    screen: 'HoldingDetailsForm',
    // Makes the holding through the server with a quantity of 2, which differs from both texts
    // that are entered later.
    async open({ app, page }) {
      const screen = investmentsOn(page);
      const { id } = await getAccount(app, 'Joint Brokerage');
      const { securities } = await app.graphql<{ securities: { id: string }[] }>(
        '{ securities(search: "kstl") { id } }',
      );
      await app.graphql(
        `mutation ($input: CreateManualHoldingInput!) { createManualHolding(input: $input) { holding { id } } }`,
        { input: { accountId: id, securityId: securities[0]?.id, quantity: 2 } },
      );
      await app.open('/investments');
      await screen.row('KSTL').click();
      // The row stands for the security, and the quantity belongs to one account, so this opens
      // the account inside it.
      await screen.button(/^Joint Brokerage/).click();
    },
    label: 'Quantity',
    texts: ['3.17', '6.27'],
    readBack: '{ portfolio { aggregateHoldings { edges { node { quantity } } } } }',
  },
  "a receipt's tip": {
    screen: 'MagicImportEditableCurrencyField',
    async open({ app, page }) {
      await app.open('/scanned-receipts');
      await button(page, /^Alder Street Books/).click();
    },
    // The field is there only after this button was pressed. Its name is matched up to the colon,
    // so it is found again after the amount has changed.
    edit: (page) => button(page, /^Tip: /).press('Enter'),
    label: 'Tip',
    texts: ['3.17', '6.27'],
    readBack: '{ retailSyncsWithTotal(limit: 9) { results { orders { tip } } } }',
  },
  "an earlier goal's name": {
    screen: 'CustomizeGoalScreen',
    household: { sample: true, transactions: 60, earlierGoals: true },
    // The household's earlier goals are needed here, as this screen and goalsV2 belong to them.
    async open({ app, page }) {
      await app.open('/goals');
      await page
        .getByRole('button', { name: /^Emergency Fund/ })
        .first()
        .click();
      await button(page, 'Goal actions').click();
      await page.getByRole('menuitem', { name: 'Customize goal' }).click();
    },
    label: 'Name',
    texts: ['Quince', 'Orchard'],
    readBack: '{ goalsV2 { name } }',
  },
};

/**
 * Takes a new goal past its first step, which is when the server gets to know it. The last wait
 * makes sure that the next Continue is that of the second step.
 */
async function addCanoe({ app, page }: Steps) {
  await app.open('/goals');
  await button(page, 'Add a goal').click();
  await button(page, 'Car').click();
  await field(page, 'Name').fill('Canoe');
  await button(page, 'Continue').click();
  await heading(page, 'What have you saved so far?').waitFor();
}

/**
 * Returns the goal with its balance and its plan, although the type names only the name, so a
 * change in either shows when two readings are compared. It is undefined if there is no such goal.
 */
async function readCanoe(app: App) {
  const { savingsGoals } = await app.graphql<{ savingsGoals: { name: string }[] }>(
    '{ savingsGoals { name currentBalance plannedMonthlyContribution } }',
  );
  return savingsGoals.find(({ name }) => name === 'Canoe');
}

/**
 * Focuses the button of the group and moves it by one place with Alt and an arrow key.
 */
const moveGroup = (page: Page, name: RegExp, key: string) => page.getByRole('button', { name }).press(`Alt+${key}`);

/**
 * In each case, putBack has to undo exactly what change did, on the same screen and before or
 * after it was submitted. Here readBack gets the app itself and not the steps, and what it returns
 * must be the same for the same choice.
 */
export const CHOICES: Record<string, ChoiceCase> = {
  'what an account holds for a new goal': {
    screen: 'AddSavingsGoalContributionsScreen',
    open: addCanoe,
    async change(page) {
      await button(page, 'Add account').click();
      // The name can be in the page more than once, so this takes the last one.
      await page.getByText('Rainy Day Savings').last().click();
      await field(page, 'Amount from Rainy Day Savings').fill('500');
    },
    // Removes the account altogether rather than entering 0, as it wasn't there before the change.
    putBack: (page) => button(page, 'Remove Rainy Day Savings').click(),
    submit: 'Continue',
    readBack: readCanoe,
  },
  "a new goal's monthly plan": {
    screen: 'AddSavingsGoalBudgetScreen',
    // Passes the step about savings without entering any, so the monthly plan is all that changes.
    async open(steps) {
      await addCanoe(steps);
      await button(steps.page, 'Continue').click();
      await heading(steps.page, 'How much will you save each month?').waitFor();
    },
    change: (page) => page.getByRole('textbox').last().fill('317'),
    // A new goal starts without a plan, so 0 is what to go back to.
    putBack: (page) => page.getByRole('textbox').last().fill('0'),
    submit: 'Continue',
    readBack: readCanoe,
  },
  'the cards of the dashboard': {
    screen: 'CustomizeDashboardScreen',
    async open({ app, page }) {
      await app.open();
      await button(page, 'Customize dashboard').click();
    },
    change: (page) => page.getByRole('checkbox', { name: 'Investments' }).click(),
    // The same press as in change: a second one turns the checkbox back.
    putBack: (page) => page.getByRole('checkbox', { name: 'Investments' }).click(),
    submit: 'Apply',
    async readBack(app) {
      const { myHousehold } = await app.graphql<{
        myHousehold: { preferences: { dashboardConfig: { mobile: { widgets: Record<string, object> } } | null } };
      }>('{ myHousehold { preferences { dashboardConfig { mobile { widgets } } } } }');
      // A household that hasn't saved a choice has no configuration, or none for this card. That
      // counts as the card being shown, so the reading is an object in either case.
      return myHousehold.preferences.dashboardConfig?.mobile.widgets.investments ?? { enabled: true };
    },
  },
  'the order of the category groups': {
    screen: 'CategoryGroupOrderScreen',
    open: (steps) => openCategories(steps, 'Reorder groups'),
    // The first move is lost, and the second one never sent.
    async change(page) {
      await moveGroup(page, /^Housing/, 'ArrowDown');
      await moveGroup(page, /^Food & Dining/, 'ArrowDown');
    },
    // Undoes the last move first, since every move also shifts the group that it passes.
    async putBack(page) {
      await moveGroup(page, /^Food & Dining/, 'ArrowUp');
      await moveGroup(page, /^Housing/, 'ArrowUp');
    },
    submit: 'Save',
    async readBack(app) {
      const { categoryGroups } = await app.graphql<{ categoryGroups: { name: string; order: number }[] }>(
        '{ categoryGroups { name order } }',
      );
      // Sorts by the order number and then drops it. Only the sequence counts, so numbers 0, 1, 2
      // and 1, 2, 3 give the same reading.
      return categoryGroups.toSorted((one, other) => one.order - other.order).map(({ name }) => name);
    },
  },
};
