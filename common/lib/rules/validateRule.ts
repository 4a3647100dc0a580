import { isNil } from 'es-toolkit';

import type { AmountCriterion, RuleFormValues, RuleSplit, TextCriterion } from './formValues';

/** Shaped like the rule, with a message in the place of each value that is missing. */
export type RuleErrors = { [Field in keyof RuleFormValues]?: string | object };

const REQUIRED = 'Value required';
const TEXT_CRITERIA = ['merchantCriteria', 'originalStatementCriteria', 'merchantNameCriteria'] as const;

const isEmpty = (value: unknown) =>
  (typeof value === 'string' && !value.trim()) || (Array.isArray(value) && value.length === 0);

/** The entries' errors at their positions, or nothing when all are sound. */
function validateEach<Entry>(entries: Entry[] | undefined, validate: (entry: Entry) => object | undefined) {
  const errors = entries?.map(validate);
  return errors?.some(Boolean) ? errors : undefined;
}

const validateText = ({ value }: TextCriterion) => (isEmpty(value) ? { value: REQUIRED } : undefined);
const validateSplit = ({ amount }: RuleSplit) => (isNil(amount) ? { amount: REQUIRED } : undefined);

function validateAmount({ value, valueRange }: AmountCriterion) {
  if (!valueRange) return isNil(value) ? { value: REQUIRED } : undefined;
  const missingBounds = (['lower', 'upper'] as const).filter((bound) => isNil(valueRange[bound]));
  if (missingBounds.length === 0) return undefined;
  return { valueRange: Object.fromEntries(missingBounds.map((bound) => [bound, REQUIRED])) };
}

/** A criterion or action that is part of the rule needs its value. Gives every failure, or nothing for a valid rule. */
export function validateRule(rule: RuleFormValues): RuleErrors | undefined {
  const errors: RuleErrors = {};
  const report = (field: keyof RuleFormValues, error: string | object | undefined) => {
    if (error) errors[field] = error;
  };

  for (const field of Object.keys(rule) as (keyof RuleFormValues)[]) {
    if (isEmpty(rule[field])) report(field, REQUIRED);
  }
  for (const field of TEXT_CRITERIA) report(field, validateEach(rule[field], validateText));
  report('amountCriteria', rule.amountCriteria && validateAmount(rule.amountCriteria));
  const splitsInfo = validateEach(rule.splitTransactionsAction?.splitsInfo, validateSplit);
  report('splitTransactionsAction', splitsInfo && { splitsInfo });

  return Object.keys(errors).length > 0 ? errors : undefined;
}
