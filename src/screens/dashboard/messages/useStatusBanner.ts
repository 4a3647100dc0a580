import { useFeatureFlag } from '@/lib/flags/useFeatureFlag';
import { getConfigText } from './getConfigText';

/** The warning that the operators switch on during an outage. */
export function useStatusBanner() {
  const { isOn, config } = useFeatureFlag('show-outage-banner', 'off');
  const message = getConfigText(config, 'message');
  return { isActive: isOn && !!message, message, link: getConfigText(config, 'link') };
}
