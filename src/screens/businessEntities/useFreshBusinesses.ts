/*
 * Keeps both business queries fresh under one name.
 */
import { useFreshQueries } from '@/lib/graphQl/useFreshQueries';
import {
  Common_GetBusinessEntitiesDocument,
  Common_GetBusinessEntitiesSummaryDocument,
} from '@common/generated/graphql';

/**
 * Outside the hook, so every render passes the same array.
 */
const QUERIES = [Common_GetBusinessEntitiesSummaryDocument, Common_GetBusinessEntitiesDocument];

export const useFreshBusinesses = () => useFreshQueries('businesses', QUERIES);
