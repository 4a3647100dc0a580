/*
 * Edits a new or an existing rule whose working copy lives in the store. The outer screen puts the
 * initial values there and then mounts the editor, which reads the rule back together with its
 * errors, its records and a preview. Saving takes several steps: a press checks the errors, the
 * editor waits for the preview, the summary opens, and its confirmation sends the rule. The editor
 * closes after a successful save or deletion and stays open after a failure.
 */
import { isEqual } from 'es-toolkit';
import { useEffect, useEffectEvent, useState } from 'react';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { CloseBar } from '@/components/pages/CloseBar';
import { DeleteRow } from '@/components/pages/DeleteRow';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useSubmission } from '@/lib/graphQl/useSubmission';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import { useUnsavedChanges } from '@/navigation/useUnsavedChanges';
import { useDispatch } from '@/state/hooks';
import { setEditingRule } from '@/state/rules/slice';
import { confirmationModalValuesAdapter } from '@common/lib/rules/describeFields';
import type { RuleFormValues } from '@common/lib/rules/formValues';
import { getRuleFormValues, type TransactionRule } from '@common/lib/rules/openRule';
import { EMPTY_RULE } from '@common/lib/rules/options';
import { describeFirstError } from '@common/lib/rules/validateRule';
import { useRuleValidation } from '../options/useRuleValidation';
import { PreviewBar } from '../preview/PreviewBar';
import { useEditingRulePreview } from '../preview/useEditingRulePreview';
import { ConfirmRuleScreenRoute } from '../routes';
import { CreateEditRuleSettings } from './CreateEditRuleSettings';
import { useDeleteRule } from './useDeleteRule';
import { useEditingRule } from './useEditingRule';
import { useRuleRecords } from './useRuleRecords';
import { useSaveRule } from './useSaveRule';

type Props = {
  /** As the list has it. Without one, a new rule is made. */
  editingRule?: TransactionRule;
  /**
   * Used when there is no editingRule, to start a new rule with some parts filled in.
   */
  initialValues?: RuleFormValues;
};

/** Some failures are known only with the accounts and the categories that the rule names. */
function useRuleWithGoalErrors() {
  const { rule, errors } = useEditingRule();
  const { isRuleValid, goalActionValidationMessage } = useRuleValidation(rule);
  // Without errors the value stays undefined, which is what lets a press on Save go on. A goal
  // failure makes it an object even if the other checks passed, and so blocks saving.
  if (isRuleValid) return { rule, errors };
  return { rule, errors: { ...errors, linkSavingsGoalAction: goalActionValidationMessage } };
}

function RuleEditor({ initialRule }: { initialRule: RuleFormValues }) {
  const { goBack, showModal } = useNavigation();
  const { rule, errors } = useRuleWithGoalErrors();
  const { records, error, refetch } = useRuleRecords();
  const { screenError } = useScreenRetry({ error, retryFn: refetch });
  const preview = useEditingRulePreview();
  const toast = useToast(QelToast);
  const submission = useSubmission(initialRule);
  const [isSaving, saveRule] = useSaveRule();
  // Holds back the footer's message about what is missing until Save has been pressed once.
  const [hasTriedToSave, setHasTriedToSave] = useState(false);
  const [isConfirming, setIsConfirming] = useState(false);
  // Compares by value, so a change that is put back no longer counts as unsaved.
  useUnsavedChanges(!isEqual(rule, initialRule));

  const { isDeleting, confirmDeletion } = useDeleteRule(rule.id, goBack);

  // Success is announced and the editor closed after the write has gone through. A refusal ends in
  // the alert, with the rule still there to correct or send again.
  async function save(applyToExistingTransactions: boolean) {
    try {
      await submission.run(rule, (opened) => saveRule(rule, opened, applyToExistingTransactions));
      toast.open({ variant: 'success', title: rule.id ? 'Rule saved' : 'Rule created' });
      goBack();
    } catch (failure) {
      alertFailedWrite(failure);
    }
  }

  // An effect event sees the latest rule, records and preview without being a dependency of the
  // effect, so a change in those doesn't open the summary by itself.
  const showSummary = useEffectEvent(() => {
    // Ends the wait, so that isReadyToConfirm turns false and a later press can make it true
    // again.
    setIsConfirming(false);
    showModal(ConfirmRuleScreenRoute, {
      summary: confirmationModalValuesAdapter(rule, records),
      count: preview.totalCount ?? 0,
      // This save belongs to the render that opened the summary, so the rule sent is the one that
      // was summarised.
      onConfirm: (isApplied) => void save(isApplied),
    });
  });
  // A press during a running preview is remembered until the preview is done. If the count goes
  // from 42 to 7 meanwhile, the summary says 7.
  const isReadyToConfirm = isConfirming && !preview.loading;
  useEffect(() => {
    if (isReadyToConfirm) showSummary();
  }, [isReadyToConfirm]);

  // With errors, the press does no more than reveal the message in the footer.
  function handlePressSave() {
    setHasTriedToSave(true);
    if (!errors) setIsConfirming(true);
  }

  return (
    <Screen screenError={screenError}>
      <PageBody isHeld={isSaving}>
        <CreateEditRuleSettings records={records} errors={errors} />
        {rule.id && (
          <DeleteRow title="Delete rule" isPending={isDeleting} disabled={isSaving} onPress={confirmDeletion} />
        )}
      </PageBody>
      <PageFooter>
        <PreviewBar preview={preview} missing={hasTriedToSave ? describeFirstError(errors) : undefined} />
        <QelButton
          variant="primary"
          size="lg"
          isLoading={isSaving || isConfirming}
          disabled={isSaving || isConfirming || isDeleting}
          onPress={handlePressSave}
        >
          Save
        </QelButton>
      </PageFooter>
    </Screen>
  );
}

/** Hands the rule to the store, where the screens that edit its parts change it too. */
export function CreateEditRuleScreen({ editingRule, initialValues = EMPTY_RULE }: Props) {
  const dispatch = useDispatch();
  // Computed once, on the first render. A newer version of the rule from the list would otherwise
  // overwrite the edits and shift the basis for unsaved changes.
  const [initialRule] = useState(() => (editingRule ? getRuleFormValues(editingRule) : initialValues));
  const [isOpen, setIsOpen] = useState(false);

  // The dispatch has to come before the editor mounts, as the editor takes its rule from the store
  // and would otherwise start with whatever was left there.
  useEffect(() => {
    dispatch(setEditingRule(initialRule));
    setIsOpen(true);
  }, [dispatch, initialRule]);

  return (
    <>
      <CloseBar title={editingRule ? 'Edit rule' : 'Create rule'} />
      {isOpen ? <RuleEditor initialRule={initialRule} /> : <LoadingArea />}
    </>
  );
}
