/*
 * Tests rules from end to end, mostly through the GraphQL API. A test usually saves rules, brings
 * in transactions by hand or as a refresh would, and then reads the transactions and the rules'
 * counts. It covers matching, previews, order, splits, refusals, and what happens to a rule when
 * something that it names is deleted. Nearly all tests make their own household, so the rules of
 * one can't touch the transactions of another.
 */
import { newId } from '../frame/ids.ts';
import type { TransactionRulePreviewInput } from '../generated/resolvers.ts';
import { findOrAddMerchant } from '../merchants/merchants.ts';
import { createGoalsHome } from '../testing/goals.ts';
import { createLedger, type Ledger } from '../testing/ledger.ts';
import { CREATE_RULE, UPDATE_RULE } from '../testing/rules.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import { addTransactions } from '../transactions/writes.ts';
import { putRight } from '../updates/putRight.ts';
import { addSampleRules } from './sample.ts';

const server = setUpTestServer();

const PREVIEW = `query ($input: TransactionRulePreviewInput!) { transactionRulePreview(input: $input) {
  totalCount results { transaction { merchant { name } } newName newCategory { name } newTags { name } newHideFromReports
    newReviewStatus newOwnerIsJoint newOwnerUser { id } newSplitTransactions } } }`;
const RULES = `{ transactionRules { id order lastAppliedAt recentApplicationCount categoryIds setMerchantAction { name }
  setCategoryAction { name } unassignNeedsReviewByUserAction splitTransactionsAction { splitsInfo { merchantName categoryId } } } }`;
const DETAILS = `{ allTransactions { results { merchant { name } category { name } amount needsReview hideFromReports
  isSplitTransaction tags { name } } } }`;

interface Preview {
  totalCount: number;
  results: ({ transaction: { merchant: { name: string } } } & Record<string, unknown>)[];
}

/**
 * Adds this file's queries to a fresh ledger. Every call makes a new household.
 */
async function startHome() {
  const home = await createLedger(server);
  return {
    ...home,
    rules: async () => (await home.graphql<{ transactionRules: { id: string }[] }>(RULES)).transactionRules,
    // Gives the mutation's answer with its `errors`, so a test can look at a refusal as well as at
    // a success.
    save: (input: TransactionRulePreviewInput & { applyToExistingTransactions?: boolean }) =>
      home.mutate(CREATE_RULE, { input }),
    preview: async (input: TransactionRulePreviewInput) =>
      (await home.graphql<{ transactionRulePreview: Preview }>(PREVIEW, { input })).transactionRulePreview,
    details: async () =>
      (await home.graphql<{ allTransactions: { results: unknown[] } }>(DETAILS)).allTransactions.results,
  };
}

/**
 * Gives a list with one condition, ready to be spread into a rule beside its actions.
 */
const named = (value: string, operator = 'equals') => ({ merchantNameCriteria: [{ operator, value }] });

/** As a refresh would bring it. */
async function sync(
  home: Ledger,
  merchantName: string,
  dollars: number,
  statement = merchantName.toUpperCase(),
  account = 'checking',
) {
  // The merchant is found or added first, as the row needs its id. The category is
  // "uncategorized", which leaves it open for a rule to choose, and `isManual` is false because
  // nobody typed this in. Dollars turn into cents: -4.5 becomes -450.
  const row = {
    id: newId(),
    accountId: home.accountId(account),
    date: home.scope.today(),
    cents: dollars * 100,
    merchantId: await findOrAddMerchant(home.scope, merchantName, 'name'),
    categoryId: home.categoryId('uncategorized'),
    statement,
    isManual: false,
  };
  await addTransactions(home.scope, [row], 'refresh');
}

