import type { Context, Scope, Visit } from '../frame/context.ts';
import type { Feature } from '../frame/feature.ts';
import { json, publicRoute, type RestRequest } from '../frame/rest.ts';
import type { Row } from '../frame/tables.ts';
import type { QueryInstitutionArgs, QueryTopInstitutionsArgs } from '../generated/resolvers.ts';
import { loadUser } from '../household/members.ts';
import type { ConnectionEvent } from './connectionEvents.ts';
import {
  findByProviderId,
  idAtProvider,
  institutionLogoUrl,
  INSTITUTIONS,
  isMadeUp,
  isOffered,
  logoOf,
  readInstitution,
  readPublicInstitution,
  type Institution,
} from './institutions.ts';
import { migrations } from './tables.ts';

declare module '../frame/feature.ts' {
  interface Feature {
    /** A connection needs a new login, has had one, or has come to its end. */
    onConnectionChanged?: (scope: Scope, credentialId: string, event: ConnectionEvent) => Promise<void>;
  }
}

const TOP_INSTITUTIONS = 12;

async function sendLogo(visit: Visit, { params }: RestRequest) {
  const institution = await readPublicInstitution(visit, params.id);
  const logo = institution && logoOf(institution);
  if (!logo) return json({ detail: 'This file could not be found.' }, 404);
  return new Response(Buffer.from(logo, 'base64'), {
    headers: { 'content-type': 'image/png', 'cache-control': 'public, max-age=86400' },
  });
}

/** Institutions, made up or real, and the household's connections to them. */
export const institutions: Feature = {
  name: 'institutions',
  migrations,
  topics: {
    credential: ['institutions', 'accounts'],
  },
  sharedTables: ['plaidInstitution'],
  routes: [publicRoute('GET', '/institution-logos/:id', sendLogo)],
  resolvers: {
    Query: {
      institution: async (_: unknown, { id, plaidId, finicityId, mxId }: QueryInstitutionArgs, context: Context) =>
        (await readInstitution(context, id ?? plaidId)) ??
        findByProviderId('PLAID', plaidId) ??
        findByProviderId('FINICITY', finicityId) ??
        findByProviderId('MX', mxId),
      topInstitutions: (_: unknown, { limit }: QueryTopInstitutionsArgs, { services }: Context) =>
        INSTITUTIONS.filter((institution) => isOffered(services.settings, institution)).slice(
          0,
          Math.max(0, limit ?? TOP_INSTITUTIONS),
        ),
    },
    Credential: {
      institution: ({ institutionId }: Row<'credential'>, _: unknown, context: Context) =>
        readInstitution(context, institutionId),
      user: ({ userId }: Row<'credential'>, _: unknown, context: Context) => loadUser(context, userId),
    },
    Institution: {
      isMadeUp,
      logo: logoOf,
      largeLogo: (institution: Institution, _: unknown, context: Context) =>
        logoOf(institution) === null ? null : { url: institutionLogoUrl(context, institution) },
      primaryColor: ({ color }: Institution) => color,
      // A link to a made-up institution would lead nowhere.
      url: ({ real }: Institution) => real?.url ?? null,
      preferredDataProvider: ({ dataProviders }: Institution) => dataProviders[0],
      firstBackupDataProvider: ({ dataProviders }: Institution) => dataProviders[1] ?? null,
      plaidInstitutionId: (institution: Institution) => idAtProvider(institution, 'PLAID'),
      finicityInstitutionId: (institution: Institution) => idAtProvider(institution, 'FINICITY'),
      mxInstitutionId: (institution: Institution) => idAtProvider(institution, 'MX'),
      status: ({ status }: Institution) => status ?? 'HEALTHY',
      balanceStatus: ({ status, balanceStatus }: Institution) => balanceStatus ?? status ?? 'HEALTHY',
      transactionsStatus: ({ status, transactionsStatus }: Institution) => transactionsStatus ?? status ?? 'HEALTHY',
      hasIssuesReported: ({ issues }: Institution) => issues !== undefined,
      hasIssuesReportedMessage: ({ issues }: Institution) => issues ?? null,
      newConnectionsDisabled: ({ isClosed }: Institution) => isClosed ?? false,
      linkFlowWarnBeforeConnecting: ({ warning }: Institution) => warning !== undefined,
      linkFlowWarningTitle: ({ warning }: Institution) => warning?.title ?? null,
      linkFlowWarningMessage: ({ warning }: Institution) => warning?.message ?? null,
    },
  },
};
