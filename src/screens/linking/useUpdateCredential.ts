/*
 * Reconnects a credential that already exists, in two stages. `openDataProvider` sends the person
 * to the provider, and `finish` then starts the sync on the server once the provider reports
 * success. The caller hears of a repair after the second stage, because a provider's success
 * doesn't yet mean that the sync was accepted. Each stage reports and shows its own failures, so
 * callers need no error handling.
 */
import { Common_SyncCredentialAfterReconnectDocument, DataProviderLegacy } from '@common/generated/graphql';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { captureGraphQlMutationError } from '@/lib/errors/reporting';
import { gql } from '@/lib/graphQl/gql';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useNavigation } from '@/navigation/useNavigation';
import { isDataProvider } from '@/screens/institutions/institutionStatus';
import { getCoinbaseRedirectUri, useCoinbaseClientConfig } from './coinbase/coinbaseConfig';
import { useCoinbaseAuthorization } from './coinbase/useCoinbaseOAuth';
import { useFinicityFixUrl } from './finicity/useFinicityConnectUrl';
import { useMXFixUrl } from './mx/useMXConnectUrl';
import { usePlaidLink } from './plaid/usePlaidLink';
import { FinicityConnectScreenRoute, MXConnectScreenRoute } from './routes';

const FIX_COINBASE_CREDENTIAL_MUTATION = gql(`
  mutation Common_FixCoinbaseCredential($input: FixCoinbaseCredentialInput!) {
    fixCoinbaseCredential(input: $input) {
      credential {
        id
        accounts {
          id
        }
      }
      errors {
        message
      }
    }
  }
`);

interface Options {
  credentialId: string;
  /** In any letter case. */
  dataProvider: string;
  /** The connection works again, and its sync has started. */
  onReconnected?: () => void;
}

/** A new authorization at Coinbase. Resolves to whether there was one. */
function useFixCoinbase(credentialId: string) {
  const { clientId, iosRedirectUri } = useCoinbaseClientConfig();
  const authorize = useCoinbaseAuthorization({ clientId, iosRedirectUri });
  const fixCredential = useWrite(FIX_COINBASE_CREDENTIAL_MUTATION, { repeatsWhenLost: true });
  return async () => {
    // No answer means that there was no authorization. The result is then false and the credential
    // stays as it was.
    const answer = await authorize();
    if (!answer) return false;
    // OAuth expects the redirect address of the authorization again when the code is redeemed, so
    // both start from the same `iosRedirectUri`.
    const redirectUri = getCoinbaseRedirectUri(iosRedirectUri);
    await fixCredential({ input: { credentialId, clientId, redirectUri, ...answer } });
    return true;
  };
}

/** Repairs an existing connection at its data provider. Every failure is told here. */
export function useUpdateCredential({ credentialId, dataProvider, onReconnected }: Options) {
  const { showModal } = useNavigation();
  const sync = useWrite(Common_SyncCredentialAfterReconnectDocument, { repeatsWhenLost: true });
  const createFinicityUrl = useFinicityFixUrl();
  const createMXUrl = useMXFixUrl();
  const fixCoinbase = useFixCoinbase(credentialId);

  const [isSyncing, finish] = useLoading(async () => {
    try {
      await sync({ input: { id: credentialId } });
    } catch (error) {
      captureGraphQlMutationError(error);
      // Returns before `onReconnected`, so a refused sync doesn't count as a repair.
      return alertFailedWrite(error);
    }
    onReconnected?.();
  });
  const onSuccess = useStableCallback(() => void finish());
  // With a `credentialId` the link repairs instead of adding, and its success joins the same
  // `finish` as the others.
  const [openPlaidLink] = usePlaidLink({ credentialId, onReconnected: onSuccess });

  const [isOpening, openDataProvider] = useLoading(async () => {
    const isProvider = (provider: DataProviderLegacy) => isDataProvider(dataProvider, provider);
    try {
      if (isProvider(DataProviderLegacy.FINICITY)) {
        // The address is awaited before `showModal` is called, so a failure leads to the alert
        // below and no empty modal appears.
        showModal(FinicityConnectScreenRoute, { connectUrl: await createFinicityUrl(credentialId), onSuccess });
      } else if (isProvider(DataProviderLegacy.MX)) {
        const connectUrl = await createMXUrl(credentialId);
        showModal(MXConnectScreenRoute, { connectUrl, onSuccess, closesOnSuccess: true });
      } else if (isProvider(DataProviderLegacy.COINBASE)) {
        // Coinbase has no screen here that would call `onSuccess` later, so the sync follows
        // directly, and just when there was an authorization.
        if (await fixCoinbase()) await finish();
      } else {
        // Whatever matches none of the three names above is treated as Plaid.
        await openPlaidLink();
      }
    } catch (error) {
      captureGraphQlMutationError(error);
      alertFailedWrite(error);
    }
  });

  // Opening ends once a Finicity or MX modal is shown, and syncing begins with its success. In
  // between, while the person is at the provider, this is false.
  return { openDataProvider, isLoading: isOpening || isSyncing };
}
