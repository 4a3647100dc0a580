/*
 * Shows Finicity's connect page, in FinicityConnect or in StandInPage depending on the address,
 * and turns its events into analytics and calls to the opener. Both pages feed the same handler.
 * The handler and the unmount hook share one ref that says whether the flow has ended: the first
 * end sets it, later events are dropped, and an unmount without an end counts as an exit.
 */
import { useRef } from 'react';
import { FinicityEventNames } from '@common/constants/linkingAnalytics';
import { Screen } from '@/components/kit/layout/Screen';
import { track } from '@/lib/analytics/analytics';
import { useUnmount } from '@/lib/hooks/useUnmount';
import { settings } from '@/lib/settings';
import { useModalTopInset } from '@/navigation/useModalTopInset';
import { useNavigation } from '@/navigation/useNavigation';
import { FinicityConnect } from '@/platform/FinicityConnect';
import { isStandIn } from '../standIn/standInAddresses';
import { StandInPage } from '../standIn/StandInPage';
import { isConnectivityIssue } from './isConnectivityIssue';

const OAUTH_RETURN_URL = `${settings.webAppUrl}/links/finicity-oauth`;

type FinicityEvent = Record<string, unknown>;

interface Props {
  connectUrl: string;
  onSuccess: () => void;
  onExit?: () => void;
  onError?: (event: FinicityEvent) => void;
  onConnectivityError?: () => void;
}

/** Finicity's linking page. Each of its ends closes the screen before anyone is told. */
export function FinicityConnectScreen({ connectUrl, onSuccess, onExit, onError, onConnectivityError }: Props) {
  const { dismissModal } = useNavigation();
  const paddingTop = useModalTopInset();
  // A ref and not state, since it must be readable at once by a following event and by the
  // unmount, and nothing on screen depends on it.
  const isOver = useRef(false);
  // Covers a screen that goes away without an event, such as by a gesture. After 'done', 'cancel'
  // or 'error' the ref is set, so onExit isn't called a second time.
  useUnmount(() => {
    if (!isOver.current) onExit?.();
  });

  function close() {
    // Set before dismissing: the unmount that follows reads it and would otherwise report an exit
    // even after a success.
    isOver.current = true;
    dismissModal();
  }

  function handleEvent(type: string, event: FinicityEvent = {}) {
    if (isOver.current) return;
    switch (type) {
      case 'load':
        return track(FinicityEventNames.Opened);
      case 'done':
        track(FinicityEventNames.Complete);
        close();
        return onSuccess();
      case 'cancel':
        close();
        return onExit?.();
      case 'error':
        track(FinicityEventNames.Errored, event);
        close();
        // An error is told twice, first as the error and then as an exit. An opener that passes
        // both callbacks has to expect both.
        onError?.(event);
        return onExit?.();
      case 'route':
        // The event is spread last, so a type field of its own would replace the one given here.
        return track(FinicityEventNames.Event, { type, ...event });
      case 'user':
        track(FinicityEventNames.Event, { type, ...event });
        // This doesn't end the flow, and it can happen more than once. A failed SignInAttempt with
        // code 185 is passed on, while the same with 103, a wrong login, is merely tracked.
        if (isConnectivityIssue({ data: event })) onConnectivityError?.();
    }
  }

  return (
    <Screen style={{ paddingTop }}>
      {isStandIn(connectUrl) ? (
        <StandInPage
          url={connectUrl}
          provider="finicity"
          onMessage={({ type, data }) => handleEvent(type, data as FinicityEvent | undefined)}
          onCancel={() => handleEvent('cancel')}
        />
      ) : (
        <FinicityConnect url={connectUrl} redirectUrl={OAUTH_RETURN_URL} onEvent={handleEvent} />
      )}
    </Screen>
  );
}
