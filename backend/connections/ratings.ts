import { crc32 } from 'node:zlib';
import type { DataProviderLegacy } from '../generated/resolvers.ts';
import { INSTITUTIONS, type Institution } from '../institutions/institutions.ts';

/** A provider that was ranked lower does worse, and trouble at the institution costs another step. */
function rate(institution: Institution, provider: DataProviderLegacy, metric: string) {
  const seed = crc32(`${institution.id} ${provider} ${metric}`);
  // Some connections are too rare for a rating, and nobody rates the real ones.
  if (institution.real || seed % 11 === 0) return 0;
  const rank = institution.dataProviders.indexOf(provider);
  const trouble = { HEALTHY: 0, DEGRADED: 1, DOWN: 3 }[institution.status ?? 'HEALTHY'];
  return Math.max(1, 4 - (seed % 3) - Math.max(0, rank) - trouble);
}

/** Made up from the institution's traits, so that the same question always has the same answer. */
export function rateConnections(institution: Institution, provider: DataProviderLegacy) {
  const metric = (name: string) => ({
    id: `${institution.id}-${provider.toLowerCase()}-${name}`,
    pillValue: rate(institution, provider, name),
  });
  return {
    firstConnectionSuccess: metric('success'),
    connectionLongevity: metric('longevity'),
    averageUpdateTime: metric('updates'),
  };
}

/** The more often an institution is linked, the higher. */
export const popularityOf = (institution: Institution) =>
  institution.real ? 0 : INSTITUTIONS.length - INSTITUTIONS.indexOf(institution);

/** The answer of the status service for one institution. */
export function describeHealth(institution: Institution) {
  const { id, dataProviders } = institution;
  return {
    id,
    name: institution.name,
    preferred_data_provider: dataProviders[0].toLowerCase(),
    active: true,
    popularity: popularityOf(institution),
    logo: null,
    has_issues_reported: institution.issues !== undefined,
    has_issues_reported_message: institution.issues ?? null,
    new_connections_disabled: institution.isClosed ?? false,
    data_provider_metrics: dataProviders.map((provider) => {
      const ratings = rateConnections(institution, provider);
      const data_provider = provider.toLowerCase();
      const metric = ({ id: metricId, pillValue }: { id: string; pillValue: number }) => ({
        id: metricId,
        institution_id: id,
        data_provider,
        pill_value: pillValue,
      });
      return {
        data_provider,
        metrics: {
          first_connection_success: metric(ratings.firstConnectionSuccess),
          connection_longevity: metric(ratings.connectionLongevity),
          average_update_time: metric(ratings.averageUpdateTime),
        },
      };
    }),
  };
}
