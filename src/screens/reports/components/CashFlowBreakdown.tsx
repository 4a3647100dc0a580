import { orderBy, sumBy } from 'es-toolkit';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { useOpenFigure } from '@/screens/transactions/useOpenFigure';
import type { TransactionFilterInput } from '@common/generated/graphql';
import { getEntryFilters, type BreakdownGroupKey, type CashFlowEntry } from '../breakdown';
import { SpendingBarRow } from './SpendingBarRow';

interface Props {
  entries: readonly CashFlowEntry[];
  /** How many of them are listed: all unless given. */
  limit?: number;
  groupKey: BreakdownGroupKey;
  /** Those that the entries are of. */
  filters: TransactionFilterInput;
  loading?: boolean;
  /** Shown when there are no entries. */
  empty: ReactNode;
}

/** What a side of the cash flow is made of, the largest first. An entry opens to what it counts. */
export function CashFlowBreakdown({ entries, limit, groupKey, filters, loading, empty }: Props) {
  const openFigure = useOpenFigure();
  if (loading) return <LoadingArea className="min-h-40" />;
  if (entries.length === 0) return empty;

  const ranked = orderBy(entries, ['value'], ['desc']);
  const largest = ranked[0]?.value ?? 0;
  // What refunds take off would make the shares of the others larger than they were.
  const whole = sumBy(entries, ({ value }) => Math.max(0, value));
  return (
    <View className="gap-3xs">
      {ranked.slice(0, limit).map((entry) => (
        <SpendingBarRow
          key={entry.id}
          title={entry.name}
          icon={entry.icon}
          logoUrl={entry.logoUrl}
          type={entry.type}
          amount={entry.value}
          percent={whole ? entry.value / whole : 0}
          barPercent={Math.abs(entry.value / largest)}
          onPress={() => openFigure({ title: entry.name, filters: getEntryFilters(filters, groupKey, entry) })}
        />
      ))}
    </View>
  );
}
