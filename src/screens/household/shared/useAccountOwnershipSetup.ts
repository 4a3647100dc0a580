import { DateTime } from 'luxon';
import { logAPIError } from '@/lib/errors/reporting';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useHouseholdPreferences } from './useHouseholdPreferences';
import { useProfileFlag } from './useProfileFlag';

/** What a member has still to see of the shared views' set-up, on whichever device. */
export function useAccountOwnershipSetup() {
  const [dismissedWalkthroughAt, setDismissedWalkthroughAt] = useProfileFlag('dismissedOwnershipWalkthroughAt');
  const [finishedSetupAt, setFinishedSetupAt] = useProfileFlag('finishedOwnershipSetupAt');
  const { householdPreferences } = useHouseholdPreferences();

  return {
    // Null says "never". Until a flag is known it is undefined, and nothing is due yet.
    shouldShowWalkthrough: dismissedWalkthroughAt === null,
    shouldShowBanners: !!householdPreferences?.collaborationToolsEnabled && finishedSetupAt === null,
    dismissWalkthrough: useStableCallback(() => {
      setDismissedWalkthroughAt(DateTime.now().toISO()).catch(logAPIError);
    }),
    /** Also takes the banner away for good. */
    finishSetup: useStableCallback(() => {
      setFinishedSetupAt(DateTime.now().toISO()).catch(logAPIError);
    }),
  };
}
