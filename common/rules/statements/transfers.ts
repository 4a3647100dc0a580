import { toNameKey } from '../names.ts';
import type { Entry } from './reading.ts';

/** "Transfer : Savings", "Transfer to Savings" and "[Savings]" all name an account. */
const MOVE = /^transfers?\s*(:|to\b|from\b)?\s*/i;
const toAccountKey = (text: string) => toNameKey(text.replace(MOVE, '').replace(/^\[(.*)\]$/, '$1'));

type Told = Pick<Entry, 'account' | 'category' | 'cents' | 'date' | 'merchant' | 'statement'>;

/**
 * Finds what only went from one account of a file to another: where such an account is named as who was paid, or where the file
 * names no category and another account has the same amount the other way on that day.
 */
export function createTransferFinder() {
  const names = new Set<string>();
  /** By day and amount, the accounts in which nothing says what it was for. */
  const moved = new Map<string, Set<string>>();
  const keyOf = (date: string, cents: number) => `${date} ${cents}`;
  const isOther = (text: string, account: string) =>
    toAccountKey(text) !== toNameKey(account) && names.has(toAccountKey(text));
  return {
    add({ account, category, cents, date }: Told) {
      if (account) names.add(toNameKey(account));
      if (category || cents === 0) return;
      const key = keyOf(date, cents);
      moved.set(key, (moved.get(key) ?? new Set()).add(account));
    },
    /** Ask once all are added. */
    has({ account, category, cents, date, merchant, statement }: Told) {
      if (names.size < 2) return false;
      if (category) return isOther(category, account) && category.startsWith('[');
      if (isOther(merchant || statement, account)) return true;
      const others = cents === 0 ? undefined : moved.get(keyOf(date, -cents));
      return !!others && [...others].some((other) => other !== account);
    },
  };
}
