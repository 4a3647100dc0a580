import {
  getNamedType,
  getNullableType,
  isInputObjectType,
  isListType,
  isObjectType,
  TypeInfo,
  typeFromAST,
  visit,
  visitWithTypeInfo,
  type GraphQLInputType,
} from 'graphql';
import { buildSchema } from './frame/schema.ts';
import { listSentOperations, type SentOperation } from './testing/sentOperations.ts';

const schema = buildSchema('common/graphql', []);
const sent = listSentOperations();

/** What a write sends, where that is only a part of what its input could hold. */
const SENT: Record<string, string[]> = {
  // Makes an event of the goal whose id it sends.
  Common_ContributeToSavingsGoal: [],
  Common_WithdrawFromSavingsGoal: [],
  Common_MarkTransactionAsReviewed: ['reviewed'],
  Common_UpdateCategoryBudgetVariability: ['budgetVariability'],
  Common_UpdateCategoryGroupBudgetVariability: ['budgetVariability'],
  Common_UpdateFinancialInsightStatus: ['status'],
  Common_UpdateSavingsGoalAccountLink: ['linkedAccountIds'],
  Mobile_UpdateTransactionChoice: ['category', 'name'],
  Mobile_UpdateTransactionRapidReview: ['businessEntityId', 'category', 'goalId', 'ownerUserId'],
};

/** No screen can change these. */
const FIXED = ['SavingsGoal.type', 'Transaction.isRecurring'];

/** The fields that do not bear the name of their input. */
const NAMES: Record<string, string> = { ownerUserId: 'ownedByUser' };

/** The fields that an operation asks for, as "Type.field". */
function readFields({ document }: SentOperation) {
  const fields = new Set<string>();
  const info = new TypeInfo(schema);
  const Field = () => void fields.add(`${String(info.getParentType())}.${String(info.getFieldDef()?.name)}`);
  visit(document, visitWithTypeInfo(info, { Field }));
  return fields;
}

const shown = new Set(sent.filter(({ kind }) => kind === 'query').flatMap((query) => [...readFields(query)]));

/** What an update can change of the record that its payload gives. */
function listChanges({ name: operationName, operation, fields: [name = ''] }: SentOperation) {
  const payload = getNamedType(schema.getMutationType()?.getFields()[name]?.type);
  const records = isObjectType(payload)
    ? Object.values(payload.getFields()).flatMap(({ type }) => {
        const record = getNamedType(type);
        return isObjectType(record) && !isListType(getNullableType(type)) && 'id' in record.getFields() ? [record] : [];
      })
    : [];
  const inputs = (operation.variableDefinitions ?? []).flatMap(({ type }) => {
    const input = getNullableType(typeFromAST(schema, type) as GraphQLInputType);
    if (!isInputObjectType(input) || !('id' in input.getFields())) return [];
    return SENT[operationName] ?? Object.keys(input.getFields());
  });
  return records.flatMap((record) =>
    inputs
      .map((input) =>
        [input, input.replace(/Id$/, ''), NAMES[input] ?? ''].find((field) => field in record.getFields()),
      )
      .map((field) => `${record.name}.${String(field)}`),
  );
}

test('the answer of each update has what it can change and a screen shows', () => {
  const missing = sent
    .filter(({ kind }) => kind === 'mutation')
    .flatMap((mutation) => {
      const answered = readFields(mutation);
      return listChanges(mutation)
        .filter((field) => shown.has(field) && !answered.has(field) && !FIXED.includes(field))
        .map((field) => `${mutation.name} ${field}`);
    });
  expect(missing).toEqual([]);
});
