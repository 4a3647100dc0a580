/*
 * Words the criteria of a rule as phrases: text conditions are joined with "or", an amount gets
 * its direction, operator and one or two formatted values, and categories and accounts become
 * lists of names. The functions share no state beyond the two tables of operator words, and a
 * caller may pass its own format for amounts.
 */
import { SplitAmountType, type AmountCriteriaV2 } from '../../generated/graphql';
import { AmountOperator, StringOperator } from '../../rules/transactionRules';
import { isNotNil, type Maybe } from '../guards';
import { formatCurrency } from '../money';
import { formatCategory } from '../strings';

type TextCriteria = readonly Maybe<{ operator: string; value: string }>[];
/** Screens give the one that privacy mode masks. */
type FormatAmount = (amount: Maybe<number>) => string;

const STRING_OPERATOR_WORDS: Record<string, string> = {
  [StringOperator.Contains]: 'contains',
  [StringOperator.Equals]: 'equals',
};

const AMOUNT_OPERATOR_WORDS: Record<string, string> = {
  [AmountOperator.Equals]: 'equals',
  [AmountOperator.GreaterThan]: 'is greater than',
  [AmountOperator.LessThan]: 'is less than',
  [AmountOperator.Between]: 'is between',
};

/** `merchant name contains "wren" or equals "Kiosk"` */
export function getDescriptionForStringComparisonCriteria(criteria: TextCriteria, fieldLabel: string) {
  // Nulls go before `index` is counted, so the label lands on the first condition that is shown.
  const conditions = criteria.filter(isNotNil).map(({ operator, value }, index) => {
    const text = value.trim();
    // An operator without words is shown raw, and a blank value is dropped together with its
    // quotes, leaving the operator alone.
    const words = [index === 0 && fieldLabel, STRING_OPERATOR_WORDS[operator] ?? operator, text && `"${text}"`];
    return words.filter(Boolean).join(' ');
  });
  return conditions.join(' or ');
}

export const getDescriptionForMerchantCriteria = (criteria: TextCriteria, useOriginalStatement: Maybe<boolean>) =>
  getDescriptionForStringComparisonCriteria(criteria, useOriginalStatement ? 'original statement' : 'merchant name');

/** `expense is between $10.00 and $20.00` */
export function getDescriptionForAmountCriteria(
  { isExpense, operator, value, valueRange }: AmountCriteriaV2,
  format: FormatAmount = formatCurrency,
) {
  // A range takes the place of `value` whenever it is present, whatever the operator. Either bound
  // may be null, and the default format shows that as $0.00.
  const amount = valueRange ? `${format(valueRange.lower)} and ${format(valueRange.upper)}` : format(value);
  // An operator without words is left out here, unlike in text conditions.
  return [isExpense ? 'expense' : 'income', AMOUNT_OPERATOR_WORDS[operator ?? ''], amount].filter(Boolean).join(' ');
}

export const getDescriptionForCategoryCriteria = (categories: readonly { icon?: Maybe<string>; name: string }[]) =>
  categories.map(formatCategory).join(', ');

export const getDescriptionForAccountCriteria = (accounts: readonly { displayName: string }[]) =>
  accounts.map(({ displayName }) => displayName).join(', ');

/** Ends "Split into 2 transactions by". */
export const splitAmountTypeToString = (type: SplitAmountType) =>
  type === SplitAmountType.PERCENTAGE ? 'percentages' : 'dollar amounts';
