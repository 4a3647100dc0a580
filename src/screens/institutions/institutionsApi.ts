import { captureException } from '@/lib/errors/errorService';
import { isSuccess, sendRequest } from '@/lib/rest/http';
import { settings } from '@/lib/settings';
import type { Maybe } from '@common/lib/guards';
import { isDataProvider } from './institutionStatus';

/** From 1, the worst, to 4. 0 means that too little is known. */
interface Metric {
  pill_value?: number | null;
}

export interface ConnectionMetrics {
  first_connection_success?: Metric | null;
  connection_longevity?: Metric | null;
  average_update_time?: Metric | null;
}

export interface DataProviderMetrics {
  data_provider: string;
  metrics: ConnectionMetrics;
}

export interface InstitutionStatusRecord {
  data_provider_metrics?: DataProviderMetrics[] | null;
}

const BASE_URL = `${settings.institutionStatusUrl}/api/v1`;

/** The service that rates connections to each institution. It never rejects: failures go to `report`. */
function makeInstitutionsApi(report: (error: Error) => void) {
  async function get<T>(path: string): Promise<T | null> {
    try {
      const { status, data } = await sendRequest({ method: 'GET', url: `${BASE_URL}${path}` });
      if (isSuccess(status)) return data as T;
      // The service doesn't know every institution.
      if (status === 404 && /\/institutions\/\d+$/.test(path)) return null;
      throw new Error(`Status ${status}`);
    } catch (cause) {
      report(new Error('institution-status-service API access failed', { cause }));
      return null;
    }
  }

  return {
    async getInstitutionStatusDataById(id: string) {
      const body = await get<{ data?: InstitutionStatusRecord }>(`/institutions/${encodeURIComponent(id)}`);
      return body && body.data;
    },
  };
}

/** Its functions are read at each call, so that a story or a test can put others in their place. */
export const institutionsApi = makeInstitutionsApi((error) =>
  captureException(error, {
    fingerprint: ['institution-status-service-api-access-failed'],
    tags: { provider: 'institution-status-service' },
  }),
);

export const getDataProviderMetricsItemFromInstitutionMetrics = (
  record: Maybe<InstitutionStatusRecord>,
  dataProvider: string,
) => record?.data_provider_metrics?.find((item) => isDataProvider(item.data_provider, dataProvider));
