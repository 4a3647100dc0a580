import { View } from 'react-native';
import { Empty } from '@/components/kit/feedback/Empty';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Card } from '@/components/kit/layout/Card';
import { Dimmed } from '@/components/kit/layout/Dimmed';
import { Screen, type ScreenProps } from '@/components/kit/layout/Screen';
import { QelText } from '@/components/qel/QelText';
import { NavBar } from '@/navigation/bars/NavBar';
import { CashFlowDetailScreen } from '@/screens/reports/components/CashFlowDetailScreen';
import type { useCashFlowDetail } from '@/screens/reports/components/useCashFlowDetail';
import { TIMEFRAME_MONTH } from '@common/constants/timeframes';
import { CategoryBudgetTransactionsSummary, type DetailBudget } from './CategoryBudgetTransactionsSummary';

interface Props {
  /** Absent while the category or group loads. */
  title?: string;
  cashFlow: ReturnType<typeof useCashFlowDetail>;
  /** Those of the chosen month, or of the one before while that loads. Absent until there is one. */
  budgets?: readonly DetailBudget[];
  areAmountsOld: boolean;
  /** Given where they couldn't be loaded. */
  onRetryBudget?: () => unknown;
  /** Why there are none. */
  reasonForNoBudget?: string;
  /** What the figure above them counts, and they don't. */
  leftOut?: string;
  isMissing: boolean;
  screenError: ScreenProps['screenError'];
  onEdit: () => void;
  onRefresh: () => unknown;
}

/** The cash flow of a category or a group by period, its transactions, and in a month its budget. */
export function CategoryDetailScreen({ title, cashFlow, isMissing, screenError, onEdit, onRefresh, ...budget }: Props) {
  const { detail, filterButton, timeframe } = cashFlow;

  function renderBudget() {
    if (budget.reasonForNoBudget) {
      return (
        <Card padding>
          <QelText color="secondary">{budget.reasonForNoBudget}</QelText>
        </Card>
      );
    }
    if (budget.onRetryBudget) {
      return <InlineError title="We couldn't load the budget" onRetry={budget.onRetryBudget} />;
    }
    if (!budget.budgets) return <LoadingArea />;
    return (
      <Dimmed disabled={budget.areAmountsOld} className="gap-default">
        {budget.budgets.map((each) => (
          <CategoryBudgetTransactionsSummary key={each.title ?? ''} {...each} isIncome={detail.isIncome} />
        ))}
        {!!budget.leftOut && (
          <View className="px-default">
            <QelText size="sm" color="secondary">
              {budget.leftOut}
            </QelText>
          </View>
        )}
      </Dimmed>
    );
  }

  return (
    <>
      <NavBar
        title={title ?? (isMissing || screenError ? '' : 'Loading...')}
        right={!isMissing && [title !== undefined && { icon: 'edit', onPress: onEdit }, filterButton]}
      />
      <Screen screenError={screenError}>
        {isMissing ? (
          <Empty icon="search" title="Nothing found" subtitle="It may have been deleted." />
        ) : (
          <CashFlowDetailScreen {...detail} onRefresh={() => Promise.all([detail.onRefresh(), onRefresh()])}>
            {timeframe === TIMEFRAME_MONTH && renderBudget()}
          </CashFlowDetailScreen>
        )}
      </Screen>
    </>
  );
}
