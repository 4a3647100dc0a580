import { toNameKey } from '../../common/rules/names.ts';
import type { Entry } from '../../common/rules/statements/reading.ts';
import { createTransferFinder } from '../../common/rules/statements/transfers.ts';
import type { Transact } from '../frame/context.ts';
import { cutText } from '../frame/input.ts';
import type { JobScope } from '../frame/jobs.ts';
import { toMerchantName } from '../merchants/merchantNames.ts';
import { notePurchase } from '../transactions/sorting.ts';
import type { MarkEntry } from './references.ts';
import { readAll, selectEntries } from './steps.ts';

/**
 * Goes through a whole file for what its single rows don't tell: what only went from one of its accounts to another,
 * the largest purchase at each merchant, and which merchants share a bank's text. Most files begin with what came last.
 */
export async function readHints(transact: Transact<JobScope>, importId: string, mark: MarkEntry) {
  const transfers = createTransferFinder();
  const purchases = new Map<string, number>();
  const namedBy = new Map<string, string | null>();

  function note(entry: Entry) {
    const marked = mark(entry);
    transfers.add(entry);
    notePurchase(purchases, marked);
    const text = toStatementKey(marked);
    if (text) namedBy.set(text, namedBy.has(text) && namedBy.get(text) !== entry.merchant ? null : entry.merchant);
  }

  await readAll(transact, async (scope, limit, last?: { line: number }) => {
    const page = await selectEntries(scope, importId, limit, last).execute();
    return page.map(({ line, entry }) => {
      note(JSON.parse(entry) as Entry);
      return { line };
    });
  });
  return { mark, transfers, purchases, isShared: (text: string) => namedBy.get(text) === null };
}

/** The name by which a bank's own file would bring the merchant that another app calls otherwise. */
export const toStatementKey = ({ merchant, statement }: Pick<Entry, 'merchant' | 'statement'>) =>
  merchant && statement ? toNameKey(cutText(toMerchantName('', statement))) : '';
