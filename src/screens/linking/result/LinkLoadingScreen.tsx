/*
 * Passes a provider's result to the server while a row of steps moves on by the clock. The
 * exchange and the steps start together, for Coinbase only after a wait for its flags, and both
 * must finish before the cache is reset and the completion screen opens a second later. A failure
 * alerts and leaves the flow instead. The answer to whether accounts were linked before is held
 * from the first reply, as the link itself changes it.
 */
import { useApolloClient } from '@apollo/client/react';
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { GENERAL_ERROR_MESSAGE } from '@common/copy/general';
import { DataProviderLegacy, GetInstitutionLogoByPlaidIdDocument } from '@common/generated/graphql';
import { Screen } from '@/components/kit/layout/Screen';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { captureException } from '@/lib/errors/errorService';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useTimeoutWhen } from '@/lib/hooks/useTimeoutWhen';
import { useNavigation } from '@/navigation/useNavigation';
import { showAlert } from '@/platform/alert';
import { GET_HAS_SYNCED_ACCOUNTS } from '@/screens/accounts/shared/documents';
import { InstitutionSyncGraphic } from '@/screens/institutions/components/InstitutionSyncGraphic';
import { ProgressSteps } from '@/screens/institutions/components/ProgressSteps';
import { useCoinbaseClientConfig } from '../coinbase/coinbaseConfig';
import { LinkCompleteScreenRoute } from '../routes';
import { useExchange, type LinkResult } from './useExchange';

const STEPS = [
  'Syncing accounts',
  'Syncing transactions',
  'Updating net worth',
  'Updating spending reports',
  'Wrapping everything up',
];
const STEP_MS = 1000;
/**
 * Bounds the wait for the flags, so that flags which never arrive can't hold a Coinbase link for
 * good.
 */
const FLAG_PATIENCE_MS = 10_000;

/** What held before the link, which itself turns the answer into a yes. */
function useHadSyncedAccounts() {
  const { data } = useQuery(GET_HAS_SYNCED_ACCOUNTS, { fetchPolicy: 'cache-first' });
  const answer = data?.hasAccounts ?? undefined;
  const [first, setFirst] = useState(answer);
  // Setting state while rendering makes React render again at once, and the check for undefined
  // lets it happen only one time. A first answer of false therefore stays false when the reset
  // store later brings true.
  if (first === undefined && answer !== undefined) setFirst(answer);
  return first;
}

/** Moves on by one step a second, whatever the server does. */
function useSteps(hasStarted: boolean) {
  const [current, setCurrent] = useState(0);
  useEffect(() => {
    // The count runs from 0 to 5, where 5 means that all steps are done and no further timer is
    // set. Each change of the count runs the effect again, which sets the timer for the next step.
    if (!hasStarted || current === STEPS.length) return;
    const timer = setTimeout(() => setCurrent(current + 1), STEP_MS);
    return () => clearTimeout(timer);
  }, [hasStarted, current]);
  return current;
}

/** What is missing of an authorization at Coinbase, if anything. */
function findCoinbaseFault({ coinbaseCode, coinbaseCodeVerifier }: LinkResult) {
  // The code is looked at first, so a result that lacks both code and verifier is reported as a
  // missing code.
  if (!coinbaseCode) {
    return { message: 'Missing Coinbase code in OAuth callback', fingerprint: 'missing-coinbase-code', flow: 'oauth' };
  }
  if (coinbaseCodeVerifier) return undefined;
  return {
    message: 'Missing PKCE code_verifier in Coinbase OAuth callback',
    fingerprint: 'missing-pkce-code-verifier',
    flow: 'pkce',
  };
}

