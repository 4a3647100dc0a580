import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useNavigation } from '@/navigation/useNavigation';
import { useOpenAssistant } from '@/screens/aiFeatures/useOpenAssistant';
import { getTopRouteName } from '@/state/navigation/selectors';
import { getStore } from '@/state/storeRef';
import { AppScreenSource } from '@common/constants/analytics';
import { RecapFlowModalRoute } from './routes';

export const isRecapInFront = () => getTopRouteName(getStore().getState()) === RecapFlowModalRoute.routeName;

/** Gives the function that opens the weekly recap, unless it is open. Its argument says from where. */
export function useOpenRecap() {
  const { showModal } = useNavigation();
  const openAssistant = useOpenAssistant();
  return useStableCallback((source: string) => {
    if (isRecapInFront()) return;
    showModal(RecapFlowModalRoute, {
      source,
      onFollowUpPressed: () => openAssistant({ source: AppScreenSource.WeeklyRecap }),
    });
  });
}
