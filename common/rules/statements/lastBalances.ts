import { toNameKey } from '../names.ts';
import { readCents } from './amounts.ts';
import { holdsBalances, type Entry, type Reading } from './reading.ts';

/** Collects what was left in each account after its last row, if the file tells. */
export function createLastBalances({ columns, decimal }: Pick<Reading, 'columns' | 'decimal'>) {
  const { balance } = columns;
  /** By account, the days of its rows in the file's order, each with the balances of its first and of its last one. */
  const accounts = new Map<string, { date: string; first: number; last: number }[]>();
  return {
    add({ account, date }: Entry, cells: readonly string[]) {
      const cents =
        balance === undefined || holdsBalances(columns) ? undefined : readCents(cells[balance] ?? '', decimal);
      if (cents === undefined) return;
      const key = toNameKey(account);
      const days = accounts.get(key) ?? [];
      accounts.set(key, days);
      const day = days.at(-1);
      if (day?.date === date) day.last = cents;
      else days.push({ date, first: cents, last: cents });
    },
    /** In cents, by the account's name. */
    list: (): Record<string, number> =>
      Object.fromEntries(
        [...accounts].flatMap(([key, days]) => {
          const [first, last] = [days[0], days.at(-1)];
          if (!first || !last) return [];
          // Many banks begin with the latest row.
          return [[key, first.date > last.date ? first.first : last.last]];
        }),
      ),
  };
}
