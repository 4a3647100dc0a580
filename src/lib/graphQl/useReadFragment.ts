import type { ApolloClient, TypedDocumentNode } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import { useMemo } from 'react';

type FragmentRead<TData> = {
  /** The cache id, such as "Category:42". */
  id: string | undefined;
  fragment: TypedDocumentNode<TData, unknown>;
  fragmentName?: string;
};

/** Reads a cached record; null when it is missing or incomplete. */
function readFragmentOrNull<TData>(
  client: ApolloClient,
  { id, fragment, fragmentName }: FragmentRead<TData>,
  optimistic = false,
) {
  try {
    return id ? client.cache.readFragment<TData>({ id, fragment, fragmentName, optimistic }) : null;
  } catch {
    return null;
  }
}

/** Reads once for each set of inputs; it does not follow later changes of the cache. */
export function useReadFragment<TData>({
  id,
  fragment,
  fragmentName,
  optimistic,
}: FragmentRead<TData> & { optimistic?: boolean }) {
  const client = useApolloClient();
  return useMemo(
    () => readFragmentOrNull(client, { id, fragment, fragmentName }, optimistic),
    [client, id, fragment, fragmentName, optimistic],
  );
}
