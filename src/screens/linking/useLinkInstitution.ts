/*
 * Takes a person from a chosen institution to the screen of the provider that can connect it. A
 * start records a fresh attempt, fetches a token or an address where the provider needs one, and
 * opens the provider's screen with callbacks. Those callbacks come back later and read the attempt
 * from a ref: a success goes on to the check for duplicates, and an exit is told to the caller
 * with or without metadata for a backup. The attempt must therefore be in place before the
 * provider opens.
 */
import { useApolloClient } from '@apollo/client/react';
import { noop } from 'es-toolkit';
import { useRef, useState } from 'react';
import { AccountTypeName } from '@common/constants/accounts';
import { ConnectEventNames } from '@common/constants/linkingAnalytics';
import { APPLE_CARD } from '@common/copy/institution';
import { DataProviderLegacy } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import type { PlaidFocus } from '@common/rules/signals';
import { track } from '@/lib/analytics/analytics';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useUnmount } from '@/lib/hooks/useUnmount';
import { useNavigation } from '@/navigation/useNavigation';
import { showAlert } from '@/platform/alert';
import { isAndroid, isIpad, isWeb } from '@/platform/device';
import { GET_HAS_SYNCED_ACCOUNTS } from '@/screens/accounts/shared/documents';
import { ManualAccountCreationScreenRoute } from '@/screens/accounts/routes';
import { getInstitutionDataProviders } from '@/screens/institutions/dataProviders';
import { ZillowPropertySearchScreenRoute } from '@/screens/linkedValues/routes';
import { useCoinbaseClientConfig } from './coinbase/coinbaseConfig';
import { useCoinbaseOAuth } from './coinbase/useCoinbaseOAuth';
import { isFallbackMetadataValid, type FallbackMetadata } from './fallback/fallbackMetadata';
import { useFinicityConnectUrl } from './finicity/useFinicityConnectUrl';
import type { LinkableInstitution } from './linkableInstitution';
import { useMXConnectUrl } from './mx/useMXConnectUrl';
import type { OpenAgain } from './plaid/nothingConnected';
import { usePlaidLink } from './plaid/usePlaidLink';
import { usePlaidLinkToken } from './plaid/usePlaidLinkToken';
import {
  AddAccountCheckDuplicatesScreenRoute,
  FinicityConnectScreenRoute,
  LinkLoadingScreenRoute,
  MXConnectScreenRoute,
} from './routes';
import type { LinkResult } from './result/useExchange';

/**
 * Stands in when a caller gives no `onError`. A caller's own handler replaces this alert and has
 * to tell the person itself.
 */
export function defaultErrorHandler(error: unknown) {
  alertFailedWrite(error, { title: 'Sorry, an error occurred. Please try again.' });
}

interface Options {
  /** The connection couldn't be opened. */
  onError?: (error: unknown) => void;
  /** The person left after trouble with the connection. */
  onExitWithMetadata?: (metadata: FallbackMetadata) => void;
  /** The person left for any other reason. */
  onExit?: () => void;
}

/**
 * Lives in a ref, because screens that are already open report into it and no render depends on
 * it. A start by data provider alone sets neither `metadata` nor `openAgain`, as there is no
 * institution to describe or reopen.
 */
interface Attempt {
  hasConnectivityIssue: boolean;
  metadata?: FallbackMetadata;
  openAgain?: OpenAgain;
}

