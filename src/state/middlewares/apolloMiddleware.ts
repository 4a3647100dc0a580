import { forgetHeard } from '@/lib/graphQl/changes';
import { client } from '@/lib/graphQl/client';

import type { AppMiddleware } from '../types';
import { logout } from '../user/slice';
import { reportFailure } from './reportFailure';

/** Nothing of one user's data may be there for the next. */
export const apolloMiddleware: AppMiddleware = () => (next) => (action) => {
  if (logout.match(action)) {
    client.clearStore().catch(reportFailure('Failed to clear the cache'));
    forgetHeard();
  }
  return next(action);
};