// The bounds of "between" don't count: of 5, 9.5 and 900 dollars only 9.5 lies between 5 and 900.
// The amounts are compared without their sign, and `isExpense` picks the side. A rule with no
// conditions finds nothing, not everything.
test.each<[string, (home: Ledger) => TransactionRulePreviewInput, string[]]>([
  ['part of a name, in any case', () => named('CAFÉ', 'contains'), ['Café Luna', 'Café Sol']],
  ['a whole name', () => named('café luna'), ['Café Luna']],
  [
    'one of several names',
    () => ({ merchantNameCriteria: [...named('Rent').merchantNameCriteria, ...named('Pay').merchantNameCriteria] }),
    ['Pay', 'Rent'],
  ],
  ['% as a plain character', () => named('%', 'contains'), ['100% Juice']],
  ['the statement', () => ({ originalStatementCriteria: [{ operator: 'contains', value: 'luna #1' }] }), ['Café Luna']],
  [
    'an older condition on the statement',
    () => ({
      merchantCriteriaUseOriginalStatement: true,
      merchantCriteria: [{ operator: 'equals', value: 'pos luna #1' }],
    }),
    ['Café Luna'],
  ],
  ['an exact expense', () => ({ amountCriteria: { isExpense: true, operator: 'equals', value: 5 } }), ['Café Luna']],
  ['income alone', () => ({ amountCriteria: { isExpense: false, operator: 'greater_than', value: 1 } }), ['Pay']],
  [
    'between, less its bounds',
    () => ({ amountCriteria: { isExpense: true, operator: 'between', valueRange: { lower: 5, upper: 900 } } }),
    ['Café Sol'],
  ],
  [
    'a category and an amount',
    (home) => ({
      categoryIds: [home.categoryId('groceries')],
      amountCriteria: { isExpense: true, operator: 'less_than', value: 6 },
    }),
    ['100% Juice', 'Café Luna'],
  ],
  ['an account without any', (home) => ({ accountIds: [home.accountId('savings')] }), []],
  ['nothing at all', () => ({}), []],
])('a rule finds %s, and its preview stores nothing', async (_, toConditions, expected) => {
  // Five transactions, each with a merchant and an amount of its own, so the names found tell
  // exactly which ones matched.
  const home = await startHome();
  await home.add('Café Sol', -9.5);
  await home.add('100% Juice', -4);
  await home.add('Rent', -900, 'rent');
  await home.add('Pay', 2000, 'paychecks');
  // Comes as a refresh would bring it, with a statement that differs from the name. The two cases
  // about statements find it by "LUNA #1", which its name doesn't contain.
  await sync(home, 'Café Luna', -5, 'POS LUNA #1');
  const luna = home.categoryId('groceries');
  // Only Café Luna cost 5 dollars, so the amount is enough to find it. It now has the category
  // that one of the cases asks for.
  await home.scope.db.updateTable('transaction').set({ categoryId: luna }).where('cents', '=', -500).execute();

  const countMerchants = async () => (await home.scope.db.selectFrom('merchant').select('id').execute()).length;
  const before = await countMerchants();
  // No merchant is called "Somewhere new", so every match would really change, and the preview has
  // to show a name that has no record.
  const { totalCount, results } = await home.preview({ ...toConditions(home), setMerchantAction: 'Somewhere new' });
  expect(results.map(({ transaction }) => transaction.merchant.name).sort()).toEqual(expected);
  expect(totalCount).toBe(expected.length);
  expect(results.every(({ newName }) => newName === 'Somewhere new')).toBe(true);
  // The merchant that the rule would set must not have been added by looking.
  expect(await countMerchants()).toBe(before);
});

