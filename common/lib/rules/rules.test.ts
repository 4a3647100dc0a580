/*
 * Checks the rule modules against each other: what the form sends, how a stored rule opens, what
 * validation reports, what a search finds and how a rule reads in words. The central case opens a
 * stored rule, saves it unchanged and compares the two. Stored rules start from a base in which
 * each field is null, so a case names only the fields it is about.
 */
import { SplitAmountType, TransactionRuleFieldsMobileFragmentDoc } from '../../generated/graphql';
import { answerDocument } from '../../mocks/answerDocument';
import { BUSINESS_ENTITY_NONE_VALUE } from '../businessEntitySet';
import { OWNERSHIP_SHARED_VALUE } from '../ownershipSet';
import { ANYONE_VALUE } from '../transactionFilters/reviewStatus';
import { confirmationModalValuesAdapter } from './describeFields';
import { getDescriptionForAmountCriteria, getDescriptionForMerchantCriteria } from './describeRule';
import type { RuleFormValues } from './formValues';
import { getRuleFormValues, type TransactionRule } from './openRule';
import { changeAmountOperator } from './options';
import { getFilteredRulesForSearch } from './searchRules';
import { transformRuleFormValuesBeforeSubmit } from './submitRule';
import { validateRule } from './validateRule';

const { ABSOLUTE, PERCENTAGE } = SplitAmountType;

/**
 * The field names come from an answer made for the fragment itself, so a field added to the
 * fragment is null here without a change to the tests.
 */
const NOTHING = Object.fromEntries(
  Object.keys(answerDocument(TransactionRuleFieldsMobileFragmentDoc)).map((field) => [field, null]),
);
/**
 * The `id` follows the nulls, which would otherwise clear it.
 */
const storedRule = (fields: Partial<TransactionRule>) => ({ ...NOTHING, id: 'rule', ...fields });

const equals = (value: string) => ({ operator: 'equals', value });
const amount = (value: number, isExpense = true) => ({ isExpense, operator: 'equals', value });
/**
 * The parts carry nothing but an amount, written as the form holds it: without a minus sign, even
 * for an expense.
 */
const split = (amountType: SplitAmountType, ...amounts: number[]) => ({
  amountType,
  splitsInfo: amounts.map((each) => ({ amount: each })),
});

// Each case pairs form values with the input expected from them. Form fields such as
// `criteriaOwnershipSet` have to be gone from the result, replaced by ids and a flag.
test.each<[string, RuleFormValues, object]>([
  [
    'anyone may review',
    { reviewStatusAction: 'needs_review', needsReviewByUserAction: ANYONE_VALUE },
    { reviewStatusAction: 'needs_review', needsReviewByUserAction: null },
  ],
  [
    'a reviewed transaction has no reviewer',
    { reviewStatusAction: 'reviewed', needsReviewByUserAction: 'ada' },
    { reviewStatusAction: 'reviewed' },
  ],
  [
    'only shared ones',
    { criteriaOwnershipSet: [OWNERSHIP_SHARED_VALUE], actionSetOwnership: 'ada' },
    { criteriaOwnerUserIds: [], criteriaOwnerIsJoint: true, actionSetOwner: 'ada', actionSetOwnerIsJoint: false },
  ],
  ['no owner chosen yet', { criteriaOwnershipSet: [] }, { criteriaOwnerUserIds: null, criteriaOwnerIsJoint: false }],
  [
    'a business, and to the household',
    { criteriaBusinessEntitySet: ['studio'], actionSetBusiness: BUSINESS_ENTITY_NONE_VALUE },
    {
      criteriaBusinessEntityIds: ['studio'],
      criteriaBusinessEntityIsUnassigned: false,
      actionSetBusinessEntity: null,
      actionSetBusinessEntityIsUnassigned: true,
    },
  ],
])('is sent: %s', (_, values, input) => {
  // `merchantCriteria` is null in each input, so it is added here once. `toEqual` overlooks
  // undefined fields but not null ones, which is why the cases spell out their nulls.
  expect(transformRuleFormValuesBeforeSubmit(values)).toEqual({ ...input, merchantCriteria: null });
});

// Only the first case flips the signs, being both an expense and split by dollars. Income keeps 30
// and 20, and so do percentages of an expense.
test.each([
  [true, ABSOLUTE, [-30, -20]],
  [false, ABSOLUTE, [30, 20]],
  [true, PERCENTAGE, [30, 20]],
])('splits of an expense: %s, by %s, are sent as %j', (isExpense, amountType, sent) => {
  const input = transformRuleFormValuesBeforeSubmit({
    amountCriteria: amount(50, isExpense),
    splitTransactionsAction: split(amountType, 30, 20),
  });
  expect(input.splitTransactionsAction?.splitsInfo.map((info) => info.amount)).toEqual(sent);
});

