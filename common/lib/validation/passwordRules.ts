/*
 * Builds yup schemas for passwords from small rules, each paired with the line shown for it in a
 * criteria list. The rules can be merged into one schema for a form field, or checked one at a
 * time to mark each line as met or not.
 */
import { string, ValidationError, type StringSchema } from 'yup';

import { PASSWORD_LENGTH, PASSWORD_RULES } from '../../rules/passwords';

type PasswordRule = {
  schema: (label: string) => StringSchema;
  /** The rule's line in the list under a new password. */
  criteriaMessage: string | ((label: string, error?: ValidationError) => string);
};

/**
 * `findProblem` returns the end of a sentence that starts with the label, or undefined when the
 * password passes. Absent values are skipped.
 */
const makeSchema = (findProblem: (password: string) => string | undefined) => (label: string) =>
  string().test({
    skipAbsent: true,
    test(password = '', context) {
      const problem = findProblem(password);
      return problem ? context.createError({ message: `${label} ${problem}` }) : true;
    },
  });

const LENGTH_RULE: PasswordRule = {
  schema: makeSchema(PASSWORD_RULES.length),
  // Chosen by the wording of the error, so the length rule's message must keep "at most" for the
  // maximum to show. With no error the minimum is shown.
  criteriaMessage: (_label, error) =>
    error?.message.includes('at most')
      ? `Maximum ${PASSWORD_LENGTH.max} characters`
      : `Minimum ${PASSWORD_LENGTH.min} characters`,
};

const DIGIT_RULE: PasswordRule = {
  schema: makeSchema(PASSWORD_RULES.digit),
  criteriaMessage: 'At least one number',
};

const SYMBOL_RULE: PasswordRule = {
  schema: makeSchema(PASSWORD_RULES.symbol),
  criteriaMessage: 'At least one symbol',
};

export const BASE_PASSWORD_SCHEMAS: readonly PasswordRule[] = [LENGTH_RULE, DIGIT_RULE];
/**
 * Adds the symbol rule for signup only; password fields built by `createValidationSchema` use the
 * base list.
 */
export const SIGNUP_PASSWORD_SCHEMAS: readonly PasswordRule[] = [...BASE_PASSWORD_SCHEMAS, SYMBOL_RULE];

export function mergePasswordRules(rules: readonly PasswordRule[], label: string): StringSchema {
  // `concat` gathers the tests of all the rules in one schema. An empty list gives a plain
  // labelled string.
  return rules.reduce((merged: StringSchema, rule) => merged.concat(rule.schema(label)), string()).label(label);
}

export function getMergedSignupPasswordSchema(label: string): StringSchema {
  return mergePasswordRules(SIGNUP_PASSWORD_SCHEMAS, label);
}

/** Checks one rule. A password not typed yet meets none. */
export function validateWithPasswordSchema(label: string, rule: PasswordRule, value: string | undefined) {
  const describe = (error?: ValidationError) =>
    typeof rule.criteriaMessage === 'string' ? rule.criteriaMessage : rule.criteriaMessage(label, error);

  try {
    // An empty string makes the test run. Undefined would be skipped and count as met.
    rule.schema(label).validateSync(value ?? '');
    return { meetsCriteria: true, criteriaMessage: describe() };
  } catch (error) {
    // Only a failed rule counts as unmet; other errors are passed on.
    if (!ValidationError.isError(error)) throw error;
    return { meetsCriteria: false, criteriaMessage: describe(error) };
  }
}
