/*
 * Shows one side of the cash flow as a card with a heading, its total and its entries, shortened
 * at first when the list is long. The parent renders it once for income and once for expenses. The
 * limit is only a matter of display: the full list is always passed on, and the button that lifts
 * the limit disappears once it is pressed.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { QelButton } from '@/components/qel/QelButton';
import { QelEmpty } from '@/components/qel/QelEmpty';
import { QelText } from '@/components/qel/QelText';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { formatThousands } from '@/lib/privacy/formatNumbers';
import type { TransactionFilterInput } from '@common/generated/graphql';
import type { BreakdownGroupKey, CashFlowEntry } from '../breakdown';
import { CashFlowBreakdown } from '../components/CashFlowBreakdown';

/**
 * Ten entries are shown in full without a button; with eleven, the first ten appear above "Show
 * all 11".
 */
const FIRST_ENTRIES = 10;

type Props = {
  title: string;
  entries: readonly CashFlowEntry[];
  /**
   * Comes from the caller and is not summed from `entries`, so shortening the list does not change
   * it.
   */
  total: number;
  groupKey: BreakdownGroupKey;
  /** Those that the entries are of. */
  filters: TransactionFilterInput;
  /**
   * The title of the empty state.
   */
  emptyText: string;
};

/** What the income or the expenses are made of. */
export function BreakdownSection({ title, entries, total, groupKey, filters, emptyText }: Props) {
  // Nothing sets this back to false, so the section stays open while mounted, even when its
  // entries change.
  const [showsAll, setShowsAll] = useState(false);

  return (
    <View className="min-w-0 shrink grow basis-80 overflow-hidden rounded-lg bg-background-primary pb-xs shadow-sm">
      <View className="flex-row items-baseline justify-between gap-default px-default pt-default pb-xs">
        <QelText role="heading" aria-level={2} size="lg" weight="medium">
          {title}
        </QelText>
        <QelText weight="medium" className="tabular-nums">
          {formatCurrencyNoCents(total)}
        </QelText>
      </View>
      <CashFlowBreakdown
        entries={entries}
        limit={showsAll ? undefined : FIRST_ENTRIES}
        groupKey={groupKey}
        filters={filters}
        empty={<QelEmpty title={emptyText} />}
      />
      {entries.length > FIRST_ENTRIES && !showsAll && (
        <QelButton variant="text" className="mx-default mt-2xs" onPress={() => setShowsAll(true)}>
          {`Show all ${formatThousands(entries.length)}`}
        </QelButton>
      )}
    </View>
  );
}
