/*
 * Builds institutions for tests and stories in three layers: neutral defaults, then the shared
 * sample, then the fields that a caller gives. Later layers win, so a field set to undefined by
 * the caller also replaces the sample's value.
 */
import type { Mobile_InstitutionRowFieldsFragment } from '@common/generated/graphql';
import { mockAssets } from '@common/mocks/mockAssets';
import { SAMPLE_INSTITUTION } from '@/screens/institutions/institutions.fixtures';

/** A bank that Plaid reaches first, and MX after it. */
export const makeInstitution = (
  fields: Partial<Mobile_InstitutionRowFieldsFragment> = {},
): Mobile_InstitutionRowFieldsFragment => ({
  __typename: 'Institution',
  status: null,
  isMadeUp: false,
  largeLogo: null,
  hasIssuesReported: false,
  hasIssuesReportedMessage: '',
  linkFlowWarnBeforeConnecting: false,
  linkFlowWarningTitle: null,
  linkFlowWarningMessage: null,
  ...SAMPLE_INSTITUTION,
  ...fields,
});

/**
 * Each pair becomes a full institution: 'lumora' gets the url 'lumora.example'. The empty defaults
 * are there for the types, as every pair has both parts.
 */
export const SAMPLE_INSTITUTIONS = [
  ['tidewell', 'Tidewell Bank'],
  ['bramblegate', 'Bramblegate Bank'],
  ['northquay', 'Northquay Savings'],
  ['lumora', 'Lumora Card'],
  ['marigold', 'Marigold Federal Credit Union'],
].map(([id = '', name = '']) => makeInstitution({ id, name, url: `${id}.example`, logo: mockAssets.INSTITUTION_LOGO }));
