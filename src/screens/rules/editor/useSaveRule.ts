/*
 * Sends an edited rule to the server as a create or an update, and tracks whether that is still
 * running.
 */
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import type { RuleFormValues } from '@common/lib/rules/formValues';
import { transformRuleFormValuesBeforeSubmit } from '@common/lib/rules/submitRule';
import { CREATE_RULE_MUTATION_V2, UPDATE_RULE_MUTATION_V2 } from '../documents';

/** `[isSaving, save]`. Changes the rule that the editor opened with, or creates one; rejects unless the server did. */
export function useSaveRule() {
  const create = useWrite(CREATE_RULE_MUTATION_V2, { subject: 'Your new rule' });
  const update = useWrite(UPDATE_RULE_MUTATION_V2, { subject: 'Your rule' });

  return useLoading(async (rule: RuleFormValues, opened: RuleFormValues, applyToExistingTransactions: boolean) => {
    // The id decides between the two mutations, so it is taken out of the input and added back for
    // an update alone.
    const { id, ...input } = { ...transformRuleFormValuesBeforeSubmit(rule), applyToExistingTransactions };
    // The opened rule goes through the same transformation, so `previous` has the same form as the
    // new input and the two can be compared.
    const { id: _, ...previous } = transformRuleFormValuesBeforeSubmit(opened);
    if (id) await update({ input: { ...input, id, previous } });
    else await create({ input });
  });
}
