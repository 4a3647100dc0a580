/*
 * Checks how an update is laid over a rule that somebody else has changed since the form opened.
 * Each update sends the form's values along with `previous`, the values it opened with, and only
 * the difference between the two may reach the stored rule. The tests read the definition from the
 * table afterwards, where merchants stand as ids.
 */
import type { TransactionRulePreviewInput as Input } from '../generated/resolvers.ts';
import { renameMerchant } from '../merchants/editing.ts';
import { createLedger, type Ledger } from '../testing/ledger.ts';
import { CREATE_RULE, UPDATE_RULE } from '../testing/rules.ts';
import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

const contains = (value: string) => ({ operator: 'contains', value });
/**
 * The flag is left out unless it is true, so a part that isn't hidden equals a stored part without
 * the field.
 */
const split = (...amounts: [number, boolean?][]) => ({
  amountType: 'percentage' as const,
  splitsInfo: amounts.map(([amount, isHidden]) => ({ amount, ...(isHidden && { hideFromReports: true }) })),
});

const OPENED: Input = { merchantNameCriteria: [contains('Shop')], setMerchantAction: 'Corner Shop' };
const SPLIT: Input = { ...OPENED, splitTransactionsAction: split([0.5], [0.5]) };

/**
 * All tests here share one household and their rules pile up in it, so each test finds its own
 * rule by id.
 */
let home: Ledger;
beforeAll(async () => {
  home = await createLedger(server);
});

async function create(input: Input) {
  type Answer = { createTransactionRuleV2: { transactionRule: { id: string } } };
  return (await home.graphql<Answer>(CREATE_RULE, { input })).createTransactionRuleV2.transactionRule.id;
}

/**
 * Gives undefined if there is no such rule.
 */
async function readStored(id: string) {
  const rule = await home.scope.db.selectFrom('rule').selectAll().where('id', '=', id).executeTakeFirst();
  return rule?.definition;
}

/** Sam and Alex open the same rule, and save it one after the other. Gives the refusal, and the rule as it is stored. */
async function editSideBySide(opened: Input, sam: Input, alex: Input) {
  // Both updates below name the same opened rule, so the second knows nothing of the first and has
  // to be merged with it.
  const id = await create(opened);
  await home.mutate(UPDATE_RULE, { input: { ...sam, id, previous: opened } });
  const { errors } = await home.mutate(UPDATE_RULE, { input: { ...alex, id, previous: opened } });
  return { errors, rule: await readStored(id) };
}

// For the one list, Sam adds "Store" to "Shop" and Alex replaces "Shop" with "Market": the removal
// and both additions hold, which leaves "Store" and "Market". For the review, Alex changes only
// the reviewer, yet the status goes along with it and replaces Sam's.
test.each<[string, Input, Input, Input, object]>([
  [
    'other fields',
    OPENED,
    { ...OPENED, setHideFromReportsAction: true },
    { ...OPENED, sendNotificationAction: true },
    { setHideFromReportsAction: true, sendNotificationAction: true, setMerchantAction: expect.any(String) },
  ],
  [
    'one list',
    OPENED,
    { ...OPENED, merchantNameCriteria: [contains('Shop'), contains('Store')] },
    { ...OPENED, merchantNameCriteria: [contains('Market')] },
    { merchantNameCriteria: [contains('Store'), contains('Market')] },
  ],
  [
    'the review, where the later choice holds as a whole',
    { ...OPENED, reviewStatusAction: 'needs_review' },
    { ...OPENED, reviewStatusAction: 'reviewed' },
    { ...OPENED, reviewStatusAction: 'needs_review', needsReviewByUserAction: 'sam' },
    { reviewStatusAction: 'needs_review', needsReviewByUserAction: 'sam' },
  ],
  [
    'other parts of its split',
    SPLIT,
    { ...SPLIT, splitTransactionsAction: split([0.5, true], [0.5]) },
    { ...SPLIT, splitTransactionsAction: split([0.5], [0.5, true]) },
    { splitTransactionsAction: split([0.5, true], [0.5, true]) },
  ],
])('two members change %s', async (_, opened, sam, alex, expected) => {
  const { errors, rule } = await editSideBySide(opened, sam, alex);
  expect(errors).toBeNull();
  // Matches only the fields that the case names; the others may be there as well.
  expect(rule).toMatchObject(expected);
});

// The stored rule has `merchantCriteria`, while the form speaks of `merchantNameCriteria`. The
// exact comparison at the end also shows that the earlier field is gone once the rule is saved.
test('conditions that were stored in the earlier way are merged with those of the editor', async () => {
  const earlier = { merchantCriteria: [contains('Shop')], setHideFromReportsAction: true };
  const id = await create(earlier);
  const previous = { merchantNameCriteria: [contains('Shop')], setHideFromReportsAction: true };
  const input = { ...previous, merchantNameCriteria: [contains('Shop'), contains('Store')] };
  await home.mutate(UPDATE_RULE, { input: { ...input, id, previous } });
  expect(await readStored(id)).toEqual(input);
});

test('a split with other parts than before is refused, and stays', async () => {
  // Sam's save leaves three parts where Alex's form opened with two, so places no longer tell
  // which part is which. Alex's update must fail as a whole, and Sam's 0.5, 0.3 and 0.2 remain.
  const { errors, rule } = await editSideBySide(
    SPLIT,
    { ...SPLIT, splitTransactionsAction: split([0.5], [0.3], [0.2]) },
    { ...SPLIT, splitTransactionsAction: split([0.6], [0.4]) },
  );
  expect(errors).toMatchObject({ message: expect.stringContaining('changed in the meantime') });
  expect(rule).toMatchObject({ splitTransactionsAction: split([0.5], [0.3], [0.2]) });
});

test('a merchant that was renamed while the rule was open is still the same one', async () => {
  const withMerchant = (amount: number): Input => ({
    ...OPENED,
    splitTransactionsAction: {
      amountType: 'percentage',
      splitsInfo: [{ amount, merchantName: 'Deli' }, { amount: 1 - amount }],
    },
  });
  // Saving the rule adds the merchant "Deli", which the query below relies on.
  const id = await create(withMerchant(0.5));
  const { db } = home.scope;
  const deli = await db.selectFrom('merchant').select('id').where('name', '=', 'Deli').executeTakeFirstOrThrow();
  await renameMerchant(home.scope, deli.id, 'Bistro');
  // The form still says "Deli" in both its values. Since it opened with that name, it has to lead
  // to the renamed merchant's id and not to a new merchant.
  await home.mutate(UPDATE_RULE, { input: { ...withMerchant(0.4), id, previous: withMerchant(0.5) } });
  expect(await readStored(id)).toMatchObject({
    splitTransactionsAction: { splitsInfo: [{ amount: 0.4, merchantId: deli.id }, { amount: 0.6 }] },
  });
});
