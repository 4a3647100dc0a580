/*
 * Hands the members query to useFreshQueries under the topic 'household'.
 */
import { useFreshQueries } from '@/lib/graphQl/useFreshQueries';
import { HOUSEHOLD_MEMBERS_QUERY } from './shared/useHouseholdUsers';

/**
 * Made once, so that each render passes the same array.
 */
const QUERIES = [HOUSEHOLD_MEMBERS_QUERY];

export const useFreshMembers = () => useFreshQueries('household', QUERIES);
