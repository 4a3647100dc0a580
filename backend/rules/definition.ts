import { findSplitProblem } from '../../common/rules/splits.ts';
import {
  ACTION_REQUIRED_MESSAGE,
  AmountOperator,
  CONDITION_REQUIRED_MESSAGE,
  EXACT_AMOUNT_REQUIRED_MESSAGE,
  findAmountProblem,
  StringOperator,
  VALUE_REQUIRED_MESSAGE,
} from '../../common/rules/transactionRules.ts';
import { toCents } from '../frame/money.ts';
import { Refusal } from '../frame/refusal.ts';
import { MAX_SEARCH_LENGTH } from '../frame/search.ts';
import type {
  AmountCriteriaFieldV2Input,
  MerchantCriterionInput,
  SplitTransactionsActionInfoInput,
  SplitTransactionsActionInput,
  TransactionRulePreviewInput,
} from '../generated/resolvers.ts';

/** The fields that a value sets. Null, false and an empty list all mean that something is off. */
type Set<Fields> = { [Field in keyof Fields]?: NonNullable<Fields[Field]> };

/** Merchants are kept by id, so that a rule follows their new names. */
export type Split = Set<Omit<SplitTransactionsActionInfoInput, 'merchantName'>> & { merchantId?: string };

/** What a rule looks for and does, as it is stored: the input's fields, less those that are off. */
export type Definition = Set<Omit<TransactionRulePreviewInput, 'setMerchantAction' | 'splitTransactionsAction'>> & {
  setMerchantAction?: string;
  splitTransactionsAction?: Pick<SplitTransactionsActionInput, 'amountType'> & { splitsInfo: Split[] };
};

const MAX_ENTRIES = 100;

export const CONDITIONS: (keyof Definition)[] = [
  'merchantCriteria',
  'originalStatementCriteria',
  'merchantNameCriteria',
  'amountCriteria',
  'categoryIds',
  'accountIds',
  'criteriaOwnerUserIds',
  'criteriaOwnerIsJoint',
  'criteriaBusinessEntityIds',
  'criteriaBusinessEntityIsUnassigned',
];
const ACTIONS: (keyof Definition)[] = [
  'setMerchantAction',
  'setCategoryAction',
  'addTagsAction',
  'setHideFromReportsAction',
  'sendNotificationAction',
  'reviewStatusAction',
  'linkGoalAction',
  'linkSavingsGoalAction',
  'setLinkToPaydownBudgetAction',
  'actionSetOwner',
  'actionSetOwnerIsJoint',
  'actionSetBusinessEntity',
  'actionSetBusinessEntityIsUnassigned',
  'splitTransactionsAction',
];

const isOn = (value: unknown) =>
  value !== null && value !== undefined && value !== false && value !== '' && !(Array.isArray(value) && !value.length);

export const keepSet = <Fields extends object>(fields: Fields) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => isOn(value))) as Set<Fields>;

export const hasConditions = (definition: Definition) => CONDITIONS.some((field) => isOn(definition[field]));

export const hasActions = (definition: Definition) => ACTIONS.some((field) => isOn(definition[field]));

function checkOperator(field: string, operator: string | null | undefined, known: Record<string, string>) {
  if (!Object.values(known).some((each) => each === operator)) {
    throw new Refusal('This comparison is not known.', { field });
  }
}

function checkTexts(field: string, criteria: readonly MerchantCriterionInput[] = []) {
  for (const { operator, value } of criteria) {
    checkOperator(field, operator, StringOperator);
    if (!value.trim()) throw new Refusal(VALUE_REQUIRED_MESSAGE, { field });
    if (value.length > MAX_SEARCH_LENGTH) throw new Refusal('This text is too long.', { field });
  }
}

function checkAmount(criterion: AmountCriteriaFieldV2Input) {
  const field = 'amountCriteria';
  checkOperator(field, criterion.operator, AmountOperator);
  const problem = findAmountProblem(criterion);
  if (problem) throw new Refusal(problem, { field });
  for (const amount of [criterion.value, criterion.valueRange?.upper]) toCents(amount ?? 0, field);
}

function checkSplits({ amountCriteria, splitTransactionsAction }: Definition) {
  if (!splitTransactionsAction) return;
  const field = 'splitTransactionsAction';
  const { amountType, splitsInfo } = splitTransactionsAction;
  if (splitsInfo.length === 0 || splitsInfo.length > MAX_ENTRIES) {
    throw new Refusal(`A transaction can be split into 1 to ${MAX_ENTRIES} parts.`, { field });
  }
  if (amountType === 'absolute' && amountCriteria?.operator !== AmountOperator.Equals) {
    throw new Refusal(EXACT_AMOUNT_REQUIRED_MESSAGE, { field });
  }
  const exact = (amountCriteria?.value ?? 0) * (amountCriteria?.isExpense ? -1 : 1);
  const amounts = splitsInfo.map(({ amount }) => amount);
  const problem = findSplitProblem(amounts, exact, amountType);
  if (problem) throw new Refusal(problem, { field });
}

/** Checks an input. A merchant's name becomes its id; the preview, which may not add one, has none for a new name. */
export async function toDefinition(
  input: TransactionRulePreviewInput,
  toMerchantId: (name: string, field: string) => Promise<string>,
): Promise<Definition> {
  const { setMerchantAction, splitTransactionsAction, ...rest } = input;
  const definition: Definition = keepSet(rest);
  for (const value of Object.values(definition)) {
    if (Array.isArray(value) && value.length > MAX_ENTRIES) throw new Refusal(`Please choose at most ${MAX_ENTRIES}.`);
  }
  for (const field of ['merchantCriteria', 'originalStatementCriteria', 'merchantNameCriteria'] as const) {
    checkTexts(field, definition[field]);
  }
  if (definition.amountCriteria) checkAmount(definition.amountCriteria);
  if (setMerchantAction) definition.setMerchantAction = await toMerchantId(setMerchantAction, 'setMerchantAction');
  if (splitTransactionsAction) {
    const splitsInfo: Split[] = [];
    for (const { merchantName, ...split } of splitTransactionsAction.splitsInfo) {
      const merchantId = merchantName?.trim() ? await toMerchantId(merchantName, 'splitTransactionsAction') : undefined;
      splitsInfo.push(keepSet({ ...split, merchantId }));
    }
    definition.splitTransactionsAction = { amountType: splitTransactionsAction.amountType, splitsInfo };
  }
  return definition;
}

/** What only a rule that is saved has to have. */
export function checkComplete(definition: Definition) {
  if (!hasConditions(definition)) throw new Refusal(CONDITION_REQUIRED_MESSAGE);
  if (!hasActions(definition)) throw new Refusal(ACTION_REQUIRED_MESSAGE);
  checkSplits(definition);
}
