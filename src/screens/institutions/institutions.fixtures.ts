/*
 * Supplies a sample institution, notices and ratings for stories, in the shapes that the real
 * query and status service return. Notices are answered through a mocked query, while ratings are
 * answered by temporarily replacing a method on the shared `institutionsApi` object. That
 * replacement lasts until the cleanup returned by `pretendRatings` runs.
 */
import { mapValues } from 'es-toolkit';
import { DataProviderLegacy } from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import { institutionsApi, type DataProviderMetrics } from './institutionsApi';
import { ALL_ACTIVE_INSTITUTION_NOTICES_QUERY } from './useInstitutionNotices';

/** A plain blue field. */
export const SAMPLE_LOGO =
  'iVBORw0KGgoAAAANSUhEUgAAAAIAAAACCAIAAAD91JpzAAAAEElEQVR42mOQz98ERAwQCgAgwgUBeAVs3QAAAABJRU5ErkJggg==';

/**
 * Has ids for Plaid and MX only, so its ordered providers are those two, Plaid first.
 */
export const SAMPLE_INSTITUTION = {
  id: 'tidewell',
  name: 'Tidewell Bank',
  logo: SAMPLE_LOGO,
  url: 'tidewell.example',
  preferredDataProvider: DataProviderLegacy.PLAID,
  firstBackupDataProvider: DataProviderLegacy.MX,
  plaidInstitutionId: 'ins_3',
  finicityInstitutionId: null,
  mxInstitutionId: 'mx_3',
  newConnectionsDisabled: false,
};

interface SampleNotice {
  institutionId?: string;
  dataProvider?: string | null;
  severity?: string;
}

/**
 * The changes are spread last, so a given field wins over its default, even an explicit null for
 * `dataProvider`.
 */
export const sampleNotice = (changes: SampleNotice = {}) => ({
  id: 'notice',
  publicMessage: 'This institution is experiencing connectivity issues. We are actively investigating.',
  severity: 'major',
  startsAt: '2025-01-01T00:00:00.000Z',
  institutionId: SAMPLE_INSTITUTION.id,
  dataProvider: DataProviderLegacy.PLAID,
  showAsWarnBeforeConnecting: false,
  ...changes,
});

/** The answer for whoever asks for notices. */
export const mockNotices = (...notices: SampleNotice[]) =>
  mockAnswer(ALL_ACTIVE_INSTITUTION_NOTICES_QUERY, { activeInstitutionNotices: notices.map(sampleNotice) });

interface Ratings {
  success: number;
  longevity: number;
  updates: number;
}

export const sampleMetrics = (ratings: Ratings, data_provider = 'plaid'): DataProviderMetrics => {
  // Wraps each number the way the service does: a `success` of 3 becomes `{ pill_value: 3 }`.
  const { success, longevity, updates } = mapValues(ratings, (pill_value) => ({ pill_value }));
  return {
    data_provider,
    metrics: {
      first_connection_success: success,
      connection_longevity: longevity,
      average_update_time: updates,
    },
  };
};

/** A `beforeEach` that answers for the status service, with ratings by provider, while the story shows. */
export const pretendRatings = (ratings: Record<string, Ratings>) => () => {
  const { getInstitutionStatusDataById } = institutionsApi;
  const data_provider_metrics = Object.entries(ratings).map(([provider, values]) => sampleMetrics(values, provider));
  // Ignores its arguments, so every institution gets the same ratings. A provider left out of
  // `ratings` has no entry in the answer.
  institutionsApi.getInstitutionStatusDataById = () => Promise.resolve({ data_provider_metrics });
  // Storybook runs the function returned from `beforeEach` as cleanup. Without it, these ratings
  // would carry over into later stories, since the object is shared.
  return () => void Object.assign(institutionsApi, { getInstitutionStatusDataById });
};