// `kept` holds what comes back in the shape in which it was stored. The fields outside it are
// stored as records or flags and sent as ids, so they are expected separately.
test('a rule that is opened and saved untouched stays the same', () => {
  const user = { id: 'ada', displayName: 'Ada', profilePictureUrl: null };
  // The joint owner without an id and the business with one take both branches of `toSplit`.
  const info = {
    amount: -30,
    categoryId: 'food',
    merchantName: 'Wren',
    tags: ['trip'],
    ownerIsJoint: true,
    ownerUserId: null,
    businessEntityIsUnassigned: false,
    businessEntityId: 'studio',
  };
  // The category `deleted` has no record, and its id still has to survive. The single `value` of 5
  // has to stay beside the range.
  const kept = {
    id: 'rule',
    originalStatementCriteria: [equals('WREN 042')],
    amountCriteria: { isExpense: true, operator: 'between', value: 5, valueRange: { lower: 10, upper: 20 } },
    categoryIds: ['deleted'],
    criteriaOwnerIsJoint: true,
    criteriaOwnerUserIds: ['ada'],
    sendNotificationAction: true,
    reviewStatusAction: 'needs_review',
    splitTransactionsAction: { amountType: ABSOLUTE, splitsInfo: [info, { ...info, amount: -20 }] },
  };
  // No reviewer is stored, so the form holds `ANYONE_VALUE` and the input has null again.
  // `unassignNeedsReviewByUserAction` is not carried into the form and must not turn up in the
  // input.
  const values = getRuleFormValues(
    storedRule({
      ...kept,
      unassignNeedsReviewByUserAction: true,
      setMerchantAction: { id: 'wren', name: 'Little Wren' },
      addTagsAction: [{ id: 'trip', name: 'Trip', color: 'red' }],
      actionSetOwner: user,
      actionSetBusinessEntityIsUnassigned: true,
    }),
  );

  // Looks at the form halfway: if neither direction flipped the signs, the comparison below would
  // still pass.
  expect(values.splitTransactionsAction?.splitsInfo.map((each) => each.amount)).toEqual([30, 20]);
  expect(transformRuleFormValuesBeforeSubmit(values)).toEqual({
    ...kept,
    merchantCriteria: null,
    needsReviewByUserAction: null,
    setMerchantAction: 'Little Wren',
    addTagsAction: ['trip'],
    actionSetOwner: 'ada',
    actionSetOwnerIsJoint: false,
    actionSetBusinessEntity: null,
    actionSetBusinessEntityIsUnassigned: true,
  });
});

test.each([
  [true, 'originalStatementCriteria'],
  [false, 'merchantNameCriteria'],
])('conditions on merchants, of the statement: %s, are kept as %s', (merchantCriteriaUseOriginalStatement, field) => {
  const rule = storedRule({ merchantCriteria: [equals('Wren')], merchantCriteriaUseOriginalStatement });
  // Comparing the whole result also shows that the null fields of the stored rule leave nothing
  // behind.
  expect(getRuleFormValues(rule)).toEqual({ id: 'rule', [field]: [equals('Wren')] });
});

/**
 * A valid action, and below it a valid condition, so that a case can put just the other side of a
 * rule to the test.
 */
const hidden = { setHideFromReportsAction: true };
const wren = { merchantNameCriteria: [equals('Wren')] };

