import { useMemo } from 'react';
import { useSelector } from '@/state/hooks';
import { getEditingRule, getEditingRuleIsValid } from '@/state/rules/selectors';
import { transformRuleFormValuesBeforeSubmit } from '@common/lib/rules/submitRule';
import { usePreviewRuleQuery } from './usePreviewRuleQuery';

export type RulePreview = ReturnType<typeof useEditingRulePreview>;

/** The preview of the rule that is being edited. An incomplete rule changes nothing, so nothing is asked. */
export function useEditingRulePreview() {
  const rule = useSelector(getEditingRule);
  const isComplete = useSelector(getEditingRuleIsValid);
  const input = useMemo(
    () => (rule && isComplete ? transformRuleFormValuesBeforeSubmit(rule) : undefined),
    [rule, isComplete],
  );
  return { isComplete, ...usePreviewRuleQuery(input) };
}
