/*
 * Checks rules from the editor through to the transactions they change: made from an edit by hand,
 * refused, saved again, deleted, and splitting by dollars or percentages. Each test drives the
 * screens through the `rules` fixture and reads results from the page, from the server, or from
 * the requests that were sent. Three of the tests restart the app after saving, so that what they
 * check next has been loaded anew and isn't left over in the editor.
 */
import { expect, test as base } from '../testing/fixtures.ts';
import { button, expectAlert, field } from '../testing/page.ts';
import { ruleScreens } from './rules.helpers.ts';

const CREATE = 'Common_CreateTransactionRuleMutationV2';
const UPDATE = 'Common_UpdateTransactionRuleMutationV2';

/**
 * Each test gets helpers bound to its own page and app. They hold nothing that needs clearing up,
 * so nothing follows `use`.
 */
const test = base.extend<{ rules: ReturnType<typeof ruleScreens> }>({
  rules: ({ page, app }, use) => use(ruleScreens(page, app)),
});

test('an edit by hand becomes a rule, for what is there and for what comes', async ({ app, page, rules }) => {
  // Two purchases, because the edit by hand changes just one of them. The other is left for the
  // rule to reach as an existing transaction.
  const earlier = await rules.buyAt('Copper Kettle');
  await rules.buyAt('Copper Kettle');
  await app.open('/transactions');
  await button(page, /^Change category from Uncategorized/)
    .first()
    .click();
  await page.getByRole('searchbox').last().fill('Gifts');
  await page.getByRole('dialog').last().getByText('Gifts', { exact: true }).last().click();

  await button(page, 'Create').click();
  await expect(rules.row('Matches merchant name')).toContainText('Equals "Copper Kettle"');
  await expect(rules.row('Update category')).toContainText('Gifts');
  await rules.preview.click();
  await expect(page.getByText('Copper Kettle').last()).toBeVisible();
  await rules.back();
  await app.expectAccessible();
  await rules.save({ withExisting: true });

  await expect(page.getByText('Rule created')).toBeVisible();

  expect(await rules.getCategory(earlier)).toBe('Gifts');
  // This purchase is made after the rule and comes without a category, so only the rule can have
  // given it "Gifts".
  expect(await rules.getCategory(await rules.buyAt('Copper Kettle'))).toBe('Gifts');
});

test('a rule says what it lacks, survives a refusal, and is changed and deleted', async ({
  app,
  page,
  controls,
  rules,
}) => {
  await rules.open();
  await rules.create();
  await button(page, 'Save').click();
  await expect(page.getByRole('alert')).toHaveText('Add at least one condition');
  // A single space switches the condition on but doesn't count as a value, so the row must ask for
  // one.
  await rules.nameIs(' ');
  await expect(rules.row('Matches merchant name')).toContainText('Value required');
  await rules.row('Matches merchant name').click();
  await field(page, 'Name').fill('Aspen');
  await rules.back();
  await page.getByRole('switch', { name: 'Hide transaction' }).click();

  // Only the first attempt is refused. The second save follows without any change in between,
  // which shows that the editor kept the rule.
  await controls.refuse(CREATE, { message: 'Not now.' });
  await rules.save();
  await expectAlert(page, 'Not now.');
  await rules.save();
  const saved = page.getByRole('button', { name: /^If merchant name contains "Aspen"/ });
  await expect(saved).toContainText('Hide transaction');
  // The first request is the refused one and is skipped; the second created the rule.
  const [, create] = await controls.requests(CREATE);

  await app.restart();
  await page.getByRole('searchbox').fill('aspen');
  await expect(page.getByText('1 transaction rule', { exact: true })).toBeVisible();
  await saved.click();
  await rules.save();
  await expect(saved).toContainText('Hide transaction');
  const [update] = await controls.requests(UPDATE);
  // The rule was opened and saved unchanged, so the update must carry the same input as the
  // creation. This fails if the editor loses or alters something when it reads a saved rule.
  // `toMatchObject` lets the update hold further fields.
  expect(update?.variables).toMatchObject({ input: create?.variables?.input });

  await saved.click();
  await button(page, 'Delete rule').click();
  await expectAlert(page, 'Delete this rule?', 'Delete');
  await expect(page.getByText('No rules found')).toBeVisible();
});

test('a rule splits by dollars only what has one exact amount', async ({ app, page, rules }) => {
  await rules.open();
  await rules.create();
  await rules.row('Split transactions').click();
  await page.getByRole('radio', { name: 'By dollar amounts' }).click();
  // Without a condition on the amount there is no total that dollar parts could add up to, so the
  // editor asks for one.
  await expect(page.getByText(/You must use an amount filter/)).toBeVisible();
  await button(page, 'Done').click();
  await rules.back();

  // The total for the two parts below: 30.00 and 20.00 make up exactly 50.00.
  await rules.add('Matches amount', () => field(page, 'Amount').fill('50.00'));
  await rules.row('Split transactions').click();
  await page.getByRole('radio', { name: 'By dollar amounts' }).click();
  for (const amount of ['30.00', '20.00']) {
    const editor = page.getByRole('dialog', { name: 'Add Split' });
    await button(page, 'Add split').click();
    await editor.getByRole('textbox', { name: 'Amount' }).fill(amount);
    await editor.getByRole('button', { name: 'Save' }).click();
    // The next round looks for a dialog of the same name, so this one must be gone first.
    await expect(editor).toBeHidden();
  }
  await button(page, 'Split into 2 transactions').click();
  await rules.save();
  await expect(page.getByText('Rule created')).toBeVisible();

  await app.restart();
  await page.getByRole('button', { name: /^If expense equals \$50\.00/ }).click();
  await expect(rules.row('Split transactions')).toContainText('2 transactions by dollar amounts');
  await rules.row('Matches amount').click();
  // The parts still add up to 50.00 while the condition now says 60.00, so the row for the split
  // must point out the difference.
  await field(page, 'Amount').fill('60.00');
  await rules.back();
  await expect(rules.row('Split transactions')).toContainText('must add up');
});

test('a rule splits by percentages what is there already, to the cent', async ({ app, page, rules }) => {
  // The purchase is for $12.50. Its 33 percent are 4.125, shown as $4.13, and its 67 percent are
  // 8.375. Rounding both up would give $12.51, so the second part is expected as $8.37, which
  // keeps the sum at $12.50.
  await rules.buyAt('Harbour Kiosk');
  await rules.open();
  await rules.create();
  await rules.nameIs('Harbour Kiosk');
  await rules.row('Split transactions').click();
  for (const share of ['33', '67']) {
    const editor = page.getByRole('dialog', { name: 'Add Split' });
    await button(page, 'Add split').click();
    await editor.getByRole('textbox', { name: 'Percentage' }).fill(share);
    await editor.getByRole('button', { name: 'Save' }).click();
    await expect(editor).toBeHidden();
  }
  await button(page, 'Split into 2 transactions').click();
  // The whole text is compared, so the rule must match this one purchase and no other.
  await expect(rules.preview).toHaveText('Would change 1 transaction');
  await rules.save({ withExisting: true });
  await expect(page.getByText('Rule created')).toBeVisible();

  await app.restart();
  const saved = page.getByRole('button', { name: /^If merchant name contains "Harbour Kiosk"/ });
  await expect(saved).toContainText('Split into 2 transactions by percentages');
  await expect(saved).toContainText('1 transaction updated');
  await app.open('/transactions');
  await expect(page.getByText('$4.13')).toBeVisible();
  await expect(page.getByText('$8.37')).toBeVisible();
});
