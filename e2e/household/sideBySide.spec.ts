/*
 * Has two members work on the same things at once and checks that neither loses or misses what the
 * other did. The form test runs through a table whose entries say how to open a form, what each
 * member changes in it and what the server has to hold in the end. Both open the form before
 * anyone saves, so Alex's later save starts from values that Sam has already replaced. The
 * remaining tests do the same with a transaction and a rule, and look at how additions,
 * arrangements and deletions reach screens that are already open.
 */
import type { Page } from '@playwright/test';
import { expectSignedIn, openSignIn, submitSignIn } from '../auth/auth.helpers.ts';
import { ruleScreens } from '../rules/rules.helpers.ts';
import { expect, PHONE, test as base, type App } from '../testing/fixtures.ts';
import { button, field } from '../testing/page.ts';
import { transactionDetail } from '../transactions/transactionDetail.helpers.ts';
import { untilListening } from './members.helpers.ts';

/**
 * The result is not used, so an action and an expectation can both serve as a step.
 */
type Step = (page: Page) => Promise<unknown>;

interface Kind {
  /** Leads to the form, with what is stored in it. */
  open: Step;
  /** Each changes something else, while the other's form is open. Sam is done first. */
  sam: Step;
  /**
   * Runs after Sam's save without opening the form again, so it must not write back the old value
   * of what Sam changed.
   */
  alex: Step;
  /** The stored record in the end, by its list and its fields. */
  list: string;
  /**
   * A GraphQL selection. It has to contain name, by which the record is found, and whatever else
   * expected mentions.
   */
  fields: string;
  /**
   * The name is the one after the edits. If the renaming is lost, no record is found and the
   * comparison fails.
   */
  expected: { name: string; [field: string]: unknown };
}

/**
 * Takes the last button whose label begins with Save, and counts the form as saved once it is
 * gone. The other member's turn must not begin before that.
 */
const save: Step = async (page) => {
  const saveButton = button(page, /^Save/).last();
  await saveButton.click();
  await expect(saveButton).toBeHidden();
};

/**
 * Where several fields bear the name, the last in the document is meant. The text replaces what
 * was there.
 */
const fill = (name: string, text: string) => (page: Page) => field(page, name).last().fill(text);
const flip = (name: RegExp) => (page: Page) => page.getByRole('switch', { name }).click();
const choose = (label: RegExp, option: string) => async (page: Page) => {
  await button(page, label).click();
  await page.getByRole('radio', { name: option }).click();
};

/**
 * Takes any number of steps and runs them in order, each after the one before, because they share
 * one page and its focus.
 */
const both =
  (...steps: Step[]): Step =>
  async (page) => {
    for (const step of steps) await step(page);
  };

/**
 * Opens the first row that matches, then leaves it to isOpen to tell when the form can be used.
 */
const openRow =
  (path: string, row: RegExp, isOpen: Step): Step =>
  async (page) => {
    await page.goto(path);
    await button(page, row).first().click();
    await isOpen(page);
  };

/**
 * Waits for the stored name and not just for the field. Typing into a form that is still loading
 * could be overwritten, and both members have to start from the old values.
 */
const nameIs = (name: string) => (page: Page) => expect(field(page, 'Name').last()).toHaveValue(name);

/**
 * Opens a category or a group by its exact name, with room for a leading symbol such as an emoji
 * and a trailing Custom. Groceries and Groceries Custom match, Groceries Store does not.
 */
const openCategory =
  (name: string): Step =>
  async (page) => {
    await page.goto('/settings/categories');
    await page.getByRole('radio', { name: 'Expenses' }).click();
    // By key: a busy machine takes a click for the hold that lifts a row.
    await page.getByRole('button', { name: new RegExp(`^([^\\w\\s]+ )?${name}( Custom)?$`) }).press('Enter');
    await nameIs(name)(page);
  };

/**
 * The members change different fields, except for the notes of the business, which both of them
 * write. There the two texts are expected one below the other, Sam's first because it was saved
 * first. The merchant's amount is typed as 71 and comes back as -71.
 */
