/*
 * Answers two queries by handing their arguments and the context to the writers of the files. The
 * cursor passes through untouched, because each writer has its own form: a count of accounts for
 * balances, a place for transactions.
 */
import type { Context } from '../frame/context.ts';
import type { Feature } from '../frame/feature.ts';
import type { QueryDownloadBalancesArgs, QueryDownloadTransactionsArgs } from '../generated/resolvers.ts';
import { writeBalances } from './balancesFile.ts';
import { writeTransactions } from './transactionsFile.ts';

/** Gives the household its data as files. */
export const downloads: Feature = {
  name: 'downloads',
  resolvers: {
    Query: {
      downloadBalances: (_: unknown, { after }: QueryDownloadBalancesArgs, context: Context) =>
        writeBalances(context, after),
      downloadTransactions: (_: unknown, { after, filters }: QueryDownloadTransactionsArgs, context: Context) =>
        writeTransactions(context, filters, after),
    },
  },
};