// The last item lists the reported keys in order. An action set to `false` counts as absent and
// gives `actions`, while an empty list or text counts as switched on and is reported under its own
// field.
test.each<[string, RuleFormValues, string[]]>([
  ['a whole rule', { ...wren, ...hidden }, []],
  ['nothing', {}, ['conditions', 'actions']],
  ['no action', { ...wren, setHideFromReportsAction: false }, ['actions']],
  ['an empty text', { merchantNameCriteria: [equals('Wren'), equals(' ')], ...hidden }, ['merchantNameCriteria']],
  ['no choice yet', { categoryIds: [], setCategoryAction: '' }, ['categoryIds', 'setCategoryAction']],
  ['an amount of 0', { amountCriteria: amount(0), ...hidden }, ['amountCriteria']],
  [
    'a range upside down',
    { amountCriteria: { isExpense: true, operator: 'between', valueRange: { lower: 20, upper: 10 } }, ...hidden },
    ['amountCriteria'],
  ],
  ['dollars that add up', { amountCriteria: amount(50), splitTransactionsAction: split(ABSOLUTE, 30, 20) }, []],
  [
    'dollars, after a change of the amount',
    { amountCriteria: amount(60), splitTransactionsAction: split(ABSOLUTE, 30, 20) },
    ['splitTransactionsAction'],
  ],
  ['dollars of any amount', { ...wren, splitTransactionsAction: split(ABSOLUTE, 30, 20) }, ['splitTransactionsAction']],
  ['percentages', { ...wren, splitTransactionsAction: split(PERCENTAGE, 0.7, 0.3) }, []],
  [
    'percentages short of 100',
    { ...wren, splitTransactionsAction: split(PERCENTAGE, 0.7) },
    ['splitTransactionsAction'],
  ],
])('%s', (_, rule, missing) => {
  // Dollar parts are held against the amount condition: 30 and 20 pass for 50, but fail for 60 or
  // without such a condition. Percentages are fractions here, so 0.7 and 0.3 pass and 0.7 alone
  // does not.
  expect(Object.keys(validateRule(rule) ?? {})).toEqual(missing);
});

test('another operator empties the range, and the same one keeps it', () => {
  const range = { isExpense: true, operator: 'between', value: 5, valueRange: { lower: 1, upper: 2 } };
  expect(changeAmountOperator(range, 'between')).toEqual(range);
  // Leaving "between" sets the range of 1 to 2 to null but keeps the single amount of 5. Going
  // back therefore starts without the old bounds.
  const single = changeAmountOperator(range, 'less_than');
  expect(single).toMatchObject({ value: 5, valueRange: null });
  expect(changeAmountOperator(single, 'between')).toMatchObject({ value: 5, valueRange: {} });
});

// An amount is matched by its digits, so "12" finds 112.5, while an amount of 0 adds no text.
// Shared and household rules are found by their labels, and only when the flag is true. Tags are
// not searched.
test.each([
  ['12', { amountCriteria: amount(112.5) }, true],
  ['0', { amountCriteria: amount(0) }, false],
  ['WREN', { merchantCriteria: [equals('Little Wren')] }, true],
  ['☕', { setCategoryAction: { id: 'coffee', name: 'Coffee', icon: '☕' } }, true],
  ['shared', { actionSetOwnerIsJoint: true }, true],
  ['shared', { criteriaOwnerIsJoint: false }, false],
  ['househ', { criteriaBusinessEntityIsUnassigned: true }, true],
  ['trip', { addTagsAction: [{ id: 'trip', name: 'Trip', color: 'red' }] }, false],
])('a search for "%s" in %j finds it: %s', (search, fields, isFound) => {
  expect(getFilteredRulesForSearch(search)([storedRule(fields)])).toHaveLength(isFound ? 1 : 0);
});

// A value is trimmed before it is quoted, and a blank one leaves its operator standing alone. The
// missing lower bound reads as $0.00.
test('conditions read as sentences', () => {
  expect(getDescriptionForMerchantCriteria([{ operator: 'contains', value: ' Wren ' }, equals('')], false)).toBe(
    'merchant name contains "Wren" or equals',
  );
  expect(getDescriptionForAmountCriteria(amount(50))).toBe('expense equals $50.00');
  expect(
    getDescriptionForAmountCriteria({ isExpense: false, operator: 'between', valueRange: { lower: null, upper: 20 } }),
  ).toBe('income is between $0.00 and $20.00');
});

// The accounts are loaded but lack `gone`, whereas the tags are absent and so count as loading.
// The shared owner has a fixed label and needs no record. The reviewer has no line of its own, as
// it is part of the review status.
test('the summary names what the rule holds by id, and leaves out what is off', () => {
  const rule: RuleFormValues = {
    id: 'rule',
    ...wren,
    accountIds: ['gone'],
    reviewStatusAction: 'needs_review',
    needsReviewByUserAction: 'ada',
    addTagsAction: ['trip'],
    actionSetOwnership: OWNERSHIP_SHARED_VALUE,
    splitTransactionsAction: split(PERCENTAGE, 0.7, 0.3),
  };
  expect(confirmationModalValuesAdapter(rule, { accounts: [], users: [{ id: 'ada', displayName: 'Ada' }] })).toEqual({
    'Matches merchant name': 'Equals "Wren"',
    'Matches accounts': 'Unknown',
    'Add tags': 'Loading...',
    'Review status': 'Needs review by Ada',
    'Update transaction owner': 'Shared',
    'Split transactions': '2 transactions by percentages',
  });
});
