/*
 * Opens the prompts that follow a sign-up, driven by three flags in the store. Each flag is tied
 * to an action by `usePrompt`, and `usePromptsAfterSignup` mounts them together; it must stay
 * mounted, or a raised flag would open nothing.
 */
import type { UnknownAction } from '@reduxjs/toolkit';
import { useEffect, useEffectEvent } from 'react';
import { useBiometric } from '@/lib/hooks/useBiometric';
import { settings } from '@/lib/settings';
import { useNavigation } from '@/navigation/useNavigation';
import { useSelector, useStore } from '@/state/hooks';
import {
  getManageFinancesWithPartner,
  getShouldShowInitialBiometricSetup,
  getShouldShowInitialNotificationPermissionsRequest,
  getShouldShowPartnerInvite,
} from '@/state/register/selectors';
import {
  setShouldShowInitialBiometricSetup,
  setShouldShowInitialNotificationPermissionsRequest,
  setShouldShowPartnerInvite,
} from '@/state/register/slice';
import type { RootState } from '@/state/types';
import {
  EnableBiometricAuthScreenRoute,
  InitialPermissionRequestModalRoute,
  PartnerInviteScreenRoute,
} from '../routes';

// After a sign-up come the app lock, the partner and notifications. Each prompt sets the flag of the next as it closes.

/** Lowers the flag before it acts, so that a prompt comes once however often the root is rebuilt. */
function usePrompt(
  getFlag: (state: RootState) => boolean,
  setFlag: (isUp: boolean) => UnknownAction,
  show: () => unknown,
) {
  const store = useStore();
  const isDue = useSelector(getFlag);
  // Callers pass a new function on each render. As an effect event it runs in its latest form
  // without being a dependency, so a render alone doesn't start the effect again.
  const showPrompt = useEffectEvent(show);

  useEffect(() => {
    // `isDue` dates from the render, and the flag may have been lowered since, so the store is
    // asked again before anything is shown.
    if (!isDue || !getFlag(store.getState())) return;
    store.dispatch(setFlag(false));
    showPrompt();
  }, [isDue, store, getFlag, setFlag]);
}

/**
 * Reads the answer when called, not when rendered. With a partner the invite comes next, and that
 * screen raises the notification flag; without one the invite is passed over.
 */
export function useTriggerPostBiometricFlow() {
  const store = useStore();
  return () => {
    const hasPartner = getManageFinancesWithPartner(store.getState());
    store.dispatch(
      hasPartner ? setShouldShowPartnerInvite(true) : setShouldShowInitialNotificationPermissionsRequest(true),
    );
  };
}

/**
 * A device without local authentication gets no screen, but the chain must still move on, so the
 * step that the screen would take at its end is taken here.
 */
function useShowInitialBiometricSetup() {
  const { showModal } = useNavigation();
  const { deviceHasLocalAuth } = useBiometric();
  const triggerPostBiometricFlow = useTriggerPostBiometricFlow();
  usePrompt(getShouldShowInitialBiometricSetup, setShouldShowInitialBiometricSetup, () =>
    deviceHasLocalAuth ? showModal(EnableBiometricAuthScreenRoute) : triggerPostBiometricFlow(),
  );
}

function useShowPartnerInviteScreen() {
  const { push } = useNavigation();
  usePrompt(getShouldShowPartnerInvite, setShouldShowPartnerInvite, () => push(PartnerInviteScreenRoute));
}

/**
 * With push off the flag is lowered all the same and nothing opens, which ends the chain.
 */
function useShowInitialNotificationPermissionRequest() {
  const { showModal } = useNavigation();
  usePrompt(
    getShouldShowInitialNotificationPermissionsRequest,
    setShouldShowInitialNotificationPermissionsRequest,
    () => settings.isPushOn && showModal(InitialPermissionRequestModalRoute),
  );
}

export function usePromptsAfterSignup() {
  useShowInitialBiometricSetup();
  useShowPartnerInviteScreen();
  useShowInitialNotificationPermissionRequest();
}
