/*
 * Tells the user that a demo household lacks the feature; the sign-up button logs them out, and
 * the other only cancels.
 */
import { DEMO_HOUSEHOLD } from '@common/copy/demoHousehold';

import { showAlert } from '@/platform/alert';
import { getStore } from '@/state/storeRef';
import { logout } from '@/state/user/slice';

export function showDemoHouseholdAlert(): void {
  showAlert(DEMO_HOUSEHOLD.FEATURE_DISABLED, DEMO_HOUSEHOLD.MODAL_SUBTITLE, [
    { text: 'Sign up for Quorvan', onPress: () => getStore().dispatch(logout()) },
    { text: 'Cancel', style: 'cancel' },
  ]);
}
