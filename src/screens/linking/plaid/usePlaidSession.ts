import { useNavigation } from '@/navigation/useNavigation';
import { isWeb } from '@/platform/device';
import { openPlaidLink, type PlaidLinkHandlers } from '@/platform/plaidLink';
import { HostedLinkScreenRoute, StandInScreenRoute } from '../routes';
import { getStandInForPlaid } from '../standIn/standInAddresses';
import type { OpenAgain } from './nothingConnected';
import type { StandInMessage } from '../standIn/StandInPage';

/** The stand-in's messages carry the same records as the library's callbacks. */
function passOn(message: StandInMessage, { onSuccess, onExit, onEvent }: PlaidLinkHandlers) {
  const record = message as unknown;
  if (message.type === 'success') onSuccess(record as Parameters<typeof onSuccess>[0]);
  else if (message.type === 'exit') onExit(record as Parameters<typeof onExit>[0]);
  else if (message.type === 'event') onEvent(record as Parameters<typeof onEvent>[0]);
}

interface Session extends PlaidLinkHandlers {
  onAgain: OpenAgain;
  isRepair: boolean;
}

/** Opens Plaid's component or page, or the page that stands in for it. */
export function usePlaidSession() {
  const { showModal } = useNavigation();
  return async (token: string, handlers: Session) => {
    const url = getStandInForPlaid(token);
    // A browser has no component of Plaid's, but a page.
    if (!url && isWeb) return showModal(HostedLinkScreenRoute, { linkToken: token, ...handlers });
    if (!url) return openPlaidLink(token, handlers);
    showModal(StandInScreenRoute, {
      url,
      provider: 'plaid',
      endsWith: ['success', 'exit'],
      onMessage: (message) => passOn(message, handlers),
      onLeave: () => handlers.onExit({}),
    });
  };
}
