/*
 * Lets a member set the owners of the accounts as one step of the set-up. The owners as loaded
 * come from `useAccountOwnershipEditing`, `useChoices` lays the member's picks over them, and the
 * button saves the two together. The step moves on only after the save has succeeded.
 */
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { QelButton } from '@/components/qel/QelButton';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { SHARED_VIEWS } from '@common/copy/sharedViews';
import { useChoices } from '../shared/useChoices';
import { AccountOwnershipGroupList } from '../owners/AccountOwnershipGroupList';
import { OWNERS_NOT_SAVED } from '../owners/BulkEditAccountOwnershipModal';
import { useAccountOwnershipEditing } from '../owners/useAccountOwnershipEditing';
import { SetupStep } from '../shared/SetupStep';

const { TITLE, DESCRIPTION, NOTE, BUTTON } = SHARED_VIEWS.ONBOARDING.ACCOUNTS;

export function CollaborationAccountsStep({ onNext }: { onNext: () => void }) {
  const editing = useAccountOwnershipEditing();
  // The choices are kept apart from the loaded owners, so a reload does not wipe what was picked
  // but not yet saved.
  const { values, choose } = useChoices(editing.initialValues);
  const toast = useToast(QelToast);
  // Holds the step and blocks the button, so a second press cannot start another save while one
  // runs.
  const isSaving = editing.isLoadingAccountUpdates;

  async function save() {
    try {
      // Awaited, so that a rejection skips `onNext`. The step then stays open with its choices in
      // place, and the button can be pressed again.
      await editing.updateAccountOwnership(values);
      onNext();
    } catch (error) {
      alertFailedWrite(error, { toast, title: OWNERS_NOT_SAVED, text: 'Please try again' });
    }
  }

  // Comes after all hooks, whose order must not change between renders. The choices outlive the
  // error screen, because their state belongs to this component, which stays mounted.
  if (editing.error) return <ErrorScreen screenError={{ onRetry: editing.refetch }} />;
  return (
    <SetupStep
      title={TITLE}
      subtitle={`${DESCRIPTION} ${NOTE}`}
      isHeld={isSaving}
      footer={
        <QelButton
          variant="primary"
          size="lg"
          isLoading={isSaving}
          disabled={isSaving || editing.isLoadingInitialData}
          onPress={() => void save()}
        >
          {BUTTON}
        </QelButton>
      }
    >
      {editing.isLoadingInitialData ? (
        <LoadingArea />
      ) : (
        <AccountOwnershipGroupList
          accountTypeSummaries={editing.accountTypeSummaries}
          values={values}
          onChange={choose}
        />
      )}
    </SetupStep>
  );
}
