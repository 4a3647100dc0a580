import { gql } from '@/lib/graphQl/gql';
import { useQuery } from '@/lib/graphQl/useQuery';

export const GET_SUPPORT_TEAM = gql(`
  query Mobile_GetSupportTeam {
    contactFormData {
      id
      notice
      canSeeAccounts
    }
  }
`);

/** What the server says of those who answer the messages. One that says nothing has a team that can be let in. */
export function useSupportTeam() {
  const { data, isLoadingInitialData } = useQuery(GET_SUPPORT_TEAM, { fetchPolicy: 'cache-first' });
  const team = data?.contactFormData;
  return {
    isLoading: isLoadingInitialData,
    notice: team?.notice,
    canSeeAccounts: !isLoadingInitialData && team?.canSeeAccounts !== false,
  };
}
