/*
 * Derives the pending update from the form's values, and uses that one object both to decide
 * whether there is anything to review and to fill the confirmation sheet. Pressing the button
 * validates the form first. A valid form opens the sheet, with names looked up for the ids, and is
 * submitted from there; an invalid one is submitted directly, so that its errors show.
 */
import { isEmptyObject } from 'es-toolkit';
import { Keyboard } from 'react-native';
import { useFormContext } from '@/components/forms/FormContext';
import { CloseBar } from '@/components/pages/CloseBar';
import { PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useNavigation } from '@/navigation/useNavigation';
import { useBusinessEntityOptions } from '@/screens/businessEntities/shared/useBusinessEntityOptions';
import { useGetCategory } from '@/screens/categories/shared/useGetCategory';
import { useHouseholdUsers } from '@/screens/household/shared/useHouseholdUsers';
import { GET_SAVINGS_GOALS } from '@/screens/savingsGoals/shared/documents';
import { useGoalsByAccountIds } from '@/screens/savingsGoals/shared/useGoalsByAccountIds';
import { useTransactionTags } from '@/screens/tags/useTransactionTags';
import { countTransactions } from '@common/copy/transactions';
import { BulkUpdateConfirmationModalScreenRoute } from '../routes';
import { transformValuesForSubmission, type BulkFormValues } from './bulkForm';
import { confirmationModalValuesAdapter, getTagLabels } from './bulkSummary';

type Props = {
  selectedCount: number;
  /**
   * The tags that the whole selection carries. It is also empty while they aren't known yet.
   */
  initialTagIds: readonly string[];
  isDeleting: boolean;
  onCancel: () => void;
};

/** The bulk form's top bar and footer. */
export function BulkUpdateActions({ selectedCount, initialTagIds, isDeleting, onCancel }: Props) {
  const { showModal } = useNavigation();
  const { values, handleSubmit, isSubmitting, validateForm } = useFormContext<BulkFormValues>();
  const { category } = useGetCategory(values.categoryId);
  const [{ users: members }] = useHouseholdUsers();
  const { options: businesses } = useBusinessEntityOptions();
  const { tags } = useTransactionTags();
  // Reads the goals that the cache already holds and sends no request. If they aren't there, the
  // sheet gets no name for a chosen savings goal.
  const goals = useQuery(GET_SAVINGS_GOALS, { fetchPolicy: 'cache-only' });
  // Needed only to name a chosen earlier goal, so it is skipped both when the goal is untouched
  // and when it is `null`, which removes the goal.
  const { goals: earlierGoals } = useGoalsByAccountIds([], { skip: !values.goalId });

  // Worked out on every render, so the button follows each edit. An empty object means that
  // nothing would change: if tax and trip are the common tags, choosing trip and tax again gives
  // no keys and the button stays disabled.
  const updates = transformValuesForSubmission(values, initialTagIds);
  const isBusy = isSubmitting || isDeleting;

  async function confirmUpdate() {
    Keyboard.dismiss();
    // A submission that can't go out shows why.
    if (!isEmptyObject(await validateForm())) return handleSubmit();
    // The lookups go by `updates` rather than `values`, because choices such as "No goal" have
    // already become null there and so match no goal.
    const goal = goals.data?.savingsGoals.find(({ id }) => id === updates.savingsGoalId);
    const holdings = goal?.allocationAmountsByAccount.map(({ account }) => account) ?? [];
    const goalAccountId = updates.savingsGoalReconciliationAccountId;
    const businessName = businesses.find(({ value }) => value === updates.businessEntityId)?.label;
    // The sheet gets finished text and does no lookups of its own, while its Apply button runs the
    // form's normal submission.
    showModal(BulkUpdateConfirmationModalScreenRoute, {
      count: selectedCount,
      data: confirmationModalValuesAdapter(updates, {
        category,
        members,
        businessName,
        goalName: goal?.name ?? earlierGoals.find(({ id }) => id === updates.goalId)?.name ?? undefined,
        goalAccountName: holdings.find(({ id }) => id === goalAccountId)?.displayName,
      }),
      tags: getTagLabels(tags, initialTagIds, updates.tags),
      onPressApply: handleSubmit,
    });
  }

  return (
    <PageFooter>
      <CloseBar title={`Edit ${countTransactions(selectedCount)}`} isBusy={isBusy} onClose={onCancel} />
      <QelButton
        variant="primary"
        size="lg"
        isLoading={isSubmitting}
        disabled={isBusy || Object.keys(updates).length === 0}
        onPress={confirmUpdate}
      >
        Review changes
      </QelButton>
    </PageFooter>
  );
}
