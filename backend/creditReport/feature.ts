import type { Scope } from '../frame/context.ts';
import type { Feature } from '../frame/feature.ts';
import { listLiabilities, rememberCards } from './liabilities.ts';
import { askAgain, jobs, receiveDueReports, userReferences } from './links.ts';
import { resolvers } from './resolvers.ts';
import { addSampleLinks } from './sample.ts';
import { migrations } from './tables.ts';

declare module '../frame/feature.ts' {
  interface Feature {
    /** A credit report has brought bills that weren't known. */
    onBillsReported?: (scope: Scope, liabilityIds: string[]) => Promise<void>;
  }
}

/** Stands in for the service that reads members' credit reports. */
export const creditReport: Feature = {
  name: 'creditReport',
  migrations,
  topics: {
    creditReportLink: ['credit', 'recurring'],
    liability: ['credit', 'recurring'],
    liabilityStatement: ['recurring'],
    creditScore: ['credit'],
  },
  jobs,
  resolvers,
  flags: { 'feat-dashboard-credit_scores-web': { treatment: 'on' } },
  finishSample: addSampleLinks,
  catchUp: receiveDueReports,
  references: { user: userReferences },
  async onTransactionsAdded(scope, _, cause) {
    if (cause === 'firstImport') await askAgain(scope);
  },
  async onStatementsTold(scope) {
    await askAgain(scope);
  },
  async onAccountRestored(scope) {
    await askAgain(scope);
  },
  async onConnectionChanged(scope, credentialId, event) {
    if (event === 'deleted') await rememberCards(scope, credentialId);
  },
  async filterAccounts(scope, accounts, { ignoreMappedToLiability }) {
    if (!ignoreMappedToLiability) return accounts;
    const linked = new Set((await listLiabilities(scope)).map(({ accountId }) => accountId));
    return accounts.filter(({ id }) => !linked.has(id));
  },
};
