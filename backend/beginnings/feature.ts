import type { Feature } from '../frame/feature.ts';
import { followComingOrGoing, followTransfers, settleByJob } from './beginnings.ts';
import { migrations } from './tables.ts';

/** Finds out since when the household has what it has, so that no past day counts the same money twice. */
export const beginnings: Feature = {
  name: 'beginnings',
  migrations,
  jobs: [settleByJob],
  onAccountsComeOrGone: followComingOrGoing,
  async onTransactionsAdded(scope, ids, cause) {
    if (cause !== 'firstImport') await followTransfers(scope, ids);
  },
};
