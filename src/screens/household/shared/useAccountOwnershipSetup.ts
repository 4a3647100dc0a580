import { DateTime } from 'luxon';
import { logAPIError } from '@/lib/errors/reporting';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useHouseholdPreference } from './useHouseholdPreference';
import { useProfileFlag } from './useProfileFlag';

/** What a member has still to see of the shared views' set-up, on whichever device. */
export function useAccountOwnershipSetup() {
  const [dismissedWalkthroughAt, setDismissedWalkthroughAt] = useProfileFlag('dismissedOwnershipWalkthroughAt');
  const [finishedSetupAt, setFinishedSetupAt, isLoadingFlags] = useProfileFlag('finishedOwnershipSetupAt');
  const hasOwners = useHouseholdPreference('collaborationToolsEnabled');

  return {
    isLoading: isLoadingFlags || hasOwners === undefined,
    // Null says "never". Until a flag is known it is undefined, and nothing is due yet.
    shouldShowWalkthrough: dismissedWalkthroughAt === null,
    shouldShowBanners: !!hasOwners && finishedSetupAt === null,
    dismissWalkthrough: useStableCallback(() => {
      setDismissedWalkthroughAt(DateTime.now().toISO()).catch(logAPIError);
    }),
    /** Also takes the banner away for good. */
    finishSetup: useStableCallback(() => {
      setFinishedSetupAt(DateTime.now().toISO()).catch(logAPIError);
    }),
  };
}
