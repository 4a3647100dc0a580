/*
 * Trades the public token of a finished Plaid session for accounts on the server and folds those
 * into the cached account list, so that whatever reads the list has them without asking again.
 */
import { uniqBy } from 'es-toolkit';
import { gql } from '@/lib/graphQl/gql';
import { useWrite } from '@/lib/graphQl/useWrite';
import { GET_ACCOUNTS } from '@/screens/accounts/shared/documents';

export const CREATE_ACCOUNTS_FROM_PLAID_TOKEN = gql(`
  mutation Common_CreateAccountsFromPlaidToken(
    $publicToken: String!
    $plaidInstitutionId: String!
    $plaidInstitutionName: String!
    $linkSessionId: String!
  ) {
    createAccountsFromPlaidToken(
      publicToken: $publicToken
      plaidInstitutionId: $plaidInstitutionId
      plaidInstitutionName: $plaidInstitutionName
      linkSessionId: $linkSessionId
    ) {
      accounts {
        id
        ...AccountFields
      }
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

/** Exchanges the token of a Plaid session for its accounts. A refusal leaves the list of accounts as it was. */
export const useCreateAccountsFromPlaidToken = () =>
  useWrite(CREATE_ACCOUNTS_FROM_PLAID_TOKEN, {
    repeatsWhenLost: true,
    // uniqBy keeps the first of two entries with one id, so a repeated answer adds nothing: [a, b]
    // joined with [b, c] gives [a, b, c]. A list that was never loaded stays unset, since the new
    // accounts alone would pass for the whole of it.
    update: (cache, { accounts }) =>
      cache.updateQuery({ query: GET_ACCOUNTS }, (list) =>
        list && accounts
          ? { ...list, accounts: uniqBy([...(list.accounts ?? []), ...accounts], ({ id }) => id) }
          : list,
      ),
  });
