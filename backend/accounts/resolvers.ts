import { sum } from 'es-toolkit';
import type { Context, Scope } from '../frame/context.ts';
import type { Resolvers } from '../frame/feature.ts';
import { requiredText } from '../frame/input.ts';
import { shared } from '../frame/loaders.ts';
import { fromCents } from '../frame/money.ts';
import type {
  AccountFilters,
  MutationCreateManualAccountArgs,
  MutationDeleteAccountLogoArgs,
  MutationSetAccountLogoArgs,
  MutationUndeleteAccountArgs,
  MutationUpdateAccountArgs,
  MutationUpdateAccountGroupOrderArgs,
  MutationUpdateAccountOrderArgs,
  MutationUpdateAccountsArgs,
  QueryAccountsArgs,
  QueryAggregateSnapshotsArgs,
  QueryHasAccountsArgs,
} from '../generated/resolvers.ts';
import { readHousehold } from '../household/members.ts';
import { updatePreferences } from '../household/preferences.ts';
import { accountFields } from './accountFields.ts';
import { ACCOUNT_TYPES } from './accountTypes.ts';
import { listAccounts, loadAccount, toCounted } from './accounts.ts';
import { createManualAccount, deleteAccount, moveAccount, restoreAccount, setLogo, updateAccount } from './editing.ts';
import { readAggregateSnapshots, readDisplayCents, readSnapshotsByType } from './netWorth.ts';

interface ById {
  id: string;
}

async function summarizeByType(scope: Scope, filters: AccountFilters | null | undefined) {
  const byType = Map.groupBy(await listAccounts(scope, filters), ({ type }) => type);
  return Promise.all(
    ACCOUNT_TYPES.filter(({ name }) => byType.has(name)).map(async (type) => {
      const accounts = byType.get(type.name) ?? [];
      const balances = await Promise.all(toCounted(scope, accounts).map((account) => readDisplayCents(scope, account)));
      const totalDisplayBalance = fromCents(sum(balances));
      return {
        type,
        accounts,
        totalDisplayBalance,
        isAsset: type.group === 'asset',
        isLiability: type.group !== 'asset',
      };
    }),
  );
}

const listOfBusiness = ({ id }: ById, _: unknown, context: Context) =>
  listAccounts(context, { businessEntitySet: { businessEntityIds: [id] } });

export const resolvers = {
  Query: {
    async account(_: unknown, { id }: ById, context: Context) {
      const account = await loadAccount(context, id);
      return account?.deletedAt ? null : account;
    },
    accounts: (_: unknown, { filters }: QueryAccountsArgs, context: Context) => listAccounts(context, filters),
    hasAccounts: async (_: unknown, { onlySynced }: QueryHasAccountsArgs, context: Context) =>
      (await listAccounts(context, { includeManual: !onlySynced })).length > 0,
    accountTypes: () => ACCOUNT_TYPES,
    accountTypeSummaries: (_: unknown, { filters }: QueryAccountsArgs, context: Context) =>
      summarizeByType(context, filters),
    aggregateSnapshots: shared((scope, { filters }: QueryAggregateSnapshotsArgs) =>
      readAggregateSnapshots(scope, filters ?? {}),
    ),
    snapshotsByAccountType: shared(readSnapshotsByType),
  },

  Mutation: {
    createManualAccount: async (_: unknown, { input }: MutationCreateManualAccountArgs, context: Context) => ({
      account: await createManualAccount(context, input),
    }),
    updateAccount: async (_: unknown, { input }: MutationUpdateAccountArgs, context: Context) => ({
      account: await updateAccount(context, input),
    }),
    async updateAccounts(_: unknown, { input: inputs }: MutationUpdateAccountsArgs, context: Context) {
      const accounts = [];
      for (const input of inputs) accounts.push(await updateAccount(context, input));
      return { accounts };
    },
    async deleteAccount(_: unknown, { id }: ById, context: Context) {
      await deleteAccount(context, id);
      return { deleted: true };
    },
    async undeleteAccount(_: unknown, { input }: MutationUndeleteAccountArgs, context: Context) {
      await restoreAccount(context, input.id);
      return { undeleted: true };
    },
    setAccountLogo: async (_: unknown, { input }: MutationSetAccountLogoArgs, context: Context) => ({
      account: await setLogo(context, input.accountId, input.cloudinaryPublicId),
    }),
    deleteAccountLogo: async (_: unknown, { accountId }: MutationDeleteAccountLogoArgs, context: Context) => ({
      account: await setLogo(context, accountId, null),
      success: true,
    }),
    updateAccountOrder: async (_: unknown, { input }: MutationUpdateAccountOrderArgs, context: Context) => ({
      account: await moveAccount(context, input.id, input.destinationPosition),
    }),
    async updateAccountGroupOrder(_: unknown, { input }: MutationUpdateAccountGroupOrderArgs, context: Context) {
      const titles = input.accountGroupOrder.map((title) => requiredText(title, 'accountGroupOrder'));
      await updatePreferences(context, { accountGroupOrder: [...new Set(titles)] });
      return { household: await readHousehold(context) };
    },
  },

  Account: accountFields,

  BusinessEntity: {
    accounts: listOfBusiness,
    accountsCount: async (business: ById, args: unknown, context: Context) =>
      (await listOfBusiness(business, args, context)).length,
  },
} satisfies Resolvers;
