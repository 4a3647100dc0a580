/*
 * Checks the generated GraphQL module against what goes over the wire: operation names, the
 * fragments in each document and enum values. The first two tables pin chosen examples, and the
 * sweep then applies the fragment rule to all documents that the module exports.
 */
import { Kind, type DocumentNode } from 'graphql';

import * as generated from '../generated/graphql';

/**
 * Keeps the order of the definitions, which the tests rely on: the document's own definition is
 * expected first and its fragments after it.
 */
const getNames = (document: DocumentNode) =>
  document.definitions.map((definition) => ('name' in definition ? definition.name?.value : undefined));

test.each([
  ['Common_GetMessageThreadDocument', 'Common_GetMessageThread'],
  ['Common_CreateMxConnectUrlMutationDocument', 'Common_CreateMXConnectUrlMutation'],
  ['Web_CreateAiReportDocument', 'Web_CreateAIReport'],
  ['Web_AccountDetailsRouter_GetAccountTypeDocument', 'Web_AccountDetailsRouter_getAccountType'],
  ['NewAccountLogoFieldsFragmentDoc', 'NewAccountLogoFields'],
] as const)('%s starts with %s', (exportName, wireName) => {
  // Export names and wire names can differ in case, as in "Mx" and "MX", so the wire name is
  // compared exactly.
  expect(getNames(generated[exportName])[0]).toBe(wireName);
});

test.each([
  ['TransactionOverviewFields', []],
  ['GoalDetailsFields', ['AccountMaskFieldsMobile', 'NewAccountLogoFields', 'GoalAccountBalanceRowFields']],
  ['BudgetCategoryGroupFields', ['BudgetRolloverPeriodFields', 'BudgetCategoryFields']],
  [
    'CredentialCardFields',
    ['Mobile_InstitutionLogoWithStatusFields', 'Mobile_InstitutionInfoFields', 'InstitutionConnectionDetailsFields'],
  ],
  [
    'Common_MessageListGroupFields',
    [
      'Common_UserMessageListGroupFields',
      'Common_AssistantMessageListGroupFields',
      'Common_AssistantStatusMessageListGroupFields',
    ],
  ],
] as const)('%s carries %j', (name, carried) => {
  // `toEqual` compares order too, so the fragments must follow in the listed order.
  expect(getNames(generated[`${name}FragmentDoc`])).toEqual([name, ...carried]);
});

test('every document carries each fragment that it spreads, once', () => {
  const documents = Object.values<object>(generated).filter(
    (value): value is DocumentNode => 'kind' in value && value.kind === Kind.DOCUMENT,
  );
  // Without this floor, a filter that matched nothing would leave the loop empty and the test
  // would pass.
  expect(documents.length).toBeGreaterThan(400);

  for (const document of documents) {
    // The pattern depends on the key order of the serialized nodes: `kind`, then `name` with its
    // own `kind` and `value`.
    const spreads = JSON.stringify(document).matchAll(/"FragmentSpread","name":\{"kind":"Name","value":"(\w+)"/g);
    const spread = new Set([...spreads].map(([, name]) => name));
    // Only the spreads go through a Set, so a fragment that is carried twice makes the left list
    // longer and fails.
    expect(getNames(document).slice(1).sort()).toEqual([...spread].sort());
  }
});

test.each([
  [generated.CategoryGroupType.EXPENSE, 'expense'],
  [generated.TransactionVisibility.ALL_TRANSACTIONS, 'all_transactions'],
  [generated.BudgetVariability.NON_MONTHLY, 'non_monthly'],
  [generated.DataProviderLegacy.APPLE_CARD, 'APPLE_CARD'],
  [generated.ErrorCode.TOO_MANY_REQUESTS, 'TOO_MANY_REQUESTS'],
])('the enum member %s travels as %s', (member, wireValue) => {
  expect(member).toBe(wireValue);
});
