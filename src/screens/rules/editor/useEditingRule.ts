import { isNil, omitBy } from 'es-toolkit';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useDispatch, useSelectors } from '@/state/hooks';
import { getEditingRule, getEditingRuleErrors } from '@/state/rules/selectors';
import { setEditingRule } from '@/state/rules/slice';
import type { RuleFormValues } from '@common/lib/rules/formValues';
import { EMPTY_RULE } from '@common/lib/rules/options';

/** The rule that the editor and the screens which it opens change together. */
export function useEditingRule() {
  const dispatch = useDispatch();
  const [rule = EMPTY_RULE, errors] = useSelectors([getEditingRule, getEditingRuleErrors]);

  /** A field that is set to undefined is off. */
  const updateRule = useStableCallback((changes: RuleFormValues) =>
    dispatch(setEditingRule(omitBy({ ...rule, ...changes }, isNil))),
  );

  return { rule, errors, updateRule };
}
