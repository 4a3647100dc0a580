import { useApolloClient } from '@apollo/client/react';
import { useCallback } from 'react';

/** Brings everything on screen up to date. A query that fails tells its own screen. */
export function useRefetchActiveQueries() {
  const client = useApolloClient();
  return useCallback(() => void client.refetchQueries({ include: 'active' }).catch(() => undefined), [client]);
}
