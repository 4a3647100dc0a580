/*
 * Leads through two steps on one screen: choosing the owners of the accounts, then a success page
 * with the benefits. One local state decides which step, title and progress are shown, and it
 * changes once the accounts step reports a successful save. Closing before that leaves the set-up
 * unfinished, so its banners can still be due.
 */
import { useState } from 'react';
import { Screen } from '@/components/kit/layout/Screen';
import { NavBarWithProgress } from '@/navigation/bars/NavBarWithProgress';
import { useNavigation } from '@/navigation/useNavigation';
import { useAccountOwnershipSetup } from '../shared/useAccountOwnershipSetup';
import { SHARED_VIEWS } from '@common/copy/sharedViews';
import { SetupSuccessStep } from '../shared/SetupSuccessStep';
import { CollaborationAccountsStep } from './CollaborationAccountsStep';

const { LOADING_TITLE, COMPLETE_TITLE, BUTTON, BENEFITS } = SHARED_VIEWS.ONBOARDING.SUCCESS;
/**
 * Renames the keys of the shared copy to the ones the success step takes. Built once, outside the
 * component, so each render passes the same array.
 */
const SUCCESS_BENEFITS = [BENEFITS.ACCOUNTS, BENEFITS.TRANSACTIONS, BENEFITS.REPORTS].map(
  ({ ICON, TITLE, DESCRIPTION }) => ({ icon: ICON, title: TITLE, description: DESCRIPTION }),
);

/** Sets the owner of every account, and tells what that was good for. */
export function SharedViewsSetupFlow() {
  const { goBack } = useNavigation();
  const { finishSetup } = useAccountOwnershipSetup();
  // Starts as false with each mount, so reopening the flow begins at the accounts again.
  const [hasSavedOwners, setHasSavedOwners] = useState(false);

  // The success step does not wait for the finished flag to be stored: `finishSetup` returns at
  // once, and a failed write is only logged.
  const saved = () => {
    setHasSavedOwners(true);
    finishSetup();
  };

  return (
    <Screen>
      <NavBarWithProgress
        title={hasSavedOwners ? 'Shared views' : 'Accounts'}
        progress={hasSavedOwners ? 1 : 0.5}
        right={{ icon: 'x', accessibilityLabel: 'Close', onPress: goBack }}
      />
      {hasSavedOwners ? (
        <SetupSuccessStep
          loadingTitle={LOADING_TITLE}
          completeTitle={COMPLETE_TITLE}
          completesAfter={4}
          benefits={SUCCESS_BENEFITS}
          buttonTitle={BUTTON}
          onNext={goBack}
        />
      ) : (
        <CollaborationAccountsStep onNext={saved} />
      )}
    </Screen>
  );
}
