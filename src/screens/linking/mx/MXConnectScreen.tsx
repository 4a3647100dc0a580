/*
 * Shows MX's connect widget, in MxConnect or in StandInPage depending on the address, and acts on
 * the events it sends. Each handled event is first recorded, then may report trouble, reveal the
 * widget, open a bank's sign-in page, close the screen or announce success. One ref marks the flow
 * as over; it stops further events and keeps a success or a close from being followed by a second
 * onExit at unmount.
 */
import { omit } from 'es-toolkit';
import { useRef, useState } from 'react';
import { View } from 'react-native';
import { MXConnectEventNames } from '@common/constants/linkingAnalytics';
import { Screen } from '@/components/kit/layout/Screen';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { track } from '@/lib/analytics/analytics';
import { useUnmount } from '@/lib/hooks/useUnmount';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { MxConnect } from '@/platform/MxConnect';
import { openWithSystem } from '@/platform/urlOpener';
import { isWebAddress } from '@/platform/webAddress';
import { isStandIn } from '../standIn/standInAddresses';
import { StandInPage } from '../standIn/StandInPage';
import { MX_CONNECTIVITY_ISSUE_EVENTS, MXAnalyticsNameMapping, MXEventName } from './mxEvents';

type Payload = Record<string, unknown>;

interface Props {
  connectUrl: string;
  onSuccess: () => void;
  onConnectivityError?: () => void;
  onExit?: () => void;
  /** Otherwise the next step of the flow covers it. */
  closesOnSuccess?: boolean;
}

function record(type: string, payload: Payload) {
  // A type without an entry in the mapping gives undefined and isn't tracked.
  const name = MXAnalyticsNameMapping[type];
  // The address of an institution's sign-in page works once, for whoever opens it.
  if (name) track(MXConnectEventNames[name], omit(payload, ['url']));
}

/**
 * Failures end here: a bad address and a system that can't open it both land in the catch, so the
 * caller needn't wait for or handle the promise. The widget's screen stays as it was.
 */
async function openSignInPage(payload: Payload) {
  try {
    if (!isWebAddress(payload.url)) throw new Error("The address can't be opened.");
    await openWithSystem(payload.url);
  } catch {
    record(MXEventName.OauthURLOpenError, payload);
  }
}

/** MX's linking widget. Success leaves it open, since the flow goes on above it. */
export function MXConnectScreen({ connectUrl, onSuccess, onConnectivityError, onExit, closesOnSuccess }: Props) {
  const { goBack } = useNavigation();
  const [isLoaded, setIsLoaded] = useState(false);
  const isOver = useRef(false);
  // Leaving by any way that didn't pass through close or a success is reported as an exit here.
  useUnmount(() => {
    if (!isOver.current) onExit?.();
  });

  function close() {
    // After a success the widget may still be open. Its close button then just goes back, since
    // telling onExit would contradict the onSuccess that was already called.
    if (isOver.current) return goBack();
    isOver.current = true;
    goBack();
    onExit?.();
  }

  function handleEvent(type: string, payload: Payload = {}) {
    // The widget deals with these by itself.
    if (isOver.current || type === MXEventName.MemberError) return;
    record(type, payload);
    // Reported as it happens and without ending the flow, so one session can report several times:
    // once for entered credentials and again for a submitted MFA answer.
    if (MX_CONNECTIVITY_ISSUE_EVENTS.includes(type)) onConnectivityError?.();
    // Until this event the widget is mounted but transparent beneath a spinner; it has to be
    // mounted to load and send the event at all.
    if (type === MXEventName.ConnectLoaded) setIsLoaded(true);
    if (type === MXEventName.OauthRequested) void openSignInPage(payload);
    // The step 'closed' is the widget's own way out and ends the same way as the button in the
    // bar.
    if (type === MXEventName.StepChange && payload.current === 'closed') close();
    if (type === MXEventName.MemberConnected) {
      // Set before going back or telling the caller, so that neither the unmount nor a repeated
      // event can report anything more. With closesOnSuccess the screen is gone before onSuccess
      // opens what comes next.
      isOver.current = true;
      if (closesOnSuccess) goBack();
      onSuccess();
    }
  }

  return (
    <Screen backgroundColor="background.page">
      <NavBar title="Connect with MX" right={{ icon: 'x', onPress: close }} />
      {isStandIn(connectUrl) ? (
        <StandInPage
          url={connectUrl}
          provider="mx"
          onMessage={({ type, metadata }) => handleEvent(type, metadata as Payload | undefined)}
        />
      ) : (
        <>
          <View className={isLoaded ? 'flex-1' : 'flex-1 opacity-0'}>
            <MxConnect url={connectUrl} onEvent={handleEvent} />
          </View>
          {!isLoaded && (
            <View className="absolute inset-x-0 top-0 bottom-25 items-center justify-center">
              <QelSpinner />
            </View>
          )}
        </>
      )}
    </Screen>
  );
}
