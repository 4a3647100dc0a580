import type { Context } from '../frame/context.ts';
import type { Resolvers } from '../frame/feature.ts';
import { found } from '../frame/refusal.ts';
import type { Row } from '../frame/tables.ts';
import type {
  MutationCreateCoinbaseAccountArgs,
  MutationCreateFinicityConnectFixUrlArgs,
  MutationCreateFinicityConnectUrlArgs,
  MutationCreateMxConnectFixUrlArgs,
  MutationCreateMxConnectUrlArgs,
  MutationFixCoinbaseCredentialArgs,
  MutationUpdateCredentialArgs,
  QueryDuplicatesOfNewConnectionArgs,
  QueryTopInstitutionGroupByTypeArgs,
  QueryTopInstitutionGroupsArgs,
} from '../generated/resolvers.ts';
import { tellOfConnection } from '../institutions/connectionEvents.ts';
import { isWorking, loadCredential } from '../institutions/institutions.ts';
import { linkCoinbase, repairCoinbase } from './coinbase.ts';
import { exchangeVisits, listDuplicates, resumeAfterRepair } from './exchange.ts';
import { loadLastTold, loadLastUpdate, loadLinkedAccounts } from './linkedAccounts.ts';
import { openRepair, openVisit } from './sessions.ts';
import { STAND_IN_PATH } from './standInBank/routes.ts';
import { countAccounts, listTopGroups } from './topInstitutions.ts';

type Credential = Row<'credential'>;

const pageUrl = ({ baseUrl }: Context, provider: 'finicity' | 'mx', token: string, isDark?: boolean | null) =>
  `${baseUrl}${STAND_IN_PATH}/${provider}?token=${token}${isDark ? '&theme=dark' : ''}`;

export const resolvers = {
  Query: {
    duplicatesOfNewConnection: (_: unknown, { dataProvider }: QueryDuplicatesOfNewConnectionArgs, context: Context) =>
      listDuplicates(context, dataProvider),
    areInstitutionsMadeUp: (_: unknown, _args: unknown, { services }: Context) => !services.settings.plaid,
    // Company equity has no type of account here.
    equityAccountsCount: () => 0,
    topInstitutionGroups: (_: unknown, { dataProviders }: QueryTopInstitutionGroupsArgs, { services }: Context) =>
      listTopGroups(services.settings, dataProviders),
    topInstitutionGroupByType: (
      _: unknown,
      { dataProviders, topInstitutionGroupType }: QueryTopInstitutionGroupByTypeArgs,
      { services }: Context,
    ) => listTopGroups(services.settings, dataProviders).find(({ type }) => type === topInstitutionGroupType) ?? null,
  },

  Mutation: {
    createFinicityConnectUrl: async (
      _: unknown,
      { finicityInstitutionId }: MutationCreateFinicityConnectUrlArgs,
      context: Context,
    ) => ({ url: pageUrl(context, 'finicity', await openVisit(context, 'FINICITY', finicityInstitutionId)) }),
    createFinicityConnectFixUrl: async (
      _: unknown,
      { credentialId }: MutationCreateFinicityConnectFixUrlArgs,
      context: Context,
    ) => ({ url: pageUrl(context, 'finicity', await openRepair(context, 'FINICITY', credentialId)) }),
    createFinicityCredentials: async (_: unknown, _args: unknown, context: Context) => ({
      credentials: await exchangeVisits(context, 'FINICITY'),
    }),

    createMxConnectUrl: async (
      _: unknown,
      { mxInstitutionId, isDarkMode }: MutationCreateMxConnectUrlArgs,
      context: Context,
    ) => ({ url: pageUrl(context, 'mx', await openVisit(context, 'MX', mxInstitutionId), isDarkMode) }),
    createMxConnectFixUrl: async (
      _: unknown,
      { credentialId, isDarkMode }: MutationCreateMxConnectFixUrlArgs,
      context: Context,
    ) => ({ url: pageUrl(context, 'mx', await openRepair(context, 'MX', credentialId), isDarkMode) }),
    createMxCredentials: async (_: unknown, _args: unknown, context: Context) => ({
      credentials: await exchangeVisits(context, 'MX'),
    }),

    async createCoinbaseAccount(_: unknown, { input }: MutationCreateCoinbaseAccountArgs, context: Context) {
      const [account] = await loadLinkedAccounts(context, await linkCoinbase(context, input));
      return { account };
    },
    fixCoinbaseCredential: async (_: unknown, { input }: MutationFixCoinbaseCredentialArgs, context: Context) => ({
      credential: await repairCoinbase(context, input),
    }),

    /** A member can say that a login is out of date; that it works again takes a repair. */
    async updateCredential(_: unknown, { input }: MutationUpdateCredentialArgs, context: Context) {
      const { id, updateRequired } = input;
      const credential = found(await loadCredential(context, id), 'connection');
      if (updateRequired === false && credential.updateRequired)
        return { credential: await resumeAfterRepair(context, id) };
      if (updateRequired && !credential.updateRequired) {
        await context.db.updateTable('credential').set({ updateRequired }).where('id', '=', id).execute();
        await tellOfConnection(context, id, 'broken');
      }
      return { credential: await loadCredential(context, id) };
    },
  },

  TopInstitutionGroup: {
    accountsConnectedCount: (group: ReturnType<typeof listTopGroups>[number], _: unknown, context: Context) =>
      countAccounts(context, group),
  },

  Credential: {
    accounts: ({ id }: Credential, _: unknown, context: Context) => loadLinkedAccounts(context, id),
    /** When the latest of its accounts was brought up to date; before any was, when it was made. */
    displayLastUpdatedAt: async (credential: Credential, _: unknown, context: Context) =>
      (await loadLastUpdate(context, credential.id)) ??
      (isWorking(credential) ? await loadLastTold(context, credential.id) : credential.trouble?.all?.since) ??
      credential.createdAt,
  },
} satisfies Resolvers;
