/*
 * Renders MX's native linking widget and funnels its separate callbacks into a single
 * `onEvent(type, payload)`. A table pairs callback props with event types, and the component
 * builds the handlers from it. Pages that the widget wants to open outside itself go to the
 * system.
 */
import { ConnectWidget } from '@mxenabled/react-native-widget-sdk';
import { openWithSystem } from './urlOpener';
import { isWebAddress } from './webAddress';

export interface MxConnectProps {
  url: string;
  /** By the widget's own event types, such as "mx/connect/loaded". */
  onEvent: (type: string, payload: Record<string, unknown>) => void;
}

/** Which of the widget's callbacks stands for which event. */
const EVENT_BY_CALLBACK = {
  onLoaded: 'mx/connect/loaded',
  onEnterCredentials: 'mx/connect/enterCredentials',
  onInstitutionSearch: 'mx/connect/institutionSearch',
  onSelectedInstitution: 'mx/connect/selectedInstitution',
  onMemberConnected: 'mx/connect/memberConnected',
  onConnectedPrimaryAction: 'mx/connect/connected/primaryAction',
  onMemberDeleted: 'mx/connect/memberDeleted',
  onCreateMemberError: 'mx/connect/createMemberError',
  onMemberStatusUpdate: 'mx/connect/memberStatusUpdate',
  onOAuthError: 'mx/connect/oauthError',
  onOAuthRequested: 'mx/connect/oauthRequested',
  onStepChange: 'mx/connect/stepChange',
  onSubmitMFA: 'mx/connect/submitMFA',
  onUpdateCredentials: 'mx/connect/updateCredentials',
};

/** MX's linking widget. */
export function MxConnect({ url, onEvent }: MxConnectProps) {
  // The entry for `onLoaded`, for example, becomes a prop that calls `onEvent('mx/connect/loaded',
  // payload)`. A callback that is missing from the table gets no handler here.
  const callbacks = Object.fromEntries(
    Object.entries(EVENT_BY_CALLBACK).map(([callback, type]) => [
      callback,
      (payload: Record<string, unknown>) => onEvent(type, payload),
    ]),
  );
  // What `isWebAddress` turns down is dropped silently. A failed opening is swallowed too, so that
  // it leaves no unhandled rejection.
  const openPage = (page: string) => void (isWebAddress(page) && openWithSystem(page).catch(() => undefined));
  return <ConnectWidget url={url} onLoadUrlInBrowser={openPage} {...callbacks} />;
}
