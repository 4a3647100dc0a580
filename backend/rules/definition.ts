import { sum, sumBy } from 'es-toolkit';
import { toCents } from '../frame/money.ts';
import { Refusal } from '../frame/refusal.ts';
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
const SHARE_TOLERANCE = 0.000001;
const TEXT_OPERATORS = ['contains', 'equals'];
const AMOUNT_OPERATORS = ['equals', 'greater_than', 'less_than', 'between'];

const CONDITIONS: (keyof Definition)[] = [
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

const keepSet = <Fields extends object>(fields: Fields) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => isOn(value))) as Set<Fields>;

export const hasConditions = (definition: Definition) => CONDITIONS.some((field) => isOn(definition[field]));

function checkTexts(field: string, criteria: readonly MerchantCriterionInput[] = []) {
  for (const { operator, value } of criteria) {
    if (!TEXT_OPERATORS.includes(operator)) throw new Refusal('This comparison is not known.', { field });
    if (!value.trim()) throw new Refusal('Please enter the text to look for.', { field });
  }
}

function centsOf(amount: number | null | undefined, field: string) {
  if (typeof amount !== 'number') throw new Refusal('Please enter an amount.', { field });
  return toCents(amount, field);
}

function checkAmount({ operator, value, valueRange }: AmountCriteriaFieldV2Input) {
  const field = 'amountCriteria';
  if (!operator || !AMOUNT_OPERATORS.includes(operator)) throw new Refusal('This comparison is not known.', { field });
  const amounts = operator === 'between' ? [valueRange?.lower, valueRange?.upper] : [value];
  const cents = amounts.map((amount) => centsOf(amount, field));
  if (operator !== 'between' && !cents.every((amount) => amount > 0)) {
    throw new Refusal('Please enter an amount above 0.', { field });
  }
  const [lower = 0, upper = Infinity] = cents;
  if (lower < 0 || lower >= upper) throw new Refusal('The first amount must be below the second.', { field });
}

function checkSplits({ amountCriteria, splitTransactionsAction }: Definition) {
  if (!splitTransactionsAction) return;
  const field = 'splitTransactionsAction';
  const { amountType, splitsInfo } = splitTransactionsAction;
  if (splitsInfo.length === 0 || splitsInfo.length > MAX_ENTRIES) {
    throw new Refusal(`A transaction can be split into 1 to ${MAX_ENTRIES} parts.`, { field });
  }
  const total = sumBy(splitsInfo, ({ amount }) => centsOf(amount, field));
  if (amountType === 'percentage') {
    const shares = splitsInfo.map(({ amount = 0 }) => amount);
    const isWhole = Math.abs(sum(shares) - 1) < SHARE_TOLERANCE;
    if (!isWhole || shares.some((share) => share < 0)) throw new Refusal('The splits must add up to 100%.', { field });
    return;
  }
  if (amountCriteria?.operator !== 'equals') {
    throw new Refusal('To split by dollars, the rule has to match one exact amount.', { field });
  }
  const exact = toCents(amountCriteria.value ?? 0) * (amountCriteria.isExpense ? -1 : 1);
  if (total !== exact) throw new Refusal('The splits have to add up to the amount of the transaction.', { field });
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
      splitsInfo.push({ ...keepSet(split), merchantId });
    }
    definition.splitTransactionsAction = { amountType: splitTransactionsAction.amountType, splitsInfo };
  }
  return definition;
}

/** What only a rule that is saved has to have. */
export function checkComplete(definition: Definition) {
  if (!hasConditions(definition)) throw new Refusal('Please add at least one condition.');
  if (!ACTIONS.some((field) => isOn(definition[field]))) throw new Refusal('Please add at least one action.');
  checkSplits(definition);
}
