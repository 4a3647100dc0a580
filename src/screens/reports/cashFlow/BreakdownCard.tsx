/*
 * Shows what one period's income or expenses are made of, grouped by whatever the second control
 * says. The parent owns the type, because it also switches it from outside the card, while the
 * grouping is local state. The breakdown arrives as the result of a hook that the parent runs, so
 * the card only picks a list from it and passes on its failure and loading state.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { SegmentedControl } from '@/components/kit/inputs/SegmentedControl';
import { Card } from '@/components/kit/layout/Card';
import { QelEmpty } from '@/components/qel/QelEmpty';
import { BREAKDOWN_OPTIONS, type BreakdownGroupKey, type CashFlowType } from '../breakdown';
import { CashFlowBreakdown } from '../components/CashFlowBreakdown';
import type { useCashFlowBreakdownData } from '../useCashFlowBreakdownData';

const TYPE_OPTIONS: { title: string; value: CashFlowType }[] = [
  { title: 'Expenses', value: 'expense' },
  { title: 'Income', value: 'income' },
];

interface Props {
  breakdown: ReturnType<typeof useCashFlowBreakdownData>;
  type: CashFlowType;
  onChangeType: (type: CashFlowType) => void;
}

export function BreakdownCard({ breakdown, type, onChangeType }: Props) {
  // Kept apart from `type`, so a switch between expenses and income leaves the grouping as it is.
  const [groupKey, setGroupKey] = useState<BreakdownGroupKey>('category');
  // Decides both the list and the empty text: with 'income' and the grouping 'category' the
  // entries are `breakdown.incomes.category`.
  const isIncome = type === 'income';

  return (
    <Card>
      <View className="gap-xs p-default pb-xs">
        <SegmentedControl options={TYPE_OPTIONS} value={type} onChange={onChangeType} />
        <SegmentedControl options={BREAKDOWN_OPTIONS} value={groupKey} onChange={setGroupKey} />
      </View>
      <View className="pb-xs">
        {breakdown.hasFailed ? (
          <InlineError message="We couldn't load the breakdown." onRetry={breakdown.refetch} />
        ) : (
          <CashFlowBreakdown
            groupKey={groupKey}
            filters={breakdown.filters ?? {}}
            entries={(isIncome ? breakdown.incomes : breakdown.expenses)[groupKey]}
            loading={!breakdown.isCurrent}
            empty={<QelEmpty title={isIncome ? 'No income' : 'No expenses'} description="Nothing in this period." />}
          />
        )}
      </View>
    </Card>
  );
}
