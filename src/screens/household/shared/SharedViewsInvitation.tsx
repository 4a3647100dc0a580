/*
 * Chooses between the banner for shared views, the caller's fallback and nothing at all, from the
 * household's members and the state of the ownership set-up.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useNavigation } from '@/navigation/useNavigation';
import { useHouseholdUsers } from './useHouseholdUsers';
import { SharedViewsBanner } from './SharedViewsBanner';
import { useAccountOwnershipSetup } from './useAccountOwnershipSetup';

/** The banner, where a member of a household of two or more has yet to set up shared views. Others see `otherwise`. */
export function SharedViewsInvitation({ otherwise }: { otherwise?: ReactNode }) {
  const { showModalByName } = useNavigation();
  const [{ users, isLoadingInitialData }] = useHouseholdUsers();
  const { isLoading, shouldShowBanners, shouldShowWalkthrough, finishSetup } = useAccountOwnershipSetup();
  // Showing `otherwise` this early could flash it up, only to swap it for the banner a moment
  // later.
  if (isLoading || isLoadingInitialData) return null;
  if (!shouldShowBanners || users.length < 2) return otherwise;

  const setUp = () => showModalByName('SharedViewsSetupFlow');
  // Opens the set-up once the walkthrough finishes, unless the member skipped it.
  const introduce = () =>
    showModalByName('SharedViewsWalkthroughModal', { onFinish: (skipped) => (skipped ? undefined : setUp()) });

  return (
    <View className="mx-gutter mb-default">
      <SharedViewsBanner onGetStarted={shouldShowWalkthrough ? introduce : setUp} onDismiss={finishSetup} />
    </View>
  );
}
