/*
 * Lists previewed changes under a heading for each date, newest first, and asks for further pages
 * through the parent. The flat results are grouped into sections, and each result is split into
 * the transaction as it is and the changes to it, which together fill one row.
 */
import { groupBy } from 'es-toolkit';
import { useMemo } from 'react';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { ListBand } from '@/components/kit/lists/ListBand';
import { SectionList } from '@/components/kit/lists/SectionList';
import { isoDateToMonthDayAndYear } from '@common/lib/dates';
import { formatCategory } from '@common/lib/strings';
import { PreviewTransactionChangeRow } from './PreviewTransactionChangeRow';
import type { PreviewResult } from './usePreviewRuleQuery';

type Section = { date: string; data: PreviewResult[] };

type Props = { data: readonly PreviewResult[]; hasNextPage: boolean; onRequestNextPage: () => void };

export function PreviewTransactionChangesList({ data, hasNextPage, onRequestNextPage }: Props) {
  // All loaded results are regrouped when `data` changes, so a date that is spread over two pages
  // still gets a single section.
  const sections = useMemo(() => {
    const byDate = groupBy(data, ({ transaction }) => transaction.date);
    // The swapped comparison puts later dates first. ISO dates sort correctly as text because
    // their parts are padded: 03-10 comes above 03-09. Within a date, results keep their incoming
    // order.
    return Object.entries(byDate)
      .map(([date, results]): Section => ({ date, data: results }))
      .sort((first, second) => second.date.localeCompare(first.date));
  }, [data]);

  // In each row `changes` is spread first so that the props after it win: `newCategory` arrives as
  // an object and is replaced by its formatted text. For both the current and the new goal, a
  // savings goal is preferred, with the other kind of goal as fallback.
  return (
    <SectionList<PreviewResult, Section>
      sections={sections}
      keyExtractor={({ transaction }) => transaction.id}
      initialNumToRender={24}
      hasNextPage={hasNextPage}
      onRequestNextPage={onRequestNextPage}
      ListFooterComponent={hasNextPage ? <LoadingArea /> : undefined}
      renderSectionHeader={({ section }) => <ListBand title={isoDateToMonthDayAndYear(section.date)} />}
      renderItem={({ item: { transaction, ...changes } }) => (
        <PreviewTransactionChangeRow
          {...changes}
          name={transaction.merchant.name}
          category={formatCategory(transaction.category)}
          amount={transaction.amount}
          newCategory={changes.newCategory && formatCategory(changes.newCategory)}
          savingsGoal={transaction.savingsGoalEvent?.goal ?? transaction.goal}
          newSavingsGoal={changes.newSavingsGoal ?? changes.newGoal}
          businessEntity={transaction.businessEntity}
          ownedByUser={transaction.ownedByUser}
        />
      )}
    />
  );
}