/** Hands the result of a provider's flow to the server, and can't be left meanwhile. */
export function LinkLoadingScreen(result: LinkResult) {
  const { dataProvider, plaidMetadata } = result;
  const isCoinbase = dataProvider === DataProviderLegacy.COINBASE;
  const { dismissModal, pop, push } = useNavigation();
  const client = useApolloClient();
  const exchange = useExchange(result);
  const hadSyncedAccounts = useHadSyncedAccounts();

  const plaidId = plaidMetadata?.institution?.institution_id ?? '';
  const { data, isLoadingInitialData: isLogoLoading } = useQuery(GetInstitutionLogoByPlaidIdDocument, {
    variables: { plaidId },
    skip: !plaidId,
  });
  const logo = data?.institution?.logo;

  // Coinbase needs the client that the flags name.
  const { isReady: areFlagsReady } = useCoinbaseClientConfig();
  const [isFlagWaitOver, setIsFlagWaitOver] = useState(false);
  useTimeoutWhen(isCoinbase && !areFlagsReady, FLAG_PATIENCE_MS, () => setIsFlagWaitOver(true));
  // Other providers are ready at once. Coinbase is ready when its flags are, or after ten seconds
  // without them.
  const isReady = !isCoinbase || areFlagsReady || isFlagWaitOver;

  const [hasStarted, setHasStarted] = useState(false);
  // Undefined until the exchange has succeeded; an empty list counts as success too.
  const [accountIds, setAccountIds] = useState<string[]>();
  const current = useSteps(hasStarted);

  function fail(error: unknown) {
    if (isCoinbase) {
      captureException(error, {
        fingerprint: ['coinbase-account-creation-error'],
        tags: { provider: 'coinbase', flow: 'account-creation' },
      });
    }
    alertFailedWrite(error, { title: GENERAL_ERROR_MESSAGE });
    // Apple's flow goes back by one screen, where the others close the modal.
    if (dataProvider === DataProviderLegacy.APPLE_FINANCE_KIT) pop();
    else dismissModal();
  }

  // The stable callback lets the effect below depend on isReady alone in practice, and hasStarted
  // guards against a second exchange should isReady turn false and true again. It is set before
  // the Coinbase check, so the steps start even where that check fails.
  const start = useStableCallback(() => {
    if (hasStarted) return;
    setHasStarted(true);
    // Only a head start for the next screen's code, so a failed preload is let go.
    void LinkCompleteScreenRoute.preload?.().catch(() => undefined);
    const fault = isCoinbase && findCoinbaseFault(result);
    // The fault is false for other providers and undefined for a complete Coinbase result; both go
    // on to the exchange.
    if (!fault) return void exchange().then(setAccountIds, fail);
    captureException(new Error(fault.message), {
      fingerprint: [fault.fingerprint],
      tags: { provider: 'coinbase', flow: fault.flow },
    });
    showAlert('Authentication failed', 'Please try connecting your Coinbase account again.');
    dismissModal();
  });
  useEffect(() => {
    if (isReady) start();
  }, [isReady, start]);

  // The slower of the two decides: an exchange of 2 seconds still waits for the steps until 5,
  // while one of 8 seconds keeps the finished steps on screen until then.
  const isDone = current === STEPS.length && !!accountIds;
  // What was cached before the link is out of date now. resetStore empties the cache and asks the
  // active queries again, and the push below doesn't wait for it.
  useEffect(() => {
    // Each screen shows the failure of its own reload; this one has to go on.
    if (isDone) client.resetStore().catch(() => undefined);
  }, [isDone, client]);
  // The strict comparison with false keeps an answer that never came from passing for a first
  // account.
  useTimeoutWhen(isDone, STEP_MS, () =>
    push(LinkCompleteScreenRoute, {
      institutionName: plaidMetadata?.institution?.name,
      isFirstSyncedAccount: hadSyncedAccounts === false,
      accountIds,
    }),
  );

  // The graphic is there while the logo loads and goes away if none turns out to exist.
  return (
    <Screen backgroundColor="background.primary">
      <View className="flex-1 items-center justify-center p-xl">
        {(isLogoLoading || !!logo) && <InstitutionSyncGraphic institutionLogo={logo} />}
        <ProgressSteps steps={STEPS} current={current} style={{ marginVertical: 64 }} />
        <QelSpinner />
      </View>
    </Screen>
  );
}
