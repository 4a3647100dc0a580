/*
 * The setup step in which accounts are assigned to businesses. One editing hook holds the choices,
 * the loading and saving states and the write; the group list below changes those choices, and
 * Next saves them before the flow moves on. Skip moves on without saving.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Banner } from '@/components/kit/feedback/Banner';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Icon } from '@/components/kit/media/Icon';
import { QelButton } from '@/components/qel/QelButton';
import { QelPlusIcon } from '@/components/qel/QelIcon';
import { QelText } from '@/components/qel/QelText';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useLinkAccount } from '@/screens/accounts/shared/useLinkAccount';
import { BUSINESS_ENTITY_ACCOUNTS_CONTENT } from '../shared/constants';
import { SetupStep } from '@/screens/household/shared/SetupStep';
import { AccountBusinessEntityGroupList } from '../accounts/AccountBusinessEntityGroupList';
import { useAccountBusinessEntityEditing } from '../accounts/useAccountBusinessEntityEditing';

const { title, description, bannerMessage } = BUSINESS_ENTITY_ACCOUNTS_CONTENT;

/**
 * Being dismissed is kept in this component's own state, so the banner is back when the step is
 * mounted again.
 */
function SharedAccountsBanner() {
  const [isShown, setIsShown] = useState(true);
  if (!isShown) return null;
  return (
    <Banner type="info" icon="info">
      <QelText size="sm" color="info" className="-my-0.5 flex-1">
        {bannerMessage}
      </QelText>
      <Touchable useMinimumArea aria-label="Dismiss" onPress={() => setIsShown(false)}>
        <Icon name="x" size={16} color="content.info" />
      </Touchable>
    </Banner>
  );
}

export function BusinessEntitySetupAccountsStep({ onNext }: { onNext: () => void }) {
  // The whole object is spread into the group list, so the list and `save` work on the same
  // choices. Calling the hook a second time inside the list could split them.
  const editing = useAccountBusinessEntityEditing();
  const linkAccount = useLinkAccount();
  const toast = useToast(QelToast);

  // Moves on after the write has succeeded. When it fails, the member stays on this step, sees a
  // toast and can press Next again.
  async function save() {
    try {
      await editing.updateAccountBusinessEntities();
      onNext();
    } catch (error) {
      // The error ends here, which is why the button can discard the promise of `save`.
      alertFailedWrite(error, { toast, title: 'Error assigning businesses to accounts', text: 'Please try again' });
    }
  }

  // Stands after the hooks, which have to run in the same order on every render. The error screen
  // replaces the whole step, its Skip button included.
  if (editing.error) return <ErrorScreen screenError={{ onRetry: editing.refetch }} />;
  return (
    <SetupStep
      title={title}
      subtitle={description}
      isHeld={editing.isSaving}
      footer={
        <>
          <QelButton
            variant="primary"
            size="lg"
            isLoading={editing.isSaving}
            disabled={editing.isSaving || editing.isLoadingInitialData}
            onPress={() => void save()}
          >
            Next
          </QelButton>
          <QelButton size="lg" disabled={editing.isSaving} onPress={onNext}>
            Skip
          </QelButton>
        </>
      }
    >
      <SharedAccountsBanner />
      <View className="items-start">
        <QelButton icon={<QelPlusIcon />} onPress={linkAccount}>
          Add account
        </QelButton>
      </View>
      {editing.isLoadingInitialData ? <LoadingArea /> : <AccountBusinessEntityGroupList {...editing} />}
    </SetupStep>
  );
}
