import { roundToCents } from './money.ts';

type Amount = number | null | undefined;

/** How a rule compares a text. */
export const StringOperator = { Contains: 'contains', Equals: 'equals' } as const;

/** How a rule compares an amount, whichever way the money went. */
export const AmountOperator = {
  Equals: 'equals',
  GreaterThan: 'greater_than',
  LessThan: 'less_than',
  Between: 'between',
} as const;

export interface AmountCondition {
  operator?: string | null;
  value?: Amount;
  /** Set in place of `value` when the condition is a range. */
  valueRange?: { lower?: Amount; upper?: Amount } | null;
}

export const VALUE_REQUIRED_MESSAGE = 'Value required';
export const CONDITION_REQUIRED_MESSAGE = 'Add at least one condition';
export const ACTION_REQUIRED_MESSAGE = 'Add at least one action';
export const EXACT_AMOUNT_REQUIRED_MESSAGE = 'To split by dollars, match an amount that equals';

const isGiven = (amount: Amount): amount is number => typeof amount === 'number';

/** What a condition on the amount lacks; nothing when it will do. */
export function findAmountProblem({ operator, value, valueRange }: AmountCondition) {
  if (operator !== AmountOperator.Between) {
    if (!isGiven(value)) return VALUE_REQUIRED_MESSAGE;
    return roundToCents(value) > 0 ? undefined : 'The amount must be above $0';
  }
  const { lower, upper } = valueRange ?? {};
  if (!isGiven(lower) || !isGiven(upper)) return VALUE_REQUIRED_MESSAGE;
  const isRange = lower >= 0 && roundToCents(lower) < roundToCents(upper);
  return isRange ? undefined : 'The first amount must be below the second';
}
