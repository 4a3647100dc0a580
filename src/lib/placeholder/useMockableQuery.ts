import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import { useCallback, useEffect, useMemo, useState } from 'react';

import { captureException } from '@/lib/errors/errorService';
import { objToKey } from '@/lib/graphQl/objToKey';
import { type QueryOptions, type QueryResult, useQuery } from '@/lib/graphQl/useQuery';

type Engine = typeof import('./engine');

let loadedEngine: Engine | undefined;

/** Only a household without accounts needs the engine, with its schema and samples. */
function useEngine(isNeeded: boolean) {
  const [outcome, setOutcome] = useState<'loaded' | 'failed'>();

  useEffect(() => {
    if (!isNeeded) return;
    import('./engine').then(
      (engine) => {
        loadedEngine = engine;
        setOutcome('loaded');
      },
      (error: unknown) => {
        captureException(error);
        setOutcome('failed');
      },
    );
  }, [isNeeded]);

  return isNeeded ? { engine: loadedEngine, isLoading: !loadedEngine && !outcome } : {};
}

/** Sample data for a query, which stays the same until the variables' content changes, and whether it is loading. */
export function useMockedQueryData<TData, TVariables extends OperationVariables>(
  query: TypedDocumentNode<TData, TVariables>,
  { variables, skip }: { variables?: TVariables; skip?: boolean } = {},
) {
  const { engine, isLoading = false } = useEngine(!skip);
  const variablesText = objToKey(variables ?? {});
  const data = useMemo(
    () => engine?.executeMockQuerySync(query, JSON.parse(variablesText) as TVariables).data,
    [engine, query, variablesText],
  );
  return [data, isLoading] as const;
}

/** `useQuery`, or with `useMock` an answer from sample data, for which nothing is sent. */
export function useMockableQuery<TData, TVariables extends OperationVariables>(
  query: TypedDocumentNode<TData, TVariables>,
  useMock: boolean,
  options: QueryOptions<NoInfer<TData>, NoInfer<TVariables>> = {},
): QueryResult<TData, TVariables> {
  const [data, isLoading] = useMockedQueryData(query, { variables: options.variables, skip: !useMock });
  const real = useQuery(query, { ...options, skip: options.skip || useMock });

  // The client would send even a skipped query that is asked to refetch.
  const answerAgain = useCallback(() => Promise.resolve({ data }), [data]);

  if (!useMock) return real;
  return {
    ...real,
    data,
    previousData: undefined,
    error: undefined,
    isDataAvailable: data !== undefined,
    isLoadingInitialData: isLoading,
    isNetworkRequestInFlight: false,
    refetch: answerAgain,
    fetchMore: answerAgain as typeof real.fetchMore,
  };
}
