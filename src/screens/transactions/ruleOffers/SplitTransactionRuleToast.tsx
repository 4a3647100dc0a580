/*
 * Draws a toast whose one action opens the rule editor, prefilled with the values that the caller
 * hands in. The component itself stays private; callers get it through a hook that binds it to
 * `useToast`.
 */
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { useNavigation } from '@/navigation/useNavigation';
import type { RuleFormValues } from '@common/lib/rules/formValues';

/**
 * `initialValues` goes to the editor as it is, also when it is undefined, as
 * `getRuleInitialValues` returns it for a missing transaction.
 */
type Props = { title: string; initialValues: RuleFormValues | undefined; onPress?: () => void };

/** Offers to split such transactions by themselves from now on. */
function SplitTransactionRuleToast({ title, initialValues, onPress }: Props) {
  const { showModalByName } = useNavigation();

  function create() {
    // The caller's handler runs before the editor is asked for.
    onPress?.();
    showModalByName('CreateEditRuleScreen', { initialValues });
  }

  return (
    <QelToast
      title={title}
      description="Create a rule to do this automatically."
      actions={[{ text: 'Create', onPress: create }]}
    />
  );
}

export const useSplitRuleToast = () => useToast(SplitTransactionRuleToast);
