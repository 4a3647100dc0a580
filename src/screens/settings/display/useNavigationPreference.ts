/*
 * Gives the tab order editor its current arrangement and the means to change it. A local draft
 * goes before the stored preference, and `getArrangement` turns the one in force into tabs and
 * side menu.
 */
import { useState } from 'react';
import { useIsFinancialAgentsEnabled } from '@/lib/flags/useIsFinancialAgentsEnabled';
import { getArrangement, MAX_TAB_COUNT } from '@/navigation/tabs';
import { useDispatch, useSelector } from '@/state/hooks';
import { getNavigationPreference } from '@/state/persistentUi/selectors';
import { setNavigationPreference } from '@/state/persistentUi/slice';

type Preference = NonNullable<ReturnType<typeof getNavigationPreference>>;

/** The order of the main screens. Until it is applied, a new one is known to the calling screen alone. */
export function useNavigationPreference() {
  const dispatch = useDispatch();
  const stored = useSelector(getNavigationPreference);
  const [local, setLocal] = useState<Preference>();
  const { tabs, sideMenu } = getArrangement(local ?? stored, { offersAdvice: useIsFinancialAgentsEnabled() });

  return {
    tabs,
    sideDrawerTabs: sideMenu,
    maximumTabCount: MAX_TAB_COUNT,
    isNavigationCustomized: Boolean(local ?? stored),
    setLocalNavigationPreference: setLocal,
    // Stores the draft unless it is given another preference. With neither, it dispatches nothing
    // and the stored order stays.
    persistNavigationPreference(preference = local) {
      if (preference) dispatch(setNavigationPreference(preference));
    },
    // Clears both, as a remaining draft would still go before the emptied store.
    resetNavigationPreference() {
      dispatch(setNavigationPreference(undefined));
      setLocal(undefined);
    },
  };
}
