import type { Updateable } from 'kysely';
import type { Scope } from '../frame/context.ts';
import type { Feature, References } from '../frame/feature.ts';
import type { Row, Tables } from '../frame/tables.ts';
import type { AccountFilters, UpdateAccountMutationInput } from '../generated/resolvers.ts';
import { deleteAccount } from './editing.ts';
import { resolvers } from './resolvers.ts';
import { addSampleAccounts } from './sample.ts';
import { followSampleTransactions } from './sampleBalances.ts';
import { migrations } from './tables.ts';

declare module '../frame/feature.ts' {
  interface Feature {
    /** An account has another owner or business now. Absent is what stayed. */
    onAccountReassigned?: (
      scope: Scope,
      accountId: string,
      changes: Pick<Updateable<Tables['account']>, 'ownerUserId' | 'businessEntityId'>,
    ) => Promise<void>;
    /** An account was updated: for what the input says beyond the account's own columns. */
    onAccountUpdated?: (
      scope: Scope,
      accountId: string,
      input: UpdateAccountMutationInput,
      before: Row<'account'>,
    ) => Promise<void>;
    /** An account's balance, on whatever day, or what decides how it is shown may be another now, or it was closed. */
    onAccountChanged?: (scope: Scope, accountId: string) => Promise<void>;
    /** An account was added, has ended or is back, got its first transactions, or another day since when it is held. */
    onAccountsComeOrGone?: (scope: Scope) => Promise<void>;
    /** An account is about to be deleted, or its transactions to count for less. They can still be summed up. */
    beforeAccountCleared?: (scope: Scope, accountId: string) => Promise<void>;
    /** An account is about to be deleted, and still counts. */
    beforeAccountDeleted?: (scope: Scope, accountId: string) => Promise<void>;
    /** A deleted account is back, with its transactions. */
    onAccountRestored?: (scope: Scope, accountId: string) => Promise<void>;
    /** Applies the filters of accounts that ask about this feature's records. */
    filterAccounts?: (scope: Scope, accounts: Row<'account'>[], filters: AccountFilters) => Promise<Row<'account'>[]>;
  }
  interface ReferencesTo {
    account?: References;
  }
  interface Sample {
    /** Absent for as many as such a household would have. */
    accounts?: number;
  }
}

export const accounts: Feature = {
  name: 'accounts',
  migrations,
  topics: {
    account: ['accounts', 'transactions', 'investments', 'goals'],
    balanceHistory: ['accounts', 'investments', 'goals'],
  },
  resolvers,
  takesBack: { createManualAccount: deleteAccount },
  flags: {
    'feat-account-credit_limit-web_mobile': { treatment: 'on' },
    'exp-milestone-sharing-mobile': { treatment: 'VA' },
  },
  addSample: addSampleAccounts,
  finishSample: followSampleTransactions,
};
