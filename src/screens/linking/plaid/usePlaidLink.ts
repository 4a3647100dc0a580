import { IS_LAX_PLAID_CONNECTION_ISSUE_DETECTION_ON } from '@common/constants/accounts';
import { PLAID_EVENT_NAMES } from '@common/constants/linkingAnalytics';
import { GENERAL_ERROR_MESSAGE } from '@common/copy/general';
import { track } from '@/lib/analytics/analytics';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { captureException } from '@/lib/errors/errorService';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import type { PlaidLinkHandlers } from '@/platform/plaidLink';
import { mapPlaidMetadata, toPlaidMetadata, type PlaidMetadata } from './plaidMetadata';
import { usePlaidLinkToken } from './usePlaidLinkToken';
import { usePlaidSession } from './usePlaidSession';

const WRONG_LOGIN = 'INVALID_CREDENTIALS';

interface PlaidLinkOptions {
  /** Repairs this connection instead of making a new one. */
  credentialId?: string;
  onReconnected?: () => void;
  onSuccess?: (metadata: PlaidMetadata) => void;
  /** Wrong credentials are no issue of the connection. */
  onError?: (isConnectivityIssue: boolean) => void;
  /** Comes last, after every end but a success. */
  onExit?: () => void;
}

const isTracked = (name: string): name is keyof typeof PLAID_EVENT_NAMES => name in PLAID_EVENT_NAMES;

/** `[open]`. Without a token, `open` asks for one first. */
export function usePlaidLink({ credentialId, onReconnected, onSuccess, onError, onExit }: PlaidLinkOptions = {}) {
  const [createLinkToken] = usePlaidLinkToken();
  const openSession = usePlaidSession();

  const handleSuccess = useStableCallback<Parameters<PlaidLinkHandlers['onSuccess']>, void>((success) =>
    credentialId ? onReconnected?.() : onSuccess?.(toPlaidMetadata(success)),
  );

  const handleExit = useStableCallback<Parameters<PlaidLinkHandlers['onExit']>, void>(({ error, metadata }) => {
    track(PLAID_EVENT_NAMES.EXIT, mapPlaidMetadata(metadata));
    const code = error?.errorCode;
    if (code === 'ITEM_NO_ERROR' && credentialId) onReconnected?.();
    else if (code === 'INVALID_FIELD') void open();
    else if (code) onError?.(IS_LAX_PLAID_CONNECTION_ISSUE_DETECTION_ON || code !== WRONG_LOGIN);
    onExit?.();
  });

  const handleEvent = useStableCallback<Parameters<PlaidLinkHandlers['onEvent']>, void>(({ eventName, metadata }) => {
    if (isTracked(eventName)) track(PLAID_EVENT_NAMES[eventName], mapPlaidMetadata(metadata));
    const code = metadata?.errorCode;
    if (eventName === 'ERROR' && code) onError?.(code !== WRONG_LOGIN);
  });

  const open = useStableCallback(async (token?: string) => {
    try {
      const linkToken = token ?? (await createLinkToken({ credentialId }));
      await openSession(linkToken, { onSuccess: handleSuccess, onExit: handleExit, onEvent: handleEvent });
    } catch (cause) {
      captureException(new Error('Error creating link token', { cause }));
      alertFailedWrite(cause, { title: GENERAL_ERROR_MESSAGE });
      onExit?.();
    }
  });

  return [open] as const;
}
