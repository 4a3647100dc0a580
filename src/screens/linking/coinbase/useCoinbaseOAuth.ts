import { CoinbaseEventNames } from '@common/constants/linkingAnalytics';
import { track } from '@/lib/analytics/analytics';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useNavigation } from '@/navigation/useNavigation';
import type { Authorization } from '@/platform/authorization';
import { StandInScreenRoute } from '../routes';
import { checkReachable, isStandIn } from '../standIn/standInAddresses';
import { COINBASE_AUTH_URL, COINBASE_SCOPES, getCoinbaseClientId, getCoinbaseRedirectUri } from './coinbaseConfig';

interface Client {
  clientId?: string;
  iosRedirectUri?: string;
}

/** Gives a function that asks for a code. It resolves to nothing when the person refuses, and rejects when it fails. */
export function useCoinbaseAuthorization({ clientId = getCoinbaseClientId(), iosRedirectUri }: Client) {
  const { showModal } = useNavigation();

  const showStandIn = (url: string) =>
    new Promise<string | undefined>((resolve) => {
      showModal(StandInScreenRoute, {
        url,
        provider: 'coinbase',
        endsWith: ['redirect'],
        onMessage: ({ type, url: returnUrl }) => type === 'redirect' && resolve(String(returnUrl)),
        onLeave: () => resolve(undefined),
      });
    });

  return useStableCallback(async (): Promise<Authorization | undefined> => {
    track(CoinbaseEventNames.Opened);
    // Loaded at first use, with the library behind it.
    const { createAuthorization } = await import('@/platform/authorization');
    const request = await createAuthorization({
      authorizationEndpoint: checkReachable(COINBASE_AUTH_URL),
      clientId,
      redirectUri: getCoinbaseRedirectUri(iosRedirectUri),
      scopes: COINBASE_SCOPES,
      extraParams: { account: 'all' },
    });
    if (!isStandIn(request.url)) return request.prompt();
    const returnUrl = await showStandIn(request.url);
    return returnUrl === undefined ? undefined : request.readReturnUrl(returnUrl);
  });
}

interface Options extends Client {
  onSuccess: (code: string, codeVerifier: string) => void;
}

/** Links through Coinbase. A refusal or a failure ends the attempt without a word: its page has told the person. */
export function useCoinbaseOAuth({ onSuccess, ...client }: Options) {
  const authorize = useCoinbaseAuthorization(client);
  return {
    openCoinbaseAuth: useStableCallback(async () => {
      const answer = await authorize().catch(() => undefined);
      if (answer) onSuccess(answer.code, answer.codeVerifier);
    }),
  };
}
