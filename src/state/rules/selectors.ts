/*
 * Reads the rule being edited with its errors, and judges from both whether it is valid.
 */
import type { RootState } from '../types';

export const getEditingRule = (state: RootState) => state.rules.editingRule;
export const getEditingRuleErrors = (state: RootState) => state.rules.editingRuleErrors;

/**
 * The initial state has no errors either, so the presence of a rule is checked first.
 */
export const getEditingRuleIsValid = ({ rules }: RootState) => Boolean(rules.editingRule) && !rules.editingRuleErrors;