/** Starts the connection to an institution with the right provider, and asks before a success adds what is there already. */
export function useLinkInstitution({ onError = defaultErrorHandler, onExitWithMetadata, onExit }: Options = {}) {
  const client = useApolloClient();
  const { push, showModal, navigateToRouteName } = useNavigation();
  const [loadingInstitutionId, setLoadingInstitutionId] = useState<string>();
  const attempt = useRef<Attempt>({ hasConnectivityIssue: false });
  // A provider's page that opened after its caller has closed would lead nowhere.
  const isClosed = useRef(false);
  useUnmount(() => (isClosed.current = true));

  // `usePlaidLink` gets this setter itself and can also take an earlier yes back. Finicity and MX
  // get `onConnectivityError`, which can only set it.
  const setConnectivityIssue = (hasConnectivityIssue: boolean) => {
    attempt.current.hasConnectivityIssue = hasConnectivityIssue;
  };
  const onConnectivityError = () => setConnectivityIssue(true);
  // Decides when the person leaves, not when the trouble happens, and calls just one of the two
  // callbacks. Trouble without valid metadata counts as a plain exit, since no backup could be
  // offered from it.
  const onExitConnection = useStableCallback(() => {
    const { hasConnectivityIssue, metadata } = attempt.current;
    if (hasConnectivityIssue && isFallbackMetadataValid(metadata)) onExitWithMetadata?.(metadata);
    else onExit?.();
  });

  // Successes of Plaid, Finicity, MX and Coinbase meet here. Nothing is added at this point: the
  // result travels on to the screen that looks for duplicates.
  const goOn = (result: LinkResult) => push(AddAccountCheckDuplicatesScreenRoute, result);

  const createFinicityUrl = useFinicityConnectUrl();
  const createMXUrl = useMXConnectUrl();
  const [createLinkToken] = usePlaidLinkToken();
  const [openPlaidLink] = usePlaidLink({
    onSuccess: (plaidMetadata) => goOn({ dataProvider: DataProviderLegacy.PLAID, plaidMetadata }),
    onError: setConnectivityIssue,
    onExit: onExitConnection,
    // Looked up at the time of the call, so it reopens the institution of the current attempt.
    // There is none when `openPlaidLink` was called from outside before any institution was
    // started.
    onAgain: (focus) => attempt.current.openAgain?.(focus),
  });

  const { clientId: coinbaseClientId, iosRedirectUri } = useCoinbaseClientConfig();
  const { openCoinbaseAuth } = useCoinbaseOAuth({
    clientId: coinbaseClientId,
    iosRedirectUri,
    // The code and its verifier come from one authorization of this client, so the client id has
    // to travel with them.
    onSuccess: (coinbaseCode, coinbaseCodeVerifier) =>
      goOn({
        dataProvider: DataProviderLegacy.COINBASE,
        coinbaseCode,
        coinbaseCodeVerifier,
        coinbaseClientId,
      }),
  });

  async function openFinicityConnect(finicityInstitutionId?: string) {
    const connectUrl = await createFinicityUrl(finicityInstitutionId ? { finicityInstitutionId } : {});
    // The caller may have closed while the address was on its way, and a modal would then open
    // over some other screen.
    if (isClosed.current) return;
    showModal(FinicityConnectScreenRoute, {
      connectUrl,
      onSuccess: () => goOn({ dataProvider: DataProviderLegacy.FINICITY }),
      onConnectivityError,
      onExit: onExitConnection,
    });
  }

  async function openMXConnect(mxInstitutionId?: string) {
    push(MXConnectScreenRoute, {
      connectUrl: await createMXUrl(mxInstitutionId),
      onSuccess: () => goOn({ dataProvider: DataProviderLegacy.MX }),
      onConnectivityError,
      onExit: onExitConnection,
    });
  }

  // The web is checked first, so a browser gets the guide whatever device it runs on. An iPad or
  // Android device gets an alert, and what remains goes to the FinanceKit introduction.
  function openAppleCard() {
    if (isWeb) navigateToRouteName('AppleCardHowToScreen', { intent: { createAccount: true } });
    else if (isIpad || isAndroid) showAlert(APPLE_CARD.IPHONE_REQUIRED.TITLE, APPLE_CARD.IPHONE_REQUIRED.DESCRIPTION);
    else navigateToRouteName('AppleFinanceKitIntroScreen');
  }

  // Links nothing: the property that was picked fills in the form for a manual account. It is
  // spread last, so its own fields win over the two defaults before it.
  const openPropertySearch = () =>
    push(ZillowPropertySearchScreenRoute, {
      onItemSelect: (property) =>
        push(ManualAccountCreationScreenRoute, {
          headerTitle: 'real estate',
          accountType: AccountTypeName.REAL_ESTATE,
          ...property,
        }),
    });

  // Plaid is the last resort and has no condition of its own. An institution that prefers Finicity
  // but has no `finicityInstitutionId` fails the first check, matches none of the others and gets
  // a Plaid token; the same goes for a null provider. `focus` matters to Plaid alone. Failures
  // aren't caught here, so callers have to await the result inside their own `try`.
  async function openProvider(
    provider: Maybe<DataProviderLegacy>,
    institution: LinkableInstitution,
    focus?: PlaidFocus,
  ) {
    const { finicityInstitutionId, mxInstitutionId, plaidInstitutionId } = institution;
    if (provider === DataProviderLegacy.FINICITY && finicityInstitutionId) {
      return openFinicityConnect(finicityInstitutionId);
    }
    if (provider === DataProviderLegacy.MX && mxInstitutionId) return openMXConnect(mxInstitutionId);
    if (provider === DataProviderLegacy.APPLE_FINANCE_KIT || provider === DataProviderLegacy.APPLE_CARD) {
      return openAppleCard();
    }
    if (provider === DataProviderLegacy.ZILLOW) return openPropertySearch();
    if (provider === DataProviderLegacy.COINBASE) return openCoinbaseAuth();
    const linkToken = await createLinkToken({
      plaidInstitutionId: plaidInstitutionId ?? null,
      linkCustomizationName: focus,
    });
    // Checked after the wait for the token, as the caller can close during it.
    if (!isClosed.current) await openPlaidLink(linkToken);
  }

  /** What an earlier attempt went through says nothing about this one. */
  function startAfresh(next: Omit<Attempt, 'hasConnectivityIssue'> = {}) {
    // A new object, not just a cleared flag, so the former institution's metadata and `openAgain`
    // go as well. The two requests below run alongside: nobody awaits them and their failures are
    // swallowed, so they can neither delay nor break the opening.
    attempt.current = { hasConnectivityIssue: false, ...next };
    // The link turns this into a yes, and the last screen asks whether it was one before.
    client.query({ query: GET_HAS_SYNCED_ACCOUNTS, fetchPolicy: 'network-only' }).catch(noop);
    // Once a bank has said yes, nothing should wait for code.
    void LinkLoadingScreenRoute.preload?.().catch(noop);
  }

  async function openLinkFlowForInstitution(
    institution: LinkableInstitution,
    dataProvider?: Maybe<DataProviderLegacy>,
    focus?: PlaidFocus,
  ) {
    // A provider chosen by hand wins; null and undefined both fall back to the preferred one.
    const provider = dataProvider ?? institution.preferredDataProvider;
    const { id: institutionId, name: institutionName } = institution;
    setLoadingInstitutionId(institutionId);
    track(ConnectEventNames.ConnectInstitutionSelected, {
      institution_id: institutionId,
      institution_name: institutionName,
      data_provider: provider,
    });
    track(ConnectEventNames.LinkModalClicked, { source: 'link-institution', dataProvider: provider });
    // Has to come before `openProvider`, whose callbacks read the attempt.
    startAfresh({
      metadata: {
        ...getInstitutionDataProviders(institution, provider),
        currentDataProvider: provider,
        institutionName,
        institutionId,
      },
      // Passes on the `dataProvider` argument as it came and changes just the focus. It is a full
      // new start, with its own tracking, loading state and attempt.
      openAgain: (next) => void openLinkFlowForInstitution(institution, dataProvider, next),
    });
    try {
      await openProvider(provider, institution, focus);
    } catch (error) {
      onError(error);
    } finally {
      // Runs after a failure too, so the row can't stay stuck. It marks the end of opening, not of
      // linking: the person may still be at the provider's screen.
      setLoadingInstitutionId(undefined);
    }
  }

  // Opens Finicity or MX without an institution, so no id is sent and no row shows as loading. For
  // other providers it tracks the choice and resets the attempt, but opens nothing.
  async function openLinkFlowForDataProvider(dataProvider: DataProviderLegacy) {
    track(ConnectEventNames.ConnectByDataProviderSelected, { data_provider: dataProvider });
    track(ConnectEventNames.LinkModalClicked, { source: 'link-institution', dataProvider });
    startAfresh();
    try {
      if (dataProvider === DataProviderLegacy.FINICITY) await openFinicityConnect();
      else if (dataProvider === DataProviderLegacy.MX) await openMXConnect();
    } catch (error) {
      onError(error);
    }
  }

  // `openPlaidLink` goes out as it is. Calling it directly starts no new attempt, so an exit is
  // judged by the one that is current.
  return {
    openLinkFlowForInstitution: useStableCallback(openLinkFlowForInstitution),
    openLinkFlowForDataProvider: useStableCallback(openLinkFlowForDataProvider),
    loadingInstitutionId,
    openPlaidLink,
  };
}