test('a saved rule changes just what its preview counts, and only when asked to', async () => {
  const home = await startHome();
  // The first needs both the category and the tag, the second only the tag. Both count as changed,
  // once each.
  await home.add('Corner Shop', -5, 'groceries');
  await home.add('Corner Shop', -6, 'coffee_shops');
  const input = {
    ...named('Corner Shop'),
    setCategoryAction: home.categoryId('coffee_shops'),
    addTagsAction: [home.tagId('Tax')],
  };

  expect(await home.preview(input)).toMatchObject({
    totalCount: 2,
    // The second has the category already, so there is nothing to tell of it.
    results: expect.arrayContaining([
      expect.objectContaining({ newCategory: null, newTags: [{ name: 'Tax' }], newHideFromReports: null }),
      expect.objectContaining({ newCategory: { name: 'Coffee Shops' } }),
    ]),
  });
  // Saved without `applyToExistingTransactions`, so the rule waits for new transactions, and the
  // preview still finds both old ones.
  await home.save(input);
  expect(await home.preview(input)).toMatchObject({ totalCount: 2 });
  expect(await home.rules()).toMatchObject([{ lastAppliedAt: null, recentApplicationCount: 0 }]);

  const [rule] = await home.rules();
  await home.mutate(UPDATE_RULE, { input: { ...input, id: rule?.id, applyToExistingTransactions: true } });
  // Both match the conditions as before, but no action has anything left to change in them, so the
  // preview is empty.
  expect(await home.preview(input)).toEqual({ totalCount: 0, results: [] });
  expect(await home.list()).toMatchObject([{ tags: [{ name: 'Tax' }] }, { tags: [{ name: 'Tax' }] }]);
  // The count is of transactions, not of changes: the first got a category and a tag, yet it adds
  // 1.
  expect(await home.rules()).toMatchObject([
    { recentApplicationCount: 2, setCategoryAction: { name: 'Coffee Shops' } },
  ]);
});

// The order in which the rules are saved is the order in which they run. The second and third ask
// for a name that the refreshed transaction gets only from the first, so in another order they
// would miss it.
test('new transactions pass the rules in order, each after what the earlier ones did', async () => {
  const home = await startHome();
  await home.save({ ...named('SQ *', 'contains'), setMerchantAction: 'Market Stall' });
  await home.save({ ...named('Market Stall'), setCategoryAction: home.categoryId('groceries') });
  await home.save({
    ...named('Market Stall'),
    setCategoryAction: home.categoryId('gifts'),
    reviewStatusAction: 'needs_review',
  });
  await sync(home, 'SQ *1234', -20);
  await home.add('Market Stall', -30, 'shopping');
  await home.add('Market Stall', -40, 'uncategorized');

  const stall = { merchant: { name: 'Market Stall' }, needsReview: true };
  expect(await home.details()).toEqual(
    expect.arrayContaining([
      expect.objectContaining({ ...stall, amount: -20, category: { name: 'Gifts' } }),
      // Somebody chose this category by hand.
      expect.objectContaining({ ...stall, amount: -30, category: { name: 'Shopping' } }),
      expect.objectContaining({ ...stall, amount: -40, category: { name: 'Gifts' } }),
    ]),
  );
  // The first rule renamed only the -20. The second gave a category to the -20 and the -40, but
  // had nothing to do for the -30, whose category was chosen by hand. The third marked all three
  // for review, so it counts 3.
  expect(await home.rules()).toMatchObject([
    { recentApplicationCount: 1 },
    { recentApplicationCount: 2 },
    { recentApplicationCount: 3 },
  ]);
});

test('a rule splits to the cent, and leaves the parts alone afterwards', async () => {
  const home = await startHome();
  // The shares add up to exactly 1. Only the first part names a merchant; the other two keep the
  // original's.
  const thirds = [0.333333, 0.333333, 0.333334].map((amount, index) => ({
    amount,
    merchantName: index ? undefined : 'Fresh Corner',
  }));
  await home.save({ ...named('Big Store'), splitTransactionsAction: { amountType: 'percentage', splitsInfo: thirds } });
  await home.save({ ...named('Big Store'), setHideFromReportsAction: true });
  await sync(home, 'Big Store', -100);

  const parts = await home.list();
  // A third of 100 dollars doesn't come out in whole cents, so one part takes the odd cent: 33.33
  // + 33.33 + 33.34 = 100. Without a comparer `sort` compares as text, which puts "-33.33" before
  // "-33.34".
  expect(parts.map(({ amount }) => amount).sort()).toEqual([-33.33, -33.33, -33.34]);
  expect(parts.map(({ merchant }) => merchant.name).sort()).toEqual(['Big Store', 'Big Store', 'Fresh Corner']);
});

