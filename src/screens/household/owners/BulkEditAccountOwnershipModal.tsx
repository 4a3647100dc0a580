/*
 * Lets the user change the owners of many accounts at once and save them together. The loaded
 * owners are the starting values, choices are collected on top of them, and saving hands the whole
 * set of values to the ownership hook. The page around the list handles loading, errors and a
 * failed save.
 */
import { SHARED_VIEWS } from '@common/copy/sharedViews';
import { BulkEditPage } from '../shared/BulkEditPage';
import { useChoices } from '../shared/useChoices';
import { AccountOwnershipGroupList } from './AccountOwnershipGroupList';
import { useAccountOwnershipEditing } from './useAccountOwnershipEditing';

const { DESCRIPTION, NOTE } = SHARED_VIEWS.ONBOARDING.ACCOUNTS;
export const OWNERS_NOT_SAVED = 'Error updating account ownership';

export function BulkEditAccountOwnershipModal() {
  // The rest is kept as `query` for the page's loading state, error and retry.
  const { accountTypeSummaries, initialValues, updateAccountOwnership, ...query } = useAccountOwnershipEditing();
  const { values, choose, hasChanges } = useChoices(initialValues);

  return (
    <BulkEditPage
      title="Bulk edit account ownership"
      description={`${DESCRIPTION} ${NOTE}`}
      isLoading={query.isLoadingInitialData}
      error={query.error}
      onRetry={query.refetch}
      hasChanges={hasChanges}
      onSave={() => updateAccountOwnership(values)}
      failureTitle={OWNERS_NOT_SAVED}
    >
      <AccountOwnershipGroupList accountTypeSummaries={accountTypeSummaries} values={values} onChange={choose} />
    </BulkEditPage>
  );
}
