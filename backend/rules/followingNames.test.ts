/*
 * Stores one rule, tells followNames about three renamed merchants, and compares all the rules
 * that the household has afterwards. The changes are told twice, so each case also shows that a
 * second pass leaves the result of the first alone.
 */
import { newId } from '../frame/ids.ts';
import type { MerchantCriterionInput } from '../generated/resolvers.ts';
import type { NameChange } from '../merchants/feature.ts';
import { createLedger } from '../testing/ledger.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import { followNames } from './followingNames.ts';
import { listRules } from './running.ts';

const server = setUpTestServer();

const contains = (value: string) => ({ operator: 'contains', value });
const equals = (value: string) => ({ operator: 'equals', value });

/**
 * The old name doubles as the statement's key, so a condition that met the old name can still be
 * found in the statement.
 */
const toChange = (textKey: string, name: string): NameChange => ({ before: [textKey], after: [name], textKey });
/**
 * Two old names end in the same new one, so a condition that loses both still has a single
 * successor.
 */
const CHANGES = [
  toChange('zelle payment to maple court jpm99chvqxte', 'Maple Court'),
  toChange('zelle payment to maple court jpm99abcdefg', 'Maple Court'),
  toChange('check 1042', 'Check'),
];

// The check stays with its statement because its new name, "Check", names nobody. "Zelle payment"
// would lose its payments while "Bakery" loses none, so they part into two rules.
test.each<[what: string, before: MerchantCriterionInput[], after: object[]]>([
  ['stays', [contains('maple court')], [{ merchantNameCriteria: [contains('maple court')] }]],
  [
    'asks the statement for what no name has any more',
    [contains('ZELLE PAYMENT TO MAPLE')],
    [{ originalStatementCriteria: [contains('ZELLE PAYMENT TO MAPLE')] }],
  ],
  [
    'follows a single merchant',
    [equals('Zelle payment to Maple Court JPM99chvqxte')],
    [{ merchantNameCriteria: [equals('Maple Court')] }],
  ],
  ['stays with a single check', [equals('Check 1042')], [{ originalStatementCriteria: [contains('Check 1042')] }]],
  [
    'becomes two, since names and statements are asked together',
    [contains('zelle payment'), equals('Bakery')],
    [{ merchantNameCriteria: [equals('Bakery')] }, { originalStatementCriteria: [contains('zelle payment')] }],
  ],
])('a rule %s', async (_, merchantNameCriteria, after) => {
  const { scope, categoryId } = await createLedger(server);
  const action = { setCategoryAction: categoryId('rent') };
  const definition = JSON.stringify({ merchantNameCriteria, ...action });
  // Written straight to the table, so the definition holds just what the case gives.
  await scope.db.insertInto('rule').values({ id: newId(), position: 1, definition }).execute();
  await followNames(scope, CHANGES);
  // An update that was interrupted tells it again.
  await followNames(scope, CHANGES);
  // The order counts too: the rule that asks for names keeps its place, and the one for statements
  // follows it.
  expect((await listRules(scope)).map((rule) => rule.definition)).toEqual(
    after.map((each) => ({ ...each, ...action })),
  );
});
