/*
 * Turns what a provider's linking flow brought back into new accounts and resolves to their ids.
 * The hook sets up the writes on each render, and the function it returns picks one path by
 * dataProvider, so the caller needs no knowledge of the provider. Plaid and Coinbase send on what
 * the flow returned, while Finicity and MX send an empty input and read the accounts out of the
 * credentials in the answer. FinanceKit runs a sync instead of a write. A failure that is awaited
 * rejects the promise, and the caller has to handle it.
 */
import { DateTime } from 'luxon';
import { AppleFinanceKitSyncInitiator } from '@common/constants/appleCard';
import type { Maybe } from '@common/lib/guards';
import { DataProviderLegacy } from '@common/generated/graphql';
import { gql } from '@/lib/graphQl/gql';
import { useWrite } from '@/lib/graphQl/useWrite';
import { FinanceKitSync } from '@/platform/financeKitSync';
import { getCoinbaseRedirectUri, useCoinbaseClientConfig } from '../coinbase/coinbaseConfig';
import { CREATE_FINICITY_CREDENTIALS_MUTATION } from '../finicity/documents';
import { CREATE_MX_CREDENTIALS_MUTATION } from '../mx/documents';
import type { PlaidMetadata } from '../plaid/plaidMetadata';
import { useCreateAccountsFromPlaidToken } from '../plaid/useCreateAccountsFromPlaidToken';

export const CREATE_COINBASE_ACCOUNT = gql(`
  mutation Mobile_CreateCoinbaseAccount($input: CreateCoinbaseAccountInput!) {
    createCoinbaseAccount(input: $input) {
      account {
        id
        displayName
      }
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

const INITIAL_SYNC_DAYS = 30;

/** What a provider's flow has brought. */
export interface LinkResult {
  dataProvider: DataProviderLegacy;
  plaidMetadata?: PlaidMetadata;
  coinbaseCode?: string;
  coinbaseCodeVerifier?: string;
  coinbaseClientId?: string;
}

type Credentials = Maybe<readonly { accounts?: Maybe<readonly { id: string }[]> }[]>;

/**
 * Missing credentials or accounts count as empty: one credential with two accounts and another
 * with null give two ids.
 */
const collectIds = (credentials: Credentials) =>
  (credentials ?? []).flatMap(({ accounts }) => (accounts ?? []).map(({ id }) => id));

async function syncFinanceKit() {
  // Only the date is kept, without a time: 30 days back from March 31 is March 1.
  const since = DateTime.now().minus({ days: INITIAL_SYNC_DAYS }).toISODate();
  // Awaited, so that a failure of this short sync fails the whole exchange. The one after it is
  // neither awaited nor able to reject.
  await FinanceKitSync.performSync(AppleFinanceKitSyncInitiator.UserInitialSync, since);
  // The older history may take long, and the app can be used meanwhile.
  FinanceKitSync.performSync(AppleFinanceKitSyncInitiator.UserHistoricalSync).catch(() => undefined);
  // The sync yields no ids here, so an empty list doesn't mean that it failed.
  return [];
}

/** Gives a function that hands a flow's result to the server. It resolves to the ids of the new accounts. */
export function useExchange({ dataProvider, plaidMetadata, ...coinbase }: LinkResult) {
  // Hooks have to run in the same order on every render, so they stand here and not in the cases
  // of the switch.
  const createFromPlaid = useCreateAccountsFromPlaidToken();
  const createFromFinicity = useWrite(CREATE_FINICITY_CREDENTIALS_MUTATION, { repeatsWhenLost: true });
  const createFromMX = useWrite(CREATE_MX_CREDENTIALS_MUTATION, { repeatsWhenLost: true });
  const createFromCoinbase = useWrite(CREATE_COINBASE_ACCOUNT, { repeatsWhenLost: true });
  const { clientId, iosRedirectUri } = useCoinbaseClientConfig();

  return async (): Promise<string[]> => {
    switch (dataProvider) {
      case DataProviderLegacy.PLAID: {
        const { accounts } = await createFromPlaid({
          publicToken: plaidMetadata?.public_token ?? '',
          plaidInstitutionId: plaidMetadata?.institution?.institution_id ?? '',
          plaidInstitutionName: plaidMetadata?.institution?.name ?? '',
          linkSessionId: plaidMetadata?.link_session_id ?? '',
        });
        return (accounts ?? []).map(({ id }) => id);
      }
      case DataProviderLegacy.FINICITY:
        return collectIds((await createFromFinicity({})).credentials);
      case DataProviderLegacy.MX:
        return collectIds((await createFromMX({})).credentials);
      case DataProviderLegacy.COINBASE: {
        // By OAuth's rules the redirect URI and the client id have to be those with which the code
        // was asked for. The flow's own client id therefore goes before the configured one.
        const { account } = await createFromCoinbase({
          input: {
            code: coinbase.coinbaseCode,
            redirectUri: getCoinbaseRedirectUri(iosRedirectUri),
            codeVerifier: coinbase.coinbaseCodeVerifier,
            clientId: coinbase.coinbaseClientId ?? clientId,
          },
        });
        return account ? [account.id] : [];
      }
      case DataProviderLegacy.APPLE_FINANCE_KIT:
        return syncFinanceKit();
      default:
        // Thrown inside an async function, so the caller sees a rejected promise.
        throw new Error(`Nothing links through ${dataProvider}.`);
    }
  };
}