// Each input lacks just one thing. The splits reach only 0.5 of the whole, and the split by
// dollars has no condition on an exact amount that its parts could add up to.
test.each<[string, (home: Ledger) => TransactionRulePreviewInput, string]>([
  ['a condition', () => ({ setHideFromReportsAction: true }), 'Add at least one condition'],
  ['an action', () => named('Shop'), 'Add at least one action'],
  [
    'a category that exists',
    () => ({ ...named('Shop'), setCategoryAction: newId() }),
    'This category could not be found.',
  ],
  ['a text', () => ({ ...named(' '), setHideFromReportsAction: true }), 'Value required'],
  [
    'an amount above 0',
    () => ({ amountCriteria: { isExpense: true, operator: 'equals', value: 0 }, setHideFromReportsAction: true }),
    'The amount must be above $0',
  ],
  [
    'splits that add up',
    () => ({ ...named('Shop'), splitTransactionsAction: { amountType: 'percentage', splitsInfo: [{ amount: 0.5 }] } }),
    'The splits must add up to the original amount.',
  ],
  [
    'an exact amount to split by dollars',
    () => ({ ...named('Shop'), splitTransactionsAction: { amountType: 'absolute', splitsInfo: [{ amount: -5 }] } }),
    'To split by dollars, match an amount that equals',
  ],
])('a rule needs %s', async (_, toInput, message) => {
  const home = await startHome();
  expect(await home.save(toInput(home))).toMatchObject({ errors: { message } });
  // A refusal must leave nothing behind, not even part of the rule.
  expect(await home.rules()).toEqual([]);
});

test('a rule can be changed after its category is gone', async () => {
  const home = await startHome();
  const input = { ...named('Shop'), categoryIds: [home.categoryId('gifts')], setHideFromReportsAction: true };
  await home.save(input);
  // Deleted straight from the table, so nothing tells the rule, and it goes on naming a category
  // that is gone. The update below sends that id again and must still pass, as the user changed
  // something else.
  await home.scope.db.deleteFrom('category').where('id', '=', home.categoryId('gifts')).execute();
  const [rule] = await home.rules();
  expect(
    await home.mutate(UPDATE_RULE, { input: { ...input, id: rule?.id, sendNotificationAction: true } }),
  ).toMatchObject({
    errors: null,
  });
});

test('a rule follows its merchant and its category to their successors, and lists who is gone no more', async () => {
  const home = await startHome();
  const [gifts, shopping] = [home.categoryId('gifts'), home.categoryId('shopping')];
  // Saving this rule adds the merchant "Old Name", which stands in it twice: as the action and in
  // the split.
  await home.save({
    categoryIds: [gifts, shopping],
    setMerchantAction: 'Old Name',
    splitTransactionsAction: {
      amountType: 'percentage',
      splitsInfo: [{ amount: 1, categoryId: gifts, merchantName: 'Old Name' }],
    },
  });
  const merchants = await home.scope.db.selectFrom('merchant').selectAll().execute();
  const old = merchants.find(({ name }) => name === 'Old Name');
  await home.add('New Name', -1);
  const successor = await home.scope.db
    .selectFrom('merchant')
    .selectAll()
    .where('name', '=', 'New Name')
    .executeTakeFirst();

  // The rule still needs the merchant, so it can't be deleted without a successor. The answer is
  // read with `send`, since an error is expected.
  const refused = await home.send('Common_DeleteMerchant', { merchantId: old?.id });
  expect(refused.errors).toMatchObject([{ message: 'Please choose another merchant to take over.' }]);
  await home.mutate('Common_DeleteMerchant', { merchantId: old?.id, moveToId: successor?.id });
  await home.mutate('Web_DeleteCategory', { id: gifts, moveToCategoryId: shopping });
  // "Gifts" turns into "Shopping", which the rule had already, so the list holds it once and not
  // twice. The split's part has followed both the merchant and the category.
  expect(await home.rules()).toMatchObject([
    {
      categoryIds: [shopping],
      setMerchantAction: { name: 'New Name' },
      splitTransactionsAction: { splitsInfo: [{ merchantName: 'New Name', categoryId: shopping }] },
    },
  ]);
});

