/*
 * Downloads transactions or balances as text and saves them as a CSV file. The server hands out
 * the text in parts, which collect reads one after another until no further part is announced.
 * Only then is the file saved, so a failure on the way leaves no partial file and ends in an alert
 * instead.
 */
import { useApolloClient } from '@apollo/client/react';
import { DateTime } from 'luxon';
import { alertFailedRead } from '@/lib/errors/alerts';
import { gql } from '@/lib/graphQl/gql';
import { useLoading } from '@/lib/hooks/useLoading';
import { saveTextFile } from '@/platform/saveTextFile';
import type { TransactionFilterInput } from '@common/generated/graphql';

export const DOWNLOAD_TRANSACTIONS = gql(`
  query Web_DownloadTransactions($after: String, $filters: TransactionFilterInput) {
    downloadTransactions(after: $after, filters: $filters) {
      next
      text
    }
  }
`);

export const DOWNLOAD_BALANCES = gql(`
  query Web_DownloadBalances($after: String) {
    downloadBalances(after: $after) {
      next
      text
    }
  }
`);

/**
 * A missing or empty next marks the last part.
 */
interface Part {
  next?: string | null;
  text: string;
}

/**
 * Each request needs the cursor from the part before, so they can't run side by side. If the parts
 * name "a", "b" and then null as next, there are three reads: with undefined, "a" and "b".
 */
async function collect(readPart: (after?: string | null) => Promise<Part | undefined>) {
  const texts: string[] = [];
  let after: string | null | undefined;
  do {
    const part = await readPart(after);
    // Stopping quietly here would save a file that lacks its end.
    if (!part) throw new Error('The file is incomplete');
    texts.push(part.text);
    after = part.next;
  } while (after);
  return texts;
}

/** Saves the household's data as CSV files: all of it, or the transactions that a filter shows. */
export function useDownload(filters?: TransactionFilterInput) {
  const client = useApolloClient();
  // Does nothing where the platform offers no saveTextFile.
  const save = (name: string, texts: string[]) => saveTextFile?.(`${name} ${DateTime.now().toISODate()}.csv`, texts);

  const [isDownloadingTransactions, downloadTransactions] = useLoading(async () => {
    const texts = await collect(async (after) => {
      const variables = { after, filters };
      // The text goes straight into the file, so it is kept out of Apollo's cache.
      const { data } = await client.query({ query: DOWNLOAD_TRANSACTIONS, variables, fetchPolicy: 'no-cache' });
      return data?.downloadTransactions;
    });
    save('Transactions', texts);
  });
  const [isDownloadingBalances, downloadBalances] = useLoading(async () => {
    const texts = await collect(async (after) => {
      const { data } = await client.query({ query: DOWNLOAD_BALANCES, variables: { after }, fetchPolicy: 'no-cache' });
      return data?.downloadBalances;
    });
    save('Balances', texts);
  });

  const tell = (error: unknown) => alertFailedRead(error, "We couldn't download this file");

  return {
    isDownloadingTransactions,
    // Returns nothing to wait for: failures are handled here, and progress shows in the loading
    // flag.
    downloadTransactions: () => void downloadTransactions().catch(tell),
    isDownloadingBalances,
    downloadBalances: () => void downloadBalances().catch(tell),
  };
}
