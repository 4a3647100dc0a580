/*
 * Runs a Plaid session from its token to its end and sorts what happens into analytics and the
 * caller's callbacks. The returned function takes a token or fetches one, then hands it to the
 * session along with the handlers for success, exit and events. A credentialId turns the same path
 * into a repair, which changes who hears of a success and what starting again means.
 */
import { IS_LAX_PLAID_CONNECTION_ISSUE_DETECTION_ON } from '@common/constants/accounts';
import { PLAID_EVENT_NAMES } from '@common/constants/linkingAnalytics';
import { GENERAL_ERROR_MESSAGE } from '@common/copy/general';
import { track } from '@/lib/analytics/analytics';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { captureException } from '@/lib/errors/errorService';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import type { PlaidLinkHandlers } from '@/platform/plaidLink';
import { isWeb } from '@/platform/device';
import { getStandInForPlaid } from '../standIn/standInAddresses';
import { offerToLookAgain, type OpenAgain } from './nothingConnected';
import { mapPlaidMetadata, toPlaidMetadata, type PlaidMetadata } from './plaidMetadata';
import { usePlaidLinkToken } from './usePlaidLinkToken';
import { usePlaidSession } from './usePlaidSession';

const WRONG_LOGIN = 'INVALID_CREDENTIALS';

interface PlaidLinkOptions {
  /** Repairs this connection instead of making a new one. */
  credentialId?: string;
  onReconnected?: () => void;
  /**
   * Runs for a new connection only; with a credentialId, onReconnected is called in its place.
   */
  onSuccess?: (metadata: PlaidMetadata) => void;
  /** Wrong credentials are no issue of the connection. */
  onError?: (isConnectivityIssue: boolean) => void;
  /** Comes last, after every end but a success. */
  onExit?: () => void;
  /** A new connection is tried once more, instead of its end. */
  onAgain?: OpenAgain;
}

type Exit = Parameters<PlaidLinkHandlers['onExit']>[0];

/**
 * Events without an entry in the table go untracked, and the narrowed type lets the others index
 * it.
 */
const isTracked = (name: string): name is keyof typeof PLAID_EVENT_NAMES => name in PLAID_EVENT_NAMES;

/** `[open]`. Without a token, `open` asks for one first. */
export function usePlaidLink({
  credentialId,
  onReconnected,
  onSuccess,
  onError,
  onExit,
  onAgain,
}: PlaidLinkOptions = {}) {
  const [createLinkToken] = usePlaidLinkToken();
  const openSession = usePlaidSession();

  // A repaired connection exists already, so its token needs no exchange and the metadata isn't
  // handed on.
  const handleSuccess = useStableCallback<Parameters<PlaidLinkHandlers['onSuccess']>, void>((success) =>
    credentialId ? onReconnected?.() : onSuccess?.(toPlaidMetadata(success)),
  );

  const handleExit = useStableCallback((token: string, { error, metadata }: Exit) => {
    track(PLAID_EVENT_NAMES.EXIT, mapPlaidMetadata(metadata));
    const code = error?.errorCode;
    // ITEM_NO_ERROR on a repair means that the connection works as it is, so this exit counts as a
    // reconnection.
    if (code === 'ITEM_NO_ERROR' && credentialId) onReconnected?.();
    else if (code === 'INVALID_FIELD') void open();
    else if (code) onError?.(IS_LAX_PLAID_CONNECTION_ISSUE_DETECTION_ON || code !== WRONG_LOGIN);
    // In a browser, the page that leads to Plaid offers it.
    const canLookAgain = onAgain && !isWeb && !getStandInForPlaid(token) && code !== 'INVALID_FIELD';
    // Here onExit becomes the Cancel action of the offer. Choosing a kind of account calls onAgain
    // and leaves onExit uncalled.
    if (canLookAgain) offerToLookAgain(onAgain, onExit);
    else onExit?.();
  });

  // Events come while the session is still open, so onError can run here and once more on exit. A
  // caller has to bear repeated calls.
  const handleEvent = useStableCallback<Parameters<PlaidLinkHandlers['onEvent']>, void>(({ eventName, metadata }) => {
    if (isTracked(eventName)) track(PLAID_EVENT_NAMES[eventName], mapPlaidMetadata(metadata));
    const code = metadata?.errorCode;
    if (eventName === 'ERROR' && code) onError?.(code !== WRONG_LOGIN);
  });

  const open = useStableCallback(async (token?: string) => {
    try {
      const linkToken = token ?? (await createLinkToken({ credentialId }));
      await openSession(linkToken, {
        onSuccess: handleSuccess,
        onExit: (exit) => handleExit(linkToken, exit),
        onEvent: handleEvent,
        // A repair starts over with a fresh token for the same connection and drops the focus,
        // which has a use only in a new one.
        onAgain: (focus) => (credentialId ? void open() : onAgain?.(focus)),
        isRepair: !!credentialId,
      });
    } catch (cause) {
      // A failed token request and a session that rejects both land here. The alert is raised
      // first, then onExit tells the caller that the flow is over.
      captureException(new Error('Error creating link token', { cause }));
      alertFailedWrite(cause, { title: GENERAL_ERROR_MESSAGE });
      onExit?.();
    }
  });

  return [open] as const;
}
