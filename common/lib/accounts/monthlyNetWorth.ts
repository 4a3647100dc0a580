import { sumCurrencyAmounts } from '../money';

interface SnapshotByType {
  accountType?: string | null;
  month?: string | null;
  balance?: number | null;
}

type MonthlyNetWorth = { month: string; net: number } & Record<string, string | number>;

/** A record for each month, earliest first: `month` as "yyyy-MM", each account type's balance by its name, and `net`. */
export function compileMonthlyNetWorthData(snapshots: readonly SnapshotByType[]): MonthlyNetWorth[] {
  const byMonth = new Map<string, Record<string, number>>();
  for (const { accountType, month, balance } of snapshots) {
    if (!accountType || !month) continue;
    const key = month.slice(0, 'yyyy-MM'.length);
    const balances = byMonth.get(key) ?? {};
    balances[accountType] = sumCurrencyAmounts([balances[accountType], balance]);
    byMonth.set(key, balances);
  }
  return [...byMonth]
    .sort(([a], [b]) => a.localeCompare(b))
    .map(([month, balances]) => ({ ...balances, month, net: sumCurrencyAmounts(Object.values(balances)) }));
}
