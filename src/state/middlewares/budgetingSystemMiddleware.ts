import { client } from '@/lib/graphQl/client';
import { gql } from '@/lib/graphQl/gql';

import type { AppMiddleware } from '../types';
import { setBudgetingSystem } from '../widgets/slice';

const CACHED_BUDGET_SYSTEM = gql(`
  query Mobile_CachedBudgetSystem {
    budgetSystem
  }
`);

/** Copies the household's budgeting system for the widgets whenever a screen has fetched it. It sends no request. */
export const budgetingSystemMiddleware: AppMiddleware = ({ dispatch }) => {
  const watch = () =>
    client.cache.watch({
      query: CACHED_BUDGET_SYSTEM,
      optimistic: false,
      callback: ({ result }) => {
        if (result?.budgetSystem) dispatch(setBudgetingSystem(result.budgetSystem));
      },
    });

  watch();
  // Clearing the cache, as a log-out does, ends every watch.
  client.onClearStore(() => Promise.resolve(watch()));

  return (next) => next;
};
