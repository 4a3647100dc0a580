import { useMemo } from 'react';
import { useQuery } from '@/lib/graphQl/useQuery';
import { Common_GetBusinessEntityFinancialsDocument } from '@common/generated/graphql';

export const ViewMode = { Income: 'income', Assets: 'assets' } as const;
export type ViewMode = (typeof ViewMode)[keyof typeof ViewMode];

interface Options {
  entityIds: readonly string[];
  viewMode: ViewMode;
  dates: { startDate: string; endDate: string };
}

/** Each business's net income between two days, or its net assets today. Both come with one request. */
export function useBusinessEntityFinancials({ entityIds, viewMode, dates }: Options) {
  const { data, isDataAvailable, isNetworkRequestInFlight, error, refetch } = useQuery(
    Common_GetBusinessEntityFinancialsDocument,
    { variables: { entityIds: [...entityIds], ...dates }, skip: entityIds.length === 0 },
  );

  const amounts = useMemo(() => {
    const summaries = data?.businessEntityFinancials ?? [];
    return new Map(
      summaries.map(({ entityId, sumIncome, sumExpense, netAssets }) => [
        entityId,
        (viewMode === ViewMode.Income ? (sumIncome ?? 0) + (sumExpense ?? 0) : netAssets) ?? 0,
      ]),
    );
  }, [data, viewMode]);

  // Another range's amounts must not stand beside the new one's name.
  return { amounts, isLoading: !isDataAvailable && isNetworkRequestInFlight, error, refetch };
}
