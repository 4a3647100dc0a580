import type { Maybe } from '@common/lib/guards';
import { DataProviderLegacy } from '@common/generated/graphql';
import type { InstitutionDataProvider } from '@/screens/institutions/dataProviders';
import type { LinkableInstitution } from '../linkableInstitution';

/** What the latest attempt to link was, so that another provider can be offered after it. */
export interface FallbackMetadata {
  /** The attempted provider's place in the institution's order; -1 for one that isn't in it. */
  dataProviderPriority0: number;
  fallbackInstitutionDataProvider?: InstitutionDataProvider;
  currentDataProvider: Maybe<DataProviderLegacy>;
  institutionName: string;
  institutionId: string;
}

export const isFallbackMetadataValid = (metadata: Maybe<FallbackMetadata>): metadata is FallbackMetadata =>
  Number.isFinite(metadata?.dataProviderPriority0);

/** The institution as if the backup were its only provider: opening it offers no further one. */
export function getOpenConnectionFlowPayload(metadata: FallbackMetadata): LinkableInstitution {
  const { dataProvider, dataProviderInstitutionId } = metadata.fallbackInstitutionDataProvider ?? {};
  const idAt = (provider: DataProviderLegacy) => (dataProvider === provider ? (dataProviderInstitutionId ?? '') : null);
  return {
    id: metadata.institutionId,
    name: metadata.institutionName,
    preferredDataProvider: dataProvider,
    firstBackupDataProvider: null,
    plaidInstitutionId: idAt(DataProviderLegacy.PLAID),
    finicityInstitutionId: idAt(DataProviderLegacy.FINICITY),
    mxInstitutionId: idAt(DataProviderLegacy.MX),
  };
}