test('a rule that makes a transfer of something also links it to its goal', async () => {
  const home = await createGoalsHome(server);
  const goalId = await home.addGoal();
  const input = {
    ...named('Auto Save'),
    setCategoryAction: home.categoryId('transfer'),
    linkSavingsGoalAction: goalId,
    applyToExistingTransactions: true,
  };
  // Added before the rule exists, so only applying the rule to existing transactions can link it.
  await home.add('Auto Save', 20, 'uncategorized');
  await home.mutate(CREATE_RULE, { input });
  await sync(home, 'Auto Save', 30);
  // 20 from the existing transaction and 30 from the refreshed one make 50, so both ways of
  // running a rule link to the goal.
  expect((await home.read()).goal(goalId)).toMatchObject({ currentBalance: 50 });
});

test('a rule lets go of a tag and a goal that are deleted, and goes with the last thing that it did', async () => {
  const home = await createGoalsHome(server);
  const goalId = await home.addGoal();
  const tagId = home.tagId('Tax');
  // The first and the last rule do nothing but what is about to be deleted, so they go with it.
  // The two in the middle have another action each, and stay with that alone.
  const actions = [
    { linkSavingsGoalAction: goalId },
    { linkSavingsGoalAction: goalId, setHideFromReportsAction: true },
    { addTagsAction: [tagId, home.tagId('Vacation')] },
    { addTagsAction: [tagId] },
  ];
  // Saved one after the other, so that their positions follow this list and the comparison below
  // can rely on the order.
  for (const action of actions) await home.mutate(CREATE_RULE, { input: { ...named('Bank'), ...action } });
  await home.change('deleteSavingsGoal', 'DeleteSavingsGoalInput', { id: goalId });
  await home.graphql('mutation ($id: ID!) { deleteTransactionTag(tagId: $id) { errors { message } } }', { id: tagId });
  const rules = await home.scope.db.selectFrom('rule').select('definition').orderBy('position').execute();
  expect(rules.map(({ definition }) => definition)).toEqual([
    { ...named('Bank'), setHideFromReportsAction: true },
    { ...named('Bank'), addTagsAction: [home.tagId('Vacation')] },
  ]);
});

test('a rule links to an earlier goal what comes into one of its accounts, and nothing else', async () => {
  const home = await startHome();
  const { db } = home.scope;
  await db.insertInto('goalsUpdate').values({ status: null, errorMessage: null, completedAt: null }).execute();
  const created = await home.graphql<{ createGoals: { goals: { id: string }[] } }>(
    `mutation { createGoals(input: { goals: [{ name: "Trip", objective: "vacation" }] }) { goals { id } } }`,
  );
  const goalId = created.createGoals.goals[0]?.id ?? '';
  // Ties the goal to the savings account alone; the checking account has no part in it.
  const allocation = { goalId, accountId: home.accountId('savings'), useEntireAccountBalance: true };
  await home.graphql(
    `mutation ($input: CreateGoalAccountAllocationInput!) {
      createGoalAccountAllocation(input: $input) { errors { message } } }`,
    { input: allocation },
  );
  await home.save({ ...named('Interest'), linkGoalAction: goalId });
  // The same merchant twice, so the rule matches both: 3 dollars come into checking, 4 into
  // savings.
  await sync(home, 'Interest', 3);
  await sync(home, 'Interest', 4, 'INTEREST', 'savings');
  const linked = db.selectFrom('transaction').select('cents').where('earlierGoalId', '=', goalId);
  // Only the 4 dollars that came into the goal's account are linked, as 400 cents.
  expect(await linked.execute()).toEqual([{ cents: 400 }]);
});

