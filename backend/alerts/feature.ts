import type { Feature } from '../frame/feature.ts';
import { apart } from '../notifications/notify.ts';
import { followConnection, recallNeeds } from './connections.ts';
import { tellOfLargeExpenses } from './largeExpenses.ts';
import { budgetReferences, noteOverspending } from './overspending.ts';
import { recall, recallNews } from './recall.ts';
import { migrations } from './tables.ts';
import { followBudget, followNetWorth, look, lookHourly, lookNow } from './watch.ts';

/** Tells members of what happens in their household. */
export const alerts: Feature = {
  name: 'alerts',
  migrations,
  jobs: [look, lookHourly, recall, recallNeeds],
  catchUp: lookNow,
  async finishSample(scope) {
    await recallNews(scope);
    // The sample's own writes are no news.
    await scope.db.deleteFrom('job').where('name', '=', look.name).execute();
  },
  async afterTransactionsAdded(scope, ids, cause) {
    if (cause === 'refresh') await apart(() => tellOfLargeExpenses(scope, ids));
    await followBudget(scope, ids);
  },
  onTransactionsChanged: followBudget,
  onAccountChanged: followNetWorth,
  onPlansProposed: noteOverspending,
  references: { category: budgetReferences, categoryGroup: budgetReferences },
  onConnectionChanged: (scope, credentialId, event) => apart(() => followConnection(scope, credentialId, event)),
};
