import { string, ValidationError, type StringSchema } from 'yup';

const MIN_LENGTH = 8;
const MAX_LENGTH = 128;
const DIGIT = /[0-9]/;
const ASCII_PUNCTUATION = /[!-/:-@[-`{-~]/;

type PasswordRule = {
  schema: (label: string) => StringSchema;
  /** The rule's line in the list under a new password. */
  criteriaMessage: string | ((label: string, error?: ValidationError) => string);
};

const LENGTH_RULE: PasswordRule = {
  schema: () => string().min(MIN_LENGTH).max(MAX_LENGTH),
  criteriaMessage: (_label, error) =>
    error?.message.includes('at most') ? `Maximum ${MAX_LENGTH} characters` : `Minimum ${MIN_LENGTH} characters`,
};

const DIGIT_RULE: PasswordRule = {
  schema: (label) => string().matches(DIGIT, `${label} must contain at least 1 number`),
  criteriaMessage: 'At least one number',
};

const SYMBOL_RULE: PasswordRule = {
  schema: (label) => string().matches(ASCII_PUNCTUATION, `${label} must contain at least 1 symbol`),
  criteriaMessage: 'At least one symbol',
};

export const BASE_PASSWORD_SCHEMAS: readonly PasswordRule[] = [LENGTH_RULE, DIGIT_RULE];
export const SIGNUP_PASSWORD_SCHEMAS: readonly PasswordRule[] = [...BASE_PASSWORD_SCHEMAS, SYMBOL_RULE];

export function mergePasswordRules(rules: readonly PasswordRule[], label: string): StringSchema {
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
    rule.schema(label).validateSync(value ?? '');
    return { meetsCriteria: true, criteriaMessage: describe() };
  } catch (error) {
    if (!ValidationError.isError(error)) throw error;
    return { meetsCriteria: false, criteriaMessage: describe(error) };
  }
}
