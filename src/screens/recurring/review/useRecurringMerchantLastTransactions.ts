import { Common_GetReviewedMerchantLastTransactionsDocument as GET_LAST_TRANSACTIONS } from '@common/generated/graphql';
import { getLatestTodayISODate } from '@common/lib/dates';
import type { Maybe } from '@common/lib/guards';
import { useQuery } from '@/lib/graphQl/useQuery';

/** The merchant's latest transactions, without those entered ahead of their day, and how many it has. Nothing is sent without an id. */
export function useRecurringMerchantLastTransactions(merchantId: Maybe<string>) {
  const { data, isLoadingInitialData } = useQuery(GET_LAST_TRANSACTIONS, {
    variables: { merchantId: merchantId ?? '', endDate: getLatestTodayISODate(), isMerchant: true },
    fetchPolicy: 'cache-first',
    skip: !merchantId,
  });
  const transactions = data?.allTransactions;
  return {
    totalCount: transactions?.totalCount,
    lastTransactions: transactions?.results ?? [],
    isLoadingInitialData,
  };
}