const FORMS: Record<string, Kind> = {
  category: {
    open: openCategory('Groceries'),
    sam: flip(/rollover fund/),
    alex: fill('Name', 'Food'),
    list: 'categories',
    fields: 'name rolloverPeriod { id }',
    expected: { name: 'Food', rolloverPeriod: { id: expect.any(String) } },
  },
  group: {
    open: openCategory('Housing'),
    sam: choose(/^Budget/, 'By group'),
    alex: fill('Name', 'Home'),
    list: 'categoryGroups',
    fields: 'name groupLevelBudgetingEnabled',
    expected: { name: 'Home', groupLevelBudgetingEnabled: true },
  },
  goal: {
    open: openRow('/goals', /House Repairs/, async (page) => {
      // The row leads only to the goal. Its form lies behind the menu, so the name can be checked
      // only after these two steps.
      await button(page, 'More options').click();
      await page.getByRole('menuitem', { name: 'Edit goal' }).click();
      await nameIs('House Repairs')(page);
    }),
    sam: fill('Amount', '4321'),
    alex: fill('Name', 'New Roof'),
    list: 'savingsGoals',
    fields: 'name targetAmount',
    expected: { name: 'New Roof', targetAmount: 4321 },
  },
  merchant: {
    open: async (page) => {
      await page.goto('/settings/merchants');
      await page.getByRole('searchbox', { name: 'Search' }).fill('beacon');
      await button(page, /^Beacon Mobile/).click();
      await nameIs('Beacon Mobile')(page);
    },
    sam: fill('Amount', '71'),
    alex: fill('Name', 'Beacon Phones'),
    list: 'merchants',
    fields: 'name recurringTransactionStream { amount }',
    expected: { name: 'Beacon Phones', recurringTransactionStream: { amount: -71 } },
  },
  business: {
    open: openRow('/settings/businesses', /^Edit Larkspur Honey/, nameIs('Larkspur Honey')),
    sam: both(choose(/^Legal structure/, 'Nonprofit'), fill('Notes', 'Twelve hives')),
    alex: both(fill('Name', 'Larkspur & Bees'), fill('Notes', 'Market on Sundays')),
    list: 'businessEntities',
    fields: 'name structure notes',
    expected: { name: 'Larkspur & Bees', notes: 'Twelve hives\nMarket on Sundays' },
  },
  household: {
    open: async (page) => {
      await page.goto('/settings/household');
      // Any name will do, as long as the field is filled, which tells that the stored household
      // has arrived.
      await expect(field(page, 'Name')).not.toHaveValue('');
    },
    sam: fill('City', 'Salem'),
    alex: fill('Name', 'The Morgans'),
    list: 'myHousehold',
    fields: 'name city',
    expected: { name: 'The Morgans', city: 'Salem' },
  },
};

/**
 * Finds the record by its expected name, or gives undefined. Some queries answer with a list and
 * myHousehold with a single object. Wrapping the answer and flattening it by one level makes both
 * a plain list: a lone record becomes a list of one, and a list stays as it is.
 */
async function readRecord(app: App, { list, fields, expected: { name } }: Kind) {
  type Records = Record<string, { name?: string } | { name?: string }[]>;
  const answer = (await app.graphql<Records>(`{ ${list} { ${fields} } }`))[list] ?? [];
  return [answer].flat().find((record) => record.name === name);
}

const test = base.extend<{ sam: Page }>({
  /** The partner's browser, signed in. */
  async sam({ browser, server, household }, use) {
    const context = await browser.newContext({ baseURL: server.url, viewport: PHONE });
    const page = await context.newPage();
    await openSignIn(page);
    // Everything but the address is shared with Alex's sign-in. The address has to contain alex,
    // or it would stay unchanged and both browsers would belong to the same member.
    await submitSignIn(page, { ...household, email: household.email.replace('alex', 'sam') });
    await expectSignedIn(page);
    await use(page);
    await context.close();
  },
});

