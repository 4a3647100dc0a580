/*
 * Puts together one health entry per credential: how its institution and provider do, which
 * notices apply, and how the institution's other providers compare. Credentials are read first,
 * then their institutions, and the two lists are paired by index.
 */
import type { Scope } from '../frame/context.ts';
import type { DataProviderLegacy } from '../generated/resolvers.ts';
import { readInstitution } from '../institutions/institutions.ts';
import { listNotices } from './notices.ts';
import { popularityOf, rateConnections } from './ratings.ts';

/** How each of the household's connections does, in one answer. */
export async function listConnectionHealth(scope: Scope) {
  const { db, now } = scope;
  // The id settles the order of credentials created at the same moment.
  const credentials = await db.selectFrom('credential').selectAll().orderBy('createdAt').orderBy('id').execute();
  const notices = listNotices(now());
  // Promise.all keeps the order of the credentials, on which the pairing by index rests; one
  // failed read fails the whole answer.
  const institutions = await Promise.all(credentials.map(({ institutionId }) => readInstitution(scope, institutionId)));
  return credentials.flatMap((credential, index) => {
    const institution = institutions[index];
    // An empty array makes flatMap leave out a credential whose institution is not found.
    if (!institution) return [];
    const provider = credential.dataProvider as DataProviderLegacy;
    // A notice that names no provider concerns them all.
    const concerns = (named: string | null) => named === null || named === provider;
    return {
      credentialId: credential.id,
      institutionId: institution.id,
      name: institution.name,
      provider: provider.toLowerCase(),
      popularity: popularityOf(institution),
      hasIssuesReported: institution.issues !== undefined,
      newConnectionsDisabled: institution.isClosed ?? false,
      notices: notices
        .filter(({ institutionId, dataProvider }) => institutionId === institution.id && concerns(dataProvider))
        .flatMap(({ publicMessage }) => publicMessage ?? []),
      metrics: rateConnections(institution, provider),
      alternativeProviders: institution.dataProviders
        .filter((other) => other !== provider)
        .map((other) => ({ provider: other.toLowerCase(), metrics: rateConnections(institution, other) })),
    };
  });
}
