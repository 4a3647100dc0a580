import { toNameKey } from '../../common/rules/names.ts';
import { readName } from '../../common/rules/statements/bankTexts.ts';
import type { Entry } from '../../common/rules/statements/reading.ts';
import type { Account } from '../accounts/accounts.ts';
import type { Scope } from '../frame/context.ts';
import { cutText } from '../frame/input.ts';
import { toMerchantName } from '../merchants/merchantNames.ts';
import { readUsualCategory } from './chosenCategories.ts';
import { findKind, findSaid } from './kinds.ts';

type Told = Pick<Entry, 'merchant' | 'statement' | 'method' | 'cents'>;

/** What to call the merchant of a row. A name in a file of this app is one that a member has seen. */
export const nameOf = ({ merchant, statement }: Told, isOwn: boolean) =>
  cutText(isOwn ? merchant || statement : toMerchantName(merchant, statement));

/** Keeps what a purchase came to, if it is the largest one so far at its merchant. */
export function notePurchase(largest: Map<string, number>, entry: Told) {
  if (entry.cents >= 0) return;
  const name = toNameKey(nameOf(entry, false));
  largest.set(name, Math.max(-entry.cents, largest.get(name) ?? 0));
}

/** Finds the largest purchase at each merchant, by the name in its text. */
export function findLargestPurchases(entries: readonly Told[]) {
  const largest = new Map<string, number>();
  for (const entry of entries) notePurchase(largest, entry);
  return largest;
}

interface Sorted {
  entry: Told;
  account: Pick<Account, 'isAsset'> & Partial<Pick<Account, 'type'>>;
  merchantId: string;
  /** What the file's own category is in the household. */
  namedId?: string;
}

/**
 * Finds the category of a bank's row: what the household last chose for its merchant, or else the one that the file names, that the
 * merchant had before, or that the bank's words say. No row of this file changes anything in that yet. What a shop gives back
 * belongs to what was bought there, and is never more than that. So an employer's pay is income also where its people eat.
 */
export function createSorter(purchases: ReadonlyMap<string, number>) {
  const usual = new Map<string, Awaited<ReturnType<typeof readUsualCategory>>>();
  const largest = new Map<string, number>();

  return (scope: Scope, idOf: (key: ReturnType<typeof findKind>) => string, isCategory: (id: string) => boolean) => {
    async function findUsual({ entry, account, merchantId }: Sorted, isPaidIn: boolean) {
      const cents = isPaidIn ? Math.abs(entry.cents) : -Math.abs(entry.cents);
      const text = entry.merchant || entry.statement;
      // The next check may be anybody's, but the rent is the same each month. Cash is always cash.
      const isAnybodys = readName(text).isNobody && findSaid(text, cents, account) !== 'cash';
      const key = `${merchantId} ${isAnybodys ? cents : isPaidIn}`;
      const known = usual.get(key);
      // Somebody may have deleted it since.
      if (!usual.has(key) || (known && !isCategory(known.categoryId)))
        usual.set(key, await readUsualCategory(scope, merchantId, isAnybodys ? { cents } : { isPaidIn }));
      return usual.get(key);
    }

    async function readLargest(merchantId: string) {
      const { cents } = await scope.db
        .selectFrom('transaction')
        .select(({ fn }) => fn.min<number | null>('cents').as('cents'))
        .where('merchantId', '=', merchantId)
        .executeTakeFirstOrThrow();
      return -(cents ?? 0);
    }

    async function wasBought({ entry, merchantId }: Sorted) {
      if ((purchases.get(toNameKey(nameOf(entry, false))) ?? 0) >= entry.cents) return true;
      const known = largest.get(merchantId) ?? (await readLargest(merchantId));
      largest.set(merchantId, known);
      return known >= entry.cents;
    }

    return async (sorted: Sorted) => {
      const { entry, account, namedId } = sorted;
      const isPaidIn = entry.cents > 0;
      const own = await findUsual(sorted, isPaidIn);
      if (own?.isChosen) return own;
      const kind = findKind(entry, account);
      const isRefund = isPaidIn && (kind === 'uncategorized' || (kind === 'other_income' && (await wasBought(sorted))));
      const bought = isRefund ? await findUsual(sorted, false) : undefined;
      if (bought?.isChosen) return bought;
      const categoryId = namedId ?? (own ?? bought)?.categoryId ?? idOf(isRefund ? 'uncategorized' : kind);
      return { categoryId, isChosen: false };
    };
  };
}
