/*
 * Joins what the store knows of the device's biometrics with the user's app lock setting, and
 * gives screens a name to show and a way to change the setting.
 */
import { isIOS } from '@/platform/device';
import { getIsLocalAuthenticationEnabled } from '@/state/appSettings/selectors';
import { toggleLocalAuthenticationEnabled } from '@/state/appSettings/slice';
import { getDeviceHasFaceId, getDeviceHasLocalAuth } from '@/state/device/selectors';
import { useDispatch, useSelector } from '@/state/hooks';

import { useStableCallback } from './useStableCallback';

/** What the device calls its biometrics, and the switch of the app lock. */
export function useBiometric() {
  const dispatch = useDispatch();
  const isEnabled = useSelector(getIsLocalAuthenticationEnabled);
  const deviceHasLocalAuth = useSelector(getDeviceHasLocalAuth);
  const deviceHasFaceId = useSelector(getDeviceHasFaceId);
  const toggle = useStableCallback((enabled: boolean) => void dispatch(toggleLocalAuthenticationEnabled(enabled)));

  // Without Face ID this is "Touch ID", even if the device has neither, so the name proves nothing
  // about `deviceHasLocalAuth`.
  const appleName = deviceHasFaceId ? 'Face ID' : 'Touch ID';
  return {
    name: isIOS ? appleName : 'Biometric Authentication',
    toggle,
    isEnabled,
    deviceHasLocalAuth,
    deviceHasFaceId,
  };
}
