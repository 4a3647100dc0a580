/*
 * Takes the pictures of the rules list and of the editor with its screens. Those that share a
 * starting point go through `fromEditor`, which prepares a rule with a condition and an action and
 * then hands the steps to the callback. The others open the list themselves, because they need it
 * alone or another rule.
 */
import { picture } from '../testing/picture.ts';
import { button, field } from '../testing/page.ts';
import { ruleScreens } from './rules.helpers.ts';

type Rules = ReturnType<typeof ruleScreens>;

/** A picture that starts from a new rule for coffee. */
const fromEditor = (name: string, show: (rules: Rules) => Promise<unknown>) =>
  picture(name, async ({ app, page }) => {
    const rules = ruleScreens(page, app);
    await rules.open();
    await rules.create();
    await rules.nameIs('Coffee');
    // Gives the rule an action beside its condition on the name.
    await page.getByRole('switch', { name: 'Hide transaction' }).click();
    await show(rules);
  });

picture('rules', async ({ app, page }) => {
  await ruleScreens(page, app).open();
  // The count appears only with the loaded rules, so the picture isn't taken too early.
  await page.getByText(/\d+ transaction rules/).waitFor();
});

picture('rules-empty', ({ app, page }) => ruleScreens(page, app).open(), { sample: false });

fromEditor('rule-editor', ({ preview }) => preview.waitFor());

fromEditor('rule-condition', ({ row }) => row('Matches merchant name').click());

fromEditor('rule-preview', ({ preview }) => preview.click());

picture('rule-summary', async ({ app, page }) => {
  const rules = ruleScreens(page, app);
  await rules.open();
  await rules.create();
  await rules.nameIs('Coffee');
  await rules.setCategory('Gifts');
  // Opens the summary and leaves it unconfirmed, so no rule is created.
  await button(page, 'Save').click();
});

picture('rule-splits', async ({ app, page }) => {
  const rules = ruleScreens(page, app);
  await rules.open();
  await rules.create();
  await rules.row('Split transactions').click();
  await button(page, 'Add split').click();
  // One part of 70 percent leaves 30 still to be shared out.
  await field(page, 'Percentage').fill('70');
  await page.getByRole('dialog', { name: 'Add Split' }).getByRole('button', { name: 'Save' }).click();
});
