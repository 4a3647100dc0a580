import { toNameKey } from '../names.ts';
import type { Entry } from './reading.ts';

/** "Transfer : Savings", "Transfer to Savings", "To 'Savings'" and "[Savings]" all name an account. */
const MOVE = /^transfers?\s*(:|to\b|from\b)?\s*|^(to|from)\s+(?=['"])/i;
const toAccountKey = (text: string) => toNameKey(text.replace(MOVE, '').replace(/^(?:\[(.*)\]|(['"])(.*)\2)$/, '$1$3'));

type Told = Pick<Entry, 'account' | 'category' | 'cents' | 'date' | 'merchant' | 'statement'>;

/**
 * Finds what only went from one account of a file to another: where such an account is named as who was paid, or where another
 * account has the same amount the other way on that day, and no category says more than that.
 */
export function createTransferFinder() {
  const names = new Set<string>();
  const moved = new Map<string, Pick<Told, 'account' | 'category'>[]>();
  const keyOf = (date: string, cents: number) => `${date} ${cents}`;
  const isOther = (key: string, account: string) => key !== toNameKey(account) && names.has(key);
  /** Some apps have the other account for a category. */
  const saysNothing = (category: string) => !category || names.has(toNameKey(category));
  return {
    add({ account, category, cents, date }: Told) {
      if (account) names.add(toNameKey(account));
      if (cents === 0) return;
      const key = keyOf(date, cents);
      const same = moved.get(key);
      if (same) same.push({ account, category });
      else moved.set(key, [{ account, category }]);
    },
    /** Ask once all are added. */
    has({ account, category, cents, date, merchant, statement }: Told) {
      if (names.size < 2) return false;
      const named = toAccountKey(category || merchant || statement);
      if (isOther(named, account) && (!category || named !== toNameKey(category))) return true;
      const others = saysNothing(category) ? (moved.get(keyOf(date, -cents)) ?? []) : [];
      return others.some((other) => other.account !== account && saysNothing(other.category));
    },
  };
}