test("another household's rules can be neither seen nor changed", async () => {
  const [home, other] = [await startHome(), await startHome()];
  await home.save({ ...named('Shop'), setHideFromReportsAction: true });
  const [rule] = await home.rules();
  expect(await other.rules()).toEqual([]);
  const input = { ...named('Shop'), id: rule?.id, reviewStatusAction: 'reviewed' };
  // The refusal says that the rule can't be found, so it doesn't reveal that another household has
  // it.
  expect(await other.mutate(UPDATE_RULE, { input })).toMatchObject({
    errors: { message: 'This rule could not be found.' },
  });
});

test('the sample’s rules have sorted its latest transactions, and sort what comes next', async () => {
  const home = await createLedger(server);
  await addSampleRules(home.scope);
  const { transactionRules } = await home.graphql<{ transactionRules: unknown[] }>(RULES);
  expect(transactionRules).toHaveLength(7);
  await sync(home, 'Little Wren Coffee', -4.5);
  await sync(home, 'Bulk Barrel', -160);
  const { allTransactions } = await home.graphql<{ allTransactions: { results: unknown[] } }>(DETAILS);
  // "Bulk Barrel" is split by one of the sample's rules: 160 dollars become 112 for groceries and
  // 48 for the household, that is 70 and 30 percent.
  const sorted = { 'Coffee Shops': -4.5, Groceries: -112, 'Household Supplies': -48 };
  expect(allTransactions.results).toEqual(
    expect.arrayContaining(
      Object.entries(sorted).map(([name, amount]) => expect.objectContaining({ amount, category: { name } })),
    ),
  );
});

test('a rule goes through a long history in steps, and comes to its end', async () => {
  const home = await server.createHousehold({ sample: true, transactions: 2500 });
  // Asks for more than a cent, because a single cent can't be divided into two parts.
  const input = {
    amountCriteria: { isExpense: true, operator: 'greater_than', value: 0.01 },
    splitTransactionsAction: { amountType: 'percentage', splitsInfo: [{ amount: 0.5 }, { amount: 0.5 }] },
    applyToExistingTransactions: true,
  };
  // Counts the expenses that are neither a part of a split nor split themselves, which is what the
  // rule still has to do.
  const countWhole = async () => {
    const whole = home.scope.db.selectFrom('transaction').where('cents', '<', 0).where('parentId', 'is', null);
    const rows = await whole.where('hasSplits', '=', false).select('accountId').execute();
    return rows.length;
  };
  const before = await countWhole();
  await home.graphql(CREATE_RULE, { input });
  // Applying the rule to the rest of the history is left to jobs, so the result is complete only
  // after these have run.
  await server.runJobs();
  // Makes sure that the history is long enough for the test to mean something.
  expect(before).toBeGreaterThan(1000);
  expect(await countWhole()).toBe(0);
  const [rule] = (
    await home.graphql<{ transactionRules: { recentApplicationCount: number }[] }>(RULES)
  ).transactionRules.slice(-1);
  // The last rule in the list is the new one. Its count equals the number of whole expenses, so
  // none was missed or counted twice between steps, and the new parts weren't split again.
  expect(rule?.recentApplicationCount).toBe(before);
});

test('an update leaves what a loan lists in the category that a rule gives it', async () => {
  const home = await startHome();
  await home.save({ ...named('Loan Interest'), setCategoryAction: home.categoryId('fees') });
  // As they were sorted before, so that the rule had nothing to change.
  await home.bring('Loan Interest', -900, '2026-02-05', { account: 'mortgage', category: 'fees' });
  // Has the same account and category as the interest, but no rule names it, which makes it the
  // one to compare with.
  await home.bring('Late Charge', -30, '2026-02-06', { account: 'mortgage', category: 'fees' });
  await home.scope.schedule(putRight, {});
  await server.runJobs();
  // The update moves the late charge to "Transfer", while the interest keeps "Fees", the category
  // that the rule would give it.
  expect(await home.details()).toEqual([
    expect.objectContaining({ merchant: { name: 'Late Charge' }, category: { name: 'Transfer' } }),
    expect.objectContaining({ merchant: { name: 'Loan Interest' }, category: { name: 'Fees' } }),
  ]);
});
