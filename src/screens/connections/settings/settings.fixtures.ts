/*
 * Builds credentials for stories, filled in as a healthy connection. Callers pass only what
 * differs. The institution is merged one level deeper and after the other changes, so given
 * institution fields override the sample bank one by one; passing null for it adds nothing and
 * leaves the sample bank in place.
 */
import {
  CredentialCardFieldsFragmentDoc,
  DataProviderLegacy,
  InstitutionStatus,
  type CredentialCardFieldsFragment,
} from '@common/generated/graphql';
import { SAMPLE_LOGO } from '@/screens/institutions/institutions.fixtures';
import { answerDocument } from '@common/mocks/answerDocument';

/**
 * Spread before the caller's institution fields, so a story can turn a single one of these bad.
 */
const HEALTHY = {
  status: InstitutionStatus.HEALTHY,
  balanceStatus: InstitutionStatus.HEALTHY,
  transactionsStatus: InstitutionStatus.HEALTHY,
  hasIssuesReported: false,
  hasIssuesReportedMessage: null,
  newConnectionsDisabled: false,
  url: null,
};

/** A connection that works. */
export const makeCredential = (changes: Partial<CredentialCardFieldsFragment> = {}) =>
  answerDocument(CredentialCardFieldsFragmentDoc, {
    id: 'credential',
    updateRequired: false,
    dataProvider: DataProviderLegacy.PLAID,
    disconnectedFromDataProviderAt: null,
    syncDisabledAt: null,
    syncDisabledReason: null,
    displayLastUpdatedAt: '2025-05-01T12:00:00Z',
    createdAt: '2024-01-15T12:00:00Z',
    user: { displayName: 'Alex' },
    ...changes,
    institution: { id: 'tidewell', name: 'Tidewell Bank', logo: SAMPLE_LOGO, ...HEALTHY, ...changes.institution },
  });
