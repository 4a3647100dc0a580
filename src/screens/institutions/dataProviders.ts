import { compact, uniq } from 'es-toolkit';
import { DataProviderLegacy, type Institution } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';

export interface InstitutionDataProvider {
  dataProvider: DataProviderLegacy;
  /** The provider's own id of the institution; null for one that is reached without. */
  dataProviderInstitutionId: string | null;
}

const ID_FIELDS = {
  PLAID: 'plaidInstitutionId',
  FINICITY: 'finicityInstitutionId',
  MX: 'mxInstitutionId',
} as const;
const hasIdField = (provider: DataProviderLegacy): provider is keyof typeof ID_FIELDS => provider in ID_FIELDS;

export type InstitutionProviders = Partial<
  Pick<
    Institution,
    | 'preferredDataProvider'
    | 'firstBackupDataProvider'
    | 'plaidInstitutionId'
    | 'finicityInstitutionId'
    | 'mxInstitutionId'
  >
>;

/** The providers through which an institution can be linked, the best first. */
export function getOrderedInstitutionDataProviders(institution: InstitutionProviders): InstitutionDataProvider[] {
  const { preferredDataProvider, firstBackupDataProvider } = institution;
  const candidates = uniq(
    compact([
      preferredDataProvider,
      firstBackupDataProvider,
      DataProviderLegacy.PLAID,
      DataProviderLegacy.FINICITY,
      DataProviderLegacy.MX,
    ]),
  );
  const reachable = candidates.flatMap((dataProvider) => {
    const dataProviderInstitutionId = hasIdField(dataProvider) && institution[ID_FIELDS[dataProvider]];
    return dataProviderInstitutionId ? { dataProvider, dataProviderInstitutionId } : [];
  });
  if (reachable.length || !preferredDataProvider) return reachable;
  return [{ dataProvider: preferredDataProvider, dataProviderInstitutionId: null }];
}

/** Where a provider stands in the institution's order, and what to offer when it fails as the first choice. */
export function getInstitutionDataProviders(
  institution: Maybe<InstitutionProviders>,
  dataProvider: Maybe<DataProviderLegacy>,
) {
  const ordered = institution ? getOrderedInstitutionDataProviders(institution) : [];
  const dataProviderPriority0 = ordered.findIndex((entry) => entry.dataProvider === dataProvider);
  return {
    dataProviderPriority0,
    fallbackInstitutionDataProvider: dataProviderPriority0 === 0 ? ordered[1] : undefined,
  };
}
