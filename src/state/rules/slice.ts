/*
 * Keeps the rule being edited next to the result of validating it. Validation runs inside the
 * reducer, so rule and errors change in the same step.
 */
import { createAction, createReducer } from '@reduxjs/toolkit';

import type { RuleFormValues } from '@common/lib/rules/formValues';
import { validateRule, type RuleErrors } from '@common/lib/rules/validateRule';

interface RulesState {
  editingRule?: RuleFormValues;
  /** Absent while the rule is valid. */
  editingRuleErrors?: RuleErrors;
}

const INITIAL_STATE: RulesState = {};

export const setEditingRule = createAction<RuleFormValues>('RULES/SET_EDITING_RULE');

export const rulesReducer = createReducer(INITIAL_STATE, (builder) => {
  // The returned record replaces the whole state, so errors of the previous rule cannot linger.
  builder.addCase(setEditingRule, (_state, { payload }) => ({
    editingRule: payload,
    editingRuleErrors: validateRule(payload),
  }));
});
