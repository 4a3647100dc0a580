import type { Context, Scope, Visit } from '../frame/context.ts';
import type { Feature } from '../frame/feature.ts';
import { json, publicRoute, type RestRequest } from '../frame/rest.ts';
import type { Row } from '../frame/tables.ts';
import type {
  QueryAllInstitutionsArgs,
  QueryCredentialsArgs,
  QueryInstitutionArgs,
  QueryTopInstitutionsArgs,
} from '../generated/resolvers.ts';
import { loadUser } from '../household/members.ts';
import { drawMark } from '../images/marks.ts';
import type { ConnectionEvent } from './connectionEvents.ts';
import {
  findByProviderId,
  findInstitution,
  idAtProvider,
  institutionLogoUrl,
  INSTITUTIONS,
  listServed,
  searchByName,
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

function sendLogo(_: Visit, { params }: RestRequest) {
  const institution = findInstitution(params.id);
  if (!institution) return json({ detail: 'This file could not be found.' }, 404);
  return new Response(drawMark(institution), {
    headers: { 'content-type': 'image/png', 'cache-control': 'public, max-age=86400' },
  });
}

/** A filter that is given must match, so that an empty id finds nothing. */
async function listCredentials({ db }: Context, { filters }: QueryCredentialsArgs) {
  const { institutionId, plaidInstitutionId } = filters ?? {};
  const credentials = await db.selectFrom('credential').selectAll().orderBy('createdAt').orderBy('id').execute();
  return credentials.filter((credential) => {
    const atPlaid = typeof plaidInstitutionId === 'string' ? findByProviderId('PLAID', plaidInstitutionId) : undefined;
    return (
      (typeof institutionId !== 'string' || credential.institutionId === institutionId) &&
      (atPlaid === undefined || credential.institutionId === atPlaid?.id)
    );
  });
}

/** Made-up institutions, and the household's connections to them. */
export const institutions: Feature = {
  name: 'institutions',
  migrations,
  routes: [publicRoute('GET', '/institution-logos/:id', sendLogo)],
  resolvers: {
    Query: {
      allInstitutions: (_: unknown, { dataProviders, search }: QueryAllInstitutionsArgs) =>
        searchByName(listServed(dataProviders), search ?? ''),
      institution: (_: unknown, { id, plaidId, finicityId, mxId }: QueryInstitutionArgs) =>
        findInstitution(id) ??
        findByProviderId('PLAID', plaidId) ??
        findByProviderId('FINICITY', finicityId) ??
        findByProviderId('MX', mxId),
      topInstitutions: (_: unknown, { limit }: QueryTopInstitutionsArgs) =>
        INSTITUTIONS.slice(0, Math.max(0, limit ?? TOP_INSTITUTIONS)),
      credentials: (_: unknown, args: QueryCredentialsArgs, context: Context) => listCredentials(context, args),
    },
    Credential: {
      institution: ({ institutionId }: Row<'credential'>) => findInstitution(institutionId),
      user: ({ userId }: Row<'credential'>, _: unknown, context: Context) => loadUser(context, userId),
    },
    Institution: {
      logo: (institution: Institution) => drawMark(institution).toString('base64'),
      largeLogo: (institution: Institution, _: unknown, context: Context) => ({
        url: institutionLogoUrl(context, institution),
      }),
      primaryColor: ({ color }: Institution) => color,
      // A link to a made-up institution would lead nowhere.
      url: () => null,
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
