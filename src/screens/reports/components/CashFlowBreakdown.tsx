import { orderBy } from 'es-toolkit';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { useNavigation } from '@/navigation/useNavigation';
import type { TransactionFilterInput } from '@common/generated/graphql';
import type { BreakdownGroupKey, CashFlowEntry } from '../breakdown';
import type { CashFlowTimeframe } from '../cashFlowTimeframes';
import { SpendingBarRow } from './SpendingBarRow';

interface Props {
  entries: readonly CashFlowEntry[];
  /** What the entries' percentages are shares of. */
  total: number;
  groupKey: BreakdownGroupKey;
  /** Handed on to the details that the rows open, and so are the two below. */
  dateRange: { startDate: string; endDate: string };
  timeframe: CashFlowTimeframe;
  transactionFilters?: TransactionFilterInput;
  /** In place of opening the details. */
  onPressEntry?: (entry: CashFlowEntry) => void;
  loading?: boolean;
  /** Shown when there are no entries. */
  empty: ReactNode;
}

function useOpenEntry({ groupKey, dateRange, timeframe, transactionFilters }: Props) {
  const { navigateToRouteName } = useNavigation();
  const props = { ...dateRange, timeframe, transactionFilters };
  return ({ id }: CashFlowEntry) => {
    if (groupKey === 'category') navigateToRouteName('CategoryDetailContainer', { ...props, categoryId: id });
    else if (groupKey === 'group')
      navigateToRouteName('CategoryGroupDetailContainer', { ...props, categoryGroupId: id });
    else navigateToRouteName('MerchantDetailContainer', { ...props, merchantId: id });
  };
}

/** What a side of the cash flow is made of, the largest first. */
export function CashFlowBreakdown(props: Props) {
  const { entries, total, loading, empty } = props;
  const openDetail = useOpenEntry(props);
  const openEntry = props.onPressEntry ?? openDetail;
  if (loading) return <LoadingArea className="min-h-40" />;
  if (entries.length === 0) return empty;

  const ranked = orderBy(entries, ['value'], ['desc']);
  const largest = ranked[0]?.value ?? 0;
  return (
    <View className="gap-3xs">
      {ranked.map((entry) => (
        <SpendingBarRow
          key={entry.id}
          title={entry.name}
          icon={entry.icon}
          logoUrl={entry.logoUrl}
          type={entry.type}
          amount={entry.value}
          percent={total ? entry.value / total : 0}
          barPercent={Math.abs(entry.value / largest)}
          onPress={() => openEntry(entry)}
        />
      ))}
    </View>
  );
}
