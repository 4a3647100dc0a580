/*
 * Lays out the savings figures above the grouped insights and lets a figure scroll to its group.
 * Layout events write the top of the first group of a status into a ref, and a press reads it from
 * there later, so no render is needed in between.
 */
import { useRef, type ComponentRef } from 'react';
import { View, type ScrollView } from 'react-native';
import { FOUND_MONEY_ADVICE } from '@common/copy/foundMoneyAdvice';
import type { FinancialInsight } from '../insights';
import { AdviceGroupSection } from '../list/AdviceGroupSection';
import { groupInsights, type AdviceGroup } from '../state/groupInsights';
import { AdvicePage } from './AdvicePage';
import { AdviceStatsCard, type AdviceFigures } from './AdviceStatsCard';

interface Props extends AdviceFigures {
  insights: readonly FinancialInsight[];
  onRefresh: () => unknown;
}

/** The sums, whose cells lead to their groups, and the groups. */
export function AdviceResults({ insights, onRefresh, ...figures }: Props) {
  const page = useRef<ComponentRef<typeof ScrollView>>(null);
  const tops = useRef<Partial<Record<AdviceGroup['status'], number>>>({});
  const groups = groupInsights({ insights, totalCapturedSavings: figures.totalCapturedSavings });
  // Without a group of that status it gives undefined, and the stats card then draws a plain cell
  // instead of a button.
  const scrollTo = (status: AdviceGroup['status']) =>
    groups.some((group) => group.status === status)
      ? () => page.current?.scrollTo({ y: tops.current[status], animated: true })
      : undefined;

  return (
    <AdvicePage ref={page} onRefresh={onRefresh} disclaimer={FOUND_MONEY_ADVICE.DISCLAIMER_POST_OPT_IN}>
      <AdviceStatsCard {...figures} onPressActive={scrollTo('active')} onPressCompleted={scrollTo('completed')} />
      {groups.map((group, index) => {
        // Several groups may share a status, and the cell should lead to the uppermost: with
        // active, active, completed, the groups at 0 and 2 record their tops and the one at 1
        // doesn't.
        const isFirst = groups.findIndex(({ status }) => status === group.status) === index;
        return (
          <View
            key={`${group.status} ${group.section}`}
            onLayout={({ nativeEvent }) => isFirst && (tops.current[group.status] = nativeEvent.layout.y)}
          >
            <AdviceGroupSection group={group} />
          </View>
        );
      })}
    </AdvicePage>
  );
}
