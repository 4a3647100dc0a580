import { omit, orderBy } from 'es-toolkit';
import { useState } from 'react';
import { View } from 'react-native';
import { QelButton } from '@/components/qel/QelButton';
import { QelEmpty } from '@/components/qel/QelEmpty';
import { QelText } from '@/components/qel/QelText';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { formatThousands } from '@/lib/privacy/formatNumbers';
import { useNavigation } from '@/navigation/useNavigation';
import { DEFAULT_TIMEFRAME, TIMEFRAME_OPTIONS } from '@common/constants/timeframes';
import type { Timeframe, TransactionFilterInput } from '@common/generated/graphql';
import type { BreakdownGroupKey, CashFlowEntry } from '../breakdown';
import { CashFlowBreakdown } from '../components/CashFlowBreakdown';
import { ReportTransactionsScreenRoute } from '../routes';

const FIRST_ENTRIES = 10;

const FILTER_KEYS = { category: 'categories', group: 'categoryGroups', merchant: 'merchants' } as const;

/** The filters that the details of a category, a group or a merchant take over. */
const DETAIL_FILTERS = [
  'startDate',
  'endDate',
  'accounts',
  'tags',
  'ownershipSet',
  'businessEntitySet',
  'transactionVisibility',
] as const;

type Props = {
  title: string;
  entries: readonly CashFlowEntry[];
  total: number;
  groupKey: BreakdownGroupKey;
  /** Those that the entries are of. */
  filters: TransactionFilterInput;
  /** The size of the one period that the entries are of, if it is one. */
  period?: Timeframe;
  emptyText: string;
};

/** What the income or the expenses are made of. An entry opens to its details, or to the very transactions. */
export function BreakdownSection({ title, entries, total, groupKey, filters, period, emptyText }: Props) {
  const { push } = useNavigation();
  const [showsAll, setShowsAll] = useState(false);
  const ranked = orderBy(entries, ['value'], ['desc']);
  const { startDate, endDate } = filters;

  const detailTimeframe = TIMEFRAME_OPTIONS.find(({ value }) => value === period)?.value;
  const hasDetails = detailTimeframe && Object.keys(omit(filters, DETAIL_FILTERS)).length === 0;
  const openTransactions = ({ id, name }: CashFlowEntry) =>
    push(ReportTransactionsScreenRoute, { title: name, filters: { ...filters, [FILTER_KEYS[groupKey]]: [id] } });

  return (
    <View className="min-w-80 flex-1 overflow-hidden rounded-lg bg-background-primary pb-xs shadow-sm">
      <View className="flex-row items-baseline justify-between gap-default px-default pt-default pb-xs">
        <QelText role="heading" aria-level={2} size="lg" weight="medium">
          {title}
        </QelText>
        <QelText weight="medium" className="tabular-nums">
          {formatCurrencyNoCents(total)}
        </QelText>
      </View>
      <CashFlowBreakdown
        entries={showsAll ? ranked : ranked.slice(0, FIRST_ENTRIES)}
        total={total}
        groupKey={groupKey}
        dateRange={{ startDate: startDate ?? '', endDate: endDate ?? '' }}
        timeframe={detailTimeframe ?? DEFAULT_TIMEFRAME}
        transactionFilters={filters}
        onPressEntry={hasDetails ? undefined : openTransactions}
        empty={<QelEmpty title={emptyText} />}
      />
      {ranked.length > FIRST_ENTRIES && !showsAll && (
        <QelButton variant="text" className="mx-default mt-2xs" onPress={() => setShowsAll(true)}>
          {`Show all ${formatThousands(ranked.length)}`}
        </QelButton>
      )}
    </View>
  );
}
