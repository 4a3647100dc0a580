/*
 * Puts together the bulk edit of a selection: the form's rows, a delete row and the bar with the
 * review button. The selection drives the lookups of common tags, accounts and goal eligibility.
 * The common tags are the baseline against which a submission is compared, and eligibility feeds
 * the form's validation. Submitting reduces the values to what has changed and hands them to
 * `bulkUpdate`, while deleting goes through a confirmation sheet of its own. Both operations share
 * one toast and one way to dismiss the screen.
 */
import { useState } from 'react';
import { Form } from '@/components/forms/Form';
import { Screen } from '@/components/kit/layout/Screen';
import { DeleteRow } from '@/components/pages/DeleteRow';
import { PageBody } from '@/components/pages/PageBody';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { useLoading } from '@/lib/hooks/useLoading';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useNavigation } from '@/navigation/useNavigation';
import { useSavingsGoalsFeatureStatus } from '@/screens/savingsGoals/shared/useSavingsGoalsFeatureStatus';
import { GET_HOUSEHOLD_TAGS } from '@/screens/tags/documents';
import { countTransactions } from '@common/copy/transactions';
import { validateGoalLink } from '../goals/bulkGoal';
import { BulkEarlierGoalField } from '../goals/BulkEarlierGoalField';
import { BulkGoalFields } from '../goals/BulkGoalFields';
import { BulkPaydownField } from '../goals/BulkPaydownField';
import { useBulkTransactionLinkingEligibility } from '../goals/useBulkTransactionLinkingEligibility';
import { BulkDeleteConfirmationModalScreenRoute } from '../routes';
import { transformValuesForSubmission, type BulkFormValues } from './bulkForm';
import { BulkTagsField } from './BulkTagsField';
import { BulkUpdateActions } from './BulkUpdateActions';
import { BulkUpdateFields } from './BulkUpdateFields';
import { GET_ACCOUNTS_FOR_TRANSACTIONS_QUERY } from './documents';
import { SelectedAccountsBar } from './SelectedAccountsBar';
import { useBulkTransactionOperations, type BulkSelection } from './useBulkTransactionOperations';

/**
 * `onCancel` is for this screen alone. `onSuccess` stays in `props` and travels on to the bulk
 * operations together with the selection.
 */
type BulkUpdateTransactionScreenProps = BulkSelection & { onSuccess: () => void; onCancel: () => void };

/**
 * A missing key means "no change", so the untouched form is an empty object. It lives outside the
 * component to stay the same object across renders.
 */
const NO_CHANGES: BulkFormValues = {};

export function BulkUpdateTransactionScreen({ onCancel, ...props }: BulkUpdateTransactionScreenProps) {
  // The default for `filters` serves the lookups below; the bulk operations get `props` as they
  // came.
  const { selectedTransactionIds, excludedTransactionIds, isAllSelected, selectedCount, filters = {} } = props;
  const { dismissModal, showModal } = useNavigation();
  const toast = useToast(QelToast);
  const { bulkUpdate, bulkDelete } = useBulkTransactionOperations({
    ...props,
    onDismiss: dismissModal,
    useToastResult: toast,
  });

  // Never from the cache: the server takes away the common tags that the form lacks, so it must know them as they are.
  const bulkParams = { selectedTransactionIds, excludedTransactionIds, isAllSelected, filters };
  const commonTags = useQuery(GET_HOUSEHOLD_TAGS, { variables: { bulkParams }, fetchPolicy: 'no-cache' });
  // Undefined while the tags load and after a failed load, which makes the tags row show its
  // loading or retry state. An empty array is different: the tags are known, and the selection has
  // none in common.
  const initialTagIds = commonTags.data?.householdTransactionTags.map(({ id }) => id);
  // Takes the fields of the selection as its variables directly, where the tags query wraps them
  // in `bulkParams`.
  const accounts = useQuery(GET_ACCOUNTS_FOR_TRANSACTIONS_QUERY, { variables: bulkParams, fetchPolicy: 'no-cache' });
  // Empty while loading and also after a failure. The bar draws a spinner for an empty list, so it
  // is rendered below only during the first load or when there are accounts; otherwise a failed
  // load would spin on.
  const selectedAccounts = accounts.data?.getAccountsForTransactions ?? [];

  const { hasEarlierGoals, isBulkLinkingEnabled, isDebtPaydownInBudgetEnabled } = useSavingsGoalsFeatureStatus();
  // A copy of the goal picked in the goal fields. The eligibility hook runs above the form and
  // can't read its context, so the fields report each choice up to here.
  const [savingsGoalToLinkId, setSavingsGoalToLinkId] = useState<string>();
  const eligibility = useBulkTransactionLinkingEligibility({
    isAllSelected,
    selectedIds: selectedTransactionIds,
    excludedIds: excludedTransactionIds,
    filters,
    savingsGoalToLinkId,
  });

  // The sheet tracks its own progress. This second flag marks the delete row as pending and holds
  // back the footer, so that no update can be reviewed while the deletion runs.
  const [isDeleting, deleteAll] = useLoading(bulkDelete);

  // Dismisses this screen before the caller hears of it.
  function cancel() {
    dismissModal();
    onCancel();
  }

  // An empty list takes the place of the common tags in a submission while they are unknown. The
  // tags row can't be edited until then, so `values.tags` is undefined and no tags are sent.
  return (
    <Screen backgroundColor="background.page">
      <Form
        initialValues={NO_CHANGES}
        submitOnLastFieldReturn={false}
        validate={(values) => validateGoalLink(values, eligibility)}
        onSubmit={(values) => bulkUpdate(transformValuesForSubmission(values, initialTagIds ?? []))}
        className="flex-1"
      >
        <PageBody>
          {(accounts.isLoadingInitialData || selectedAccounts.length > 0) && (
            <SelectedAccountsBar accounts={selectedAccounts} />
          )}
          <BulkUpdateFields
            goalFields={
              <>
                {hasEarlierGoals && <BulkEarlierGoalField accountIds={selectedAccounts.map(({ id }) => id)} />}
                {isBulkLinkingEnabled && (
                  <>
                    <BulkGoalFields eligibility={eligibility} onSavingsGoalIdChange={setSavingsGoalToLinkId} />
                    {isDebtPaydownInBudgetEnabled && <BulkPaydownField {...bulkParams} />}
                  </>
                )}
              </>
            }
            tagsField={
              <BulkTagsField
                initialTagIds={initialTagIds}
                isLoading={commonTags.isLoadingInitialData}
                onRetry={() => void Promise.allSettled([commonTags.refetch()])}
              />
            }
          />
          <DeleteRow
            title={`Delete ${countTransactions(selectedCount)}`}
            isPending={isDeleting}
            onPress={() => showModal(BulkDeleteConfirmationModalScreenRoute, { selectedCount, onConfirm: deleteAll })}
          />
        </PageBody>
        <BulkUpdateActions
          selectedCount={selectedCount}
          initialTagIds={initialTagIds ?? []}
          isDeleting={isDeleting}
          onCancel={cancel}
        />
      </Form>
    </Screen>
  );
}
