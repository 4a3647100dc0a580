/*
 * Gives the generated query documents the short names that this folder's screens import.
 */
import {
  Mobile_GetTopInstitutionGroupsDocument,
  Mobile_LinkSearchInstitutionsQueryDocument,
} from '@common/generated/graphql';

export const TOP_INSTITUTION_GROUPS_QUERY = Mobile_GetTopInstitutionGroupsDocument;
export const SEARCH_INSTITUTIONS_QUERY = Mobile_LinkSearchInstitutionsQueryDocument;
