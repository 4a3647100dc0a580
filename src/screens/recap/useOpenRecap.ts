import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useNavigation } from '@/navigation/useNavigation';
import { useOpenAssistant } from '@/screens/aiFeatures/useOpenAssistant';
import { useDispatch } from '@/state/hooks';
import { getTopRouteName } from '@/state/navigation/selectors';
import { getRecapIsLoading } from '@/state/recap/selectors';
import { resetRecap } from '@/state/recap/slice';
import { getStore } from '@/state/storeRef';
import { AppScreenSource } from '@common/constants/analytics';
import { RecapFlowModalRoute } from './routes';

export const FROM_TOAST = 'toast';

export const isRecapInFront = () => getTopRouteName(getStore().getState()) === RecapFlowModalRoute.routeName;

/** Gives the function that opens the weekly recap, unless it is open. Its argument says from where. */
export function useOpenRecap() {
  const { showModal } = useNavigation();
  const dispatch = useDispatch();
  const openAssistant = useOpenAssistant();
  return useStableCallback((source: string) => {
    if (isRecapInFront()) return;
    // Since it was last read, a purchase may have arrived late or a category been put right. The toast's has just come.
    if (source !== FROM_TOAST && !getRecapIsLoading(getStore().getState())) dispatch(resetRecap());
    showModal(RecapFlowModalRoute, {
      source,
      onFollowUpPressed: () => openAssistant({ source: AppScreenSource.WeeklyRecap }),
    });
  });
}