test('two members with the same form open keep what each of them changed', async ({ app, page: alex, sam }) => {
  await app.open('/');
  for (const [name, form] of Object.entries(FORMS)) {
    await test.step(name, async () => {
      // Both forms have to be open before the first save. Opened later, Alex's form would already
      // show Sam's change and there would be nothing to reconcile.
      await Promise.all([form.open(alex), form.open(sam)]);
      await form.sam(sam);
      await save(sam);
      await form.alex(alex);
      await save(alex);
      // A soft expectation lets the remaining forms run after one has failed, and the name tells
      // which it was.
      expect.soft(await readRecord(app, form), name).toMatchObject(form.expected);
    });
  }
});

test('two members change the tags, the notes and the split of one transaction, and one rule', async ({
  app,
  page: alex,
  sam,
}) => {
  const members = [sam, alex];
  const detail = transactionDetail(alex, app);
  const id = await detail.create();
  const read = async (fields: string) =>
    (
      await app.graphql<{ getTransaction: object }>(`query Get($id: UUID!) { getTransaction(id: $id) { ${fields} } }`, {
        id,
      })
    ).getTransaction;

  await app.open(`/transactions/${id}`);
  await sam.goto(`/transactions/${id}`);
  // Both lists of tags are open before either member chooses, so Alex's was opened without Sam's
  // tag. Sending it as the whole truth would drop Vacation.
  for (const page of members) await button(page, /^Tags/).click();
  for (const [page, tag] of [
    [sam, 'Vacation'],
    [alex, 'Tax'],
  ] as const) {
    await page.getByRole('checkbox', { name: tag }).click();
    await button(page, 'Done').click();
    await expect(button(page, new RegExp(`^Tags: .*${tag}`))).toBeVisible();
  }
  // What is chosen shows before the server has it.
  await expect.poll(() => read('tags { name }')).toEqual({ tags: [{ name: 'Tax' }, { name: 'Vacation' }] });

  // Typed before the other's note is there, and left after it is.
  await field(alex, 'Notes').fill('For the party');
  await field(sam, 'Notes').fill('Ask for a receipt');
  await field(sam, 'Notes').blur();
  // Alex's note must not be sent before Sam's is stored, or the two would not meet in the intended
  // order.
  await expect.poll(() => read('notes')).toEqual({ notes: 'Ask for a receipt' });
  // Leaving the field is what saves the note. The stored text then comes first and Alex's own
  // follows on a new line.
  await field(alex, 'Notes').blur();
  await expect.soft(field(alex, 'Notes')).toHaveValue('Ask for a receipt\nFor the party');

  await detail.button('Split').click();
  await detail.addSplit('50.00');
  // Given no amount, this part is found further down at $34.32, beside the $50.00 of the first.
  await detail.addSplit();
  await button(alex, 'Split into 2 transactions').click();
  // Sam's page was opened before the split, so it is loaded again to offer the splits for editing.
  await sam.reload();
  // Both dialogs are opened before either is saved, so Alex's does not yet hold the note that Sam
  // is about to write.
  for (const page of members) await button(page, 'Edit splits').click();
  for (const [page, part, notes] of [
    [sam, /\$50\.00/, 'Cheese'],
    [alex, /\$34\.32/, 'Milk'],
  ] as const) {
    // Two dialogs lie over each other here, so each control is looked for within the one it
    // belongs to.
    await page.getByRole('dialog', { name: 'Split Transaction' }).getByRole('button', { name: part }).click();
    await page.getByRole('dialog', { name: 'Edit Split' }).getByRole('textbox', { name: 'Notes' }).fill(notes);
    await button(page, 'Save').click();
    // Saving the part only returns to the split. This press sends the split as a whole, from Alex
    // including a part that Sam has changed meanwhile.
    await button(page, 'Split into 2 transactions').click();
    await expect(button(page, 'Split into 2 transactions')).toBeHidden();
  }
  expect
    .soft(await read('splitTransactions { notes }'))
    .toEqual({ splitTransactions: [{ notes: 'Milk' }, { notes: 'Cheese' }] });

  // Both have the rule open before either changes it, as with the forms above.
  for (const page of members) {
    await page.goto('/settings/rules');
    await page.getByRole('button', { name: /^If merchant name contains "Summit Fuel"/ }).click();
  }
  for (const [page, action] of [
    [sam, 'Hide transaction'],
    [alex, /notification/],
  ] as const) {
    await page.getByRole('switch', { name: action }).click();
    await ruleScreens(page, app).save();
    await expect(page.getByText('Rule saved')).toBeVisible();
  }
  const { transactionRules } = await app.graphql<{ transactionRules: object[] }>(
    '{ transactionRules { setHideFromReportsAction sendNotificationAction } }',
  );
  // One and the same rule has to carry both actions. Two rules with one action each would not
  // match.
  expect.soft(transactionRules).toContainEqual({ setHideFromReportsAction: true, sendNotificationAction: true });
});

