import { sendAhead } from '@/lib/graphQl/sendAhead';
import {
  Common_GetBusinessEntitiesDocument,
  Common_OnboardingChecklistDocument,
  Common_UserDevicesUsageDocument,
} from '@common/generated/graphql';
import type { AskAhead } from '../widgetHelpers';

/** All that the steps and their ticks depend on. A household without accounts needs them most. */
export const askForChecklist: AskAhead = () => [
  sendAhead(Common_OnboardingChecklistDocument),
  sendAhead(Common_GetBusinessEntitiesDocument),
  sendAhead(Common_UserDevicesUsageDocument),
];
