import { Common_GetReviewedAccountLastStatementsDocument as GET_LAST_STATEMENTS } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { useQuery } from '@/lib/graphQl/useQuery';

type Options = { creditReportLiabilityAccountId: Maybe<string>; limit?: number };

/** The latest statements of a synced bill, newest first. Nothing is sent without an id. */
export function useLastStatements({ creditReportLiabilityAccountId, limit = 1 }: Options) {
  const { data, error, isLoadingInitialData } = useQuery(GET_LAST_STATEMENTS, {
    variables: { filters: { creditReportLiabilityAccountId }, limit },
    skip: !creditReportLiabilityAccountId,
  });
  return { statements: data?.creditReportLiabilityStatements ?? [], isLoadingStatements: isLoadingInitialData, error };
}