test('what one member adds or arranges shows on the other’s open screens', async ({ app, page: alex, sam }) => {
  test.slow();
  const id = await transactionDetail(alex, app).create();
  await app.open('/');
  const isListening = untilListening(sam);
  await sam.goto(`/transactions/${id}`);
  // Looks at the list once before the business is added, so that the later look cannot succeed
  // merely because the list is loaded for the first time.
  await button(sam, /^Business/).click();
  await expect(sam.getByText('Larkspur Honey', { exact: true })).toBeVisible();
  await sam.keyboard.press('Escape');
  await isListening;
  await app.graphql(
    'mutation ($input: UpsertBusinessEntityInput!) { upsertBusinessEntity(input: $input) { businessEntity { id } } }',
    { input: { name: 'Blue Door Pottery', structure: 'llc' } },
  );
  // Tried again as a whole until it passes, because isVisible answers at once without waiting. The
  // list is closed before the expectation, since a failed try would otherwise leave it open and in
  // the way of the next click.
  await expect(async () => {
    await button(sam, /^Business/).click();
    const isShown = await sam.getByText('Blue Door Pottery', { exact: true }).isVisible();
    await sam.keyboard.press('Escape');
    expect(isShown).toBe(true);
  }).toPass();

  await sam.getByRole('tab', { name: 'Dashboard' }).click();
  const card = sam.getByTestId('dashboard-net-worth');
  // Without having seen the card first, the expectation that it is hidden would also pass on a
  // dashboard that is still loading.
  await expect(card).toBeVisible();
  await button(alex, 'Customize dashboard').click();
  await alex.getByRole('checkbox', { name: 'Net worth' }).click();
  await button(alex, 'Apply').click();
  await expect(card).toBeHidden();
});

test('a filter by what one member deletes leaves the other’s screens', async ({ app, sam }) => {
  const { accounts } = await app.graphql<{ accounts: { id: string; displayName: string }[] }>(
    '{ accounts { id displayName } }',
  );
  // Filters the page at the path by one account, and returns once the button shows a count of 1,
  // so the filter is known to be in force before the account is deleted.
  const filterBy = async (path: string, account: RegExp) => {
    await sam.goto(path);
    await button(sam, /^Filter/).click();
    await button(sam, /^Accounts/).click();
    await sam.getByRole('checkbox', { name: account }).click();
    await button(sam, 'Done').click();
    await button(sam, 'Apply').click();
    await expect(button(sam, /^Filter/)).toHaveText('1');
  };
  for (const [path, account] of [
    ['/investments', /Roth IRA/],
    ['/transactions', /Travel Card/],
  ] as const) {
    // Needed anew in each round, as going to the next path loads the page again and with it the
    // connection.
    const isListening = untilListening(sam);
    await filterBy(path, account);
    await isListening;
    // The same pattern that ticked the checkbox finds the id, so the account deleted is the one
    // filtered by.
    const id = accounts.find(({ displayName }) => account.test(displayName))?.id;
    await app.graphql('mutation ($id: UUID!) { deleteAccount(id: $id) { deleted } }', { id });
    // The count has to go although Sam touched nothing. The amount looked for next shows that the
    // screen has content again and is not left empty by a filter for an account that no longer
    // exists.
    await expect(button(sam, /^Filter/)).toHaveText('');
    await expect(button(sam, /\$/).first()).toBeVisible();
  }
});
