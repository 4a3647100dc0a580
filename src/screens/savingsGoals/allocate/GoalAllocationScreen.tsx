/*
 * Loads what money can be moved between and mounts the form once that data is there, since the
 * preset destination is looked up in the loaded lists. The inner form edits the values, and saving
 * passes them to the allocation hook, which goes back on success and returns the payload for a
 * possible toast. The form's ref is shared with the focus logic, which reads the current values
 * through it.
 */
import { useEffect, useRef, useState } from 'react';
import type { FormHandle } from '@/components/forms/Form';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { EditorForm } from '@/components/pages/EditorForm';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { useIsFeatureFlagOn } from '@/lib/flags/useFeatureFlag';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import { useOnRouteReturn } from '@/navigation/useOnRouteFocus';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import { getTodayISODate } from '@common/lib/dates';
import { goalAllocationValidationSchema, type GoalAllocationFormValues } from '@common/lib/savingsGoals/allocationForm';
import { isAccountId, isGoalId } from '@common/lib/savingsGoals/allocationOptions';
import { GoalAllocationInnerForm } from './GoalAllocationInnerForm';
import { useGoalAllocation } from './useGoalAllocation';

type Props = {
  /** The preset destination, made by `makeSelectValue`. */
  toId?: string;
  allowFilteringFromValues?: boolean;
};

/** Gives the form's `ref`. Back from a list, the amount takes the focus if it is all that is missing. */
function useAmountFocus() {
  const form = useRef<FormHandle<GoalAllocationFormValues>>(null);
  // A count and not a flag, so that each return changes it and runs the effect again.
  const [returnCount, setReturnCount] = useState(0);
  useOnRouteReturn(() => setReturnCount((count) => count + 1));

  // An effect, since what was chosen in the list is only then in the form.
  useEffect(() => {
    // The ref is null while the form is not mounted, hence the empty fallback. A count of 0 means
    // no list has been left yet, so the first render takes no focus. An amount of 0 counts as
    // missing, just like null.
    const { from, to, amount } = form.current?.values ?? {};
    if (returnCount > 0 && from && to && !amount) form.current?.focusField('amount');
  }, [returnCount]);
  return form;
}

/** Moves money from an account into a goal, or back. */
export function GoalAllocationScreen({ toId = '', allowFilteringFromValues }: Props) {
  const { goBack } = useNavigation();
  const toast = useToast(QelToast);
  const enableCrypto = useIsFeatureFlagOn('feat-savings-goals-enable-crypto-accounts', 'on');
  const allocation = useGoalAllocation({ onSuccess: goBack, enableCrypto });
  const { screenError } = useScreenRetry({ error: allocation.error, retryFn: allocation.refetch });

  const form = useAmountFocus();

  // Gives undefined for an ID that is not among the options, such as an account linked to a goal;
  // the form then starts without a destination.
  function getDestination() {
    if (isGoalId(toId)) return allocation.getGoalOption(toId);
    return isAccountId(toId) ? allocation.getAccountOption(toId) : undefined;
  }

  // The form holds null for an empty amount, but a submission needs a number. The payload is
  // undefined if nothing was sent, and not every payload type has a notice, hence the two checks.
  // By the time the toast opens, goBack has already been called.
  async function save({ amount, ...values }: GoalAllocationFormValues) {
    const payload = await allocation.handleSubmit({ ...values, amount: amount ?? 0 });
    if (payload && 'userNotice' in payload && payload.userNotice) toast.open({ title: payload.userNotice });
  }

  return (
    <Screen backgroundColor="background.page" screenError={screenError}>
      {allocation.isLoading ? (
        <LoadingArea />
      ) : (
        <EditorForm<GoalAllocationFormValues>
          ref={form}
          title={SAVINGS_GOALS.ALLOCATE_FUNDS}
          submitTitle="Save"
          initialValues={{ to: getDestination(), amount: null, date: getTodayISODate(), includeInBudget: true }}
          overrideValidationSchema={goalAllocationValidationSchema}
          submitOnLastFieldReturn={false}
          onSubmit={save}
        >
          <GoalAllocationInnerForm allocation={allocation} allowFilteringFromValues={allowFilteringFromValues} />
        </EditorForm>
      )}
    </Screen>
  );
}
