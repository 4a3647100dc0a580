import { toNameKey } from '../names.ts';
import type { Entry } from './reading.ts';

/** "Transfer : Savings", "Transfer to Savings", "To 'Savings'" and "[Savings]" all name an account. */
const MOVE = /^transfers?\s*(:|to\b|from\b)?\s*|^(to|from)\s+(?=['"])/i;
const toAccountKey = (text: string) => toNameKey(text.replace(MOVE, '').replace(/^(?:\[(.*)\]|(['"])(.*)\2)$/, '$1$3'));

type Row = Pick<Entry, 'account' | 'category' | 'cents' | 'date' | 'merchant' | 'statement'>;

/**
 * Finds what only went from one account of a file to another, as other apps write it: with such an account for who was paid, or for
 * the category of both halves. What banks write of it is compared when it is there.
 */
export function createTransferFinder() {
  const names = new Set<string>();
  const moved = new Map<string, Pick<Row, 'account' | 'category'>[]>();
  const keyOf = (date: string, cents: number) => `${date} ${cents}`;
  const isOther = (key: string, account: string) => key !== toNameKey(account) && names.has(key);
  return {
    add({ account, category, cents, date }: Row) {
      if (account) names.add(toNameKey(account));
      if (!category || cents === 0) return;
      const key = keyOf(date, cents);
      const same = moved.get(key);
      if (same) same.push({ account, category });
      else moved.set(key, [{ account, category }]);
    },
    /** Whether an entry is one half of such a transfer. Ask once all are added. */
    has({ account, category, cents, date, merchant, statement }: Row) {
      if (names.size < 2) return false;
      const named = toAccountKey(category || merchant || statement);
      if (isOther(named, account) && (!category || named !== toNameKey(category))) return true;
      const isAccount = (name: string) => names.has(toNameKey(name));
      const others = isAccount(category) ? (moved.get(keyOf(date, -cents)) ?? []) : [];
      return others.some((other) => other.account !== account && isAccount(other.category));
    },
  };
}
