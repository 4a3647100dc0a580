import { Empty } from '@/components/kit/feedback/Empty';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Card } from '@/components/kit/layout/Card';
import { Dimmed } from '@/components/kit/layout/Dimmed';
import { Screen, type ScreenProps } from '@/components/kit/layout/Screen';
import { QelText } from '@/components/qel/QelText';
import { NavBar } from '@/navigation/bars/NavBar';
import { CashFlowDetailScreen } from '@/screens/reports/components/CashFlowDetailScreen';
import type { useCashFlowDetail } from '@/screens/reports/components/useCashFlowDetail';
import { TIMEFRAME_MONTH } from '@common/constants/timeframes';
import type { BudgetMonthAmountsFieldsFragment } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { CategoryBudgetTransactionsSummary } from './CategoryBudgetTransactionsSummary';

interface Props {
  /** Absent while the category or group loads. */
  title?: string;
  cashFlow: ReturnType<typeof useCashFlowDetail>;
  /** The budget of the chosen month, or of the one before while that loads. */
  amounts?: Maybe<BudgetMonthAmountsFieldsFragment>;
  areAmountsOld: boolean;
  rolloverStartingBalance?: Maybe<number>;
  /** Why there is no budget of its own. */
  reasonForNoBudget?: string;
  isMissing: boolean;
  screenError: ScreenProps['screenError'];
  onEdit: () => void;
  onRefresh: () => unknown;
  onPressResetRollover?: () => void;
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
    if (!budget.amounts) return title === undefined && <LoadingArea />;

    const { plannedAmount, actualAmount, remainingAmount, previousMonthRolloverAmount, rolloverType } = budget.amounts;
    return (
      <Dimmed disabled={budget.areAmountsOld}>
        <CategoryBudgetTransactionsSummary
          plannedAmount={plannedAmount ?? 0}
          actualAmount={actualAmount ?? 0}
          remainingAmount={remainingAmount ?? 0}
          isIncome={detail.isIncome}
          rolloverAmount={rolloverType ? (previousMonthRolloverAmount ?? 0) : undefined}
          rolloverStartingBalance={budget.rolloverStartingBalance}
          onPressResetRollover={budget.onPressResetRollover}
        />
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
