import { isNil } from 'es-toolkit';
import { SplitAmountType } from '../../generated/graphql';
import {
  ACTION_REQUIRED_MESSAGE,
  AmountOperator,
  CONDITION_REQUIRED_MESSAGE,
  EXACT_AMOUNT_REQUIRED_MESSAGE,
  findAmountProblem,
  VALUE_REQUIRED_MESSAGE,
} from '../../rules/transactionRules';
import { validateFormValues as validateSplits } from '../splitMath';
import { ACTION_FIELDS, CONDITION_FIELDS, RULE_FIELD_LABELS, type RuleField } from './fields';
import type { AmountCriterion, RuleFormValues, TextCriterion } from './formValues';

/** What each field lacks, and what the rule as a whole does. */
export type RuleErrors = { [Field in RuleField | 'conditions' | 'actions']?: string };

const isBlank = (value: unknown) =>
  isNil(value) || (typeof value === 'string' && !value.trim()) || (Array.isArray(value) && value.length === 0);

const validateTexts = (criteria: readonly TextCriterion[]) =>
  criteria.some(({ value }) => isBlank(value)) ? VALUE_REQUIRED_MESSAGE : undefined;

/** The amount that every matching transaction has, which alone can be split into dollars. */
export const getExactAmount = (amount: AmountCriterion | undefined) =>
  (amount?.operator === AmountOperator.Equals && amount.value) || undefined;

function validateSplit({ amountCriteria, splitTransactionsAction }: RuleFormValues) {
  if (!splitTransactionsAction) return undefined;
  const { amountType, splitsInfo } = splitTransactionsAction;
  if (splitsInfo.length === 0) return VALUE_REQUIRED_MESSAGE;
  const total = getExactAmount(amountCriteria);
  if (amountType === SplitAmountType.ABSOLUTE && !total) return EXACT_AMOUNT_REQUIRED_MESSAGE;
  return validateSplits(total ?? 0, amountType)({ splitData: splitsInfo }).splitData;
}

/** Gives every failure, or nothing for a rule that can be saved. */
export function validateRule(rule: RuleFormValues): RuleErrors | undefined {
  const errors: RuleErrors = {};
  const report = (field: keyof RuleErrors, error: string | undefined) => {
    if (error) errors[field] = error;
  };
  // A field that is off has no value, or is a switch that is.
  const isOn = (field: RuleField) => !isNil(rule[field]) && rule[field] !== false;

  for (const field of [...CONDITION_FIELDS, ...ACTION_FIELDS].filter(isOn)) {
    if (isBlank(rule[field])) report(field, VALUE_REQUIRED_MESSAGE);
  }
  report('originalStatementCriteria', validateTexts(rule.originalStatementCriteria ?? []));
  report('merchantNameCriteria', validateTexts(rule.merchantNameCriteria ?? []));
  report('amountCriteria', rule.amountCriteria && findAmountProblem(rule.amountCriteria));
  report('splitTransactionsAction', validateSplit(rule));
  if (!CONDITION_FIELDS.some(isOn)) report('conditions', CONDITION_REQUIRED_MESSAGE);
  if (!ACTION_FIELDS.some(isOn)) report('actions', ACTION_REQUIRED_MESSAGE);

  return Object.keys(errors).length > 0 ? errors : undefined;
}

/** The first failure in words: "Matches amount: Value required". */
export function describeFirstError(errors: RuleErrors | undefined) {
  const [[field, message] = []] = Object.entries(errors ?? {});
  const label = RULE_FIELD_LABELS[field as RuleField] as string | undefined;
  return label ? `${label}: ${message}` : message;
}
