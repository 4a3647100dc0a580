/*
 * Lets the user assign many accounts to businesses and save them in one go. The editing hook owns
 * loading, choices and saving; the page gets its state and actions, and the list inside gets the
 * values and `choose`, so both work on the same choices.
 */
import { BulkEditPage } from '@/screens/household/shared/BulkEditPage';
import { AccountBusinessEntityGroupList } from './AccountBusinessEntityGroupList';
import { useAccountBusinessEntityEditing } from './useAccountBusinessEntityEditing';

const DESCRIPTION =
  "Assign your accounts to the businesses they belong to. This lets you filter views by your business lines or everything together. Note: transactions inherit the account's business but can be edited individually.";

export function BulkEditAccountBusinessEntityModal() {
  const editing = useAccountBusinessEntityEditing();
  return (
    <BulkEditPage
      title="Bulk edit businesses for accounts"
      description={DESCRIPTION}
      isLoading={editing.isLoadingInitialData}
      error={editing.error}
      onRetry={editing.refetch}
      hasChanges={editing.hasChanges}
      onSave={editing.updateAccountBusinessEntities}
      failureTitle="Error updating businesses"
    >
      <AccountBusinessEntityGroupList {...editing} />
    </BulkEditPage>
  );
}
