import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import type { RuleFormValues } from '@common/lib/rules/formValues';
import { transformRuleFormValuesBeforeSubmit } from '@common/lib/rules/submitRule';
import { CREATE_RULE_MUTATION_V2, UPDATE_RULE_MUTATION_V2 } from '../documents';

/** `[isSaving, save]`. Changes the rule with the given id, or creates one; rejects unless the server did. */
export function useSaveRule() {
  const create = useWrite(CREATE_RULE_MUTATION_V2);
  const update = useWrite(UPDATE_RULE_MUTATION_V2);

  return useLoading(async (rule: RuleFormValues, applyToExistingTransactions: boolean) => {
    const { id, ...input } = { ...transformRuleFormValuesBeforeSubmit(rule), applyToExistingTransactions };
    if (id) await update({ input: { ...input, id } });
    else await create({ input });
  });
}
