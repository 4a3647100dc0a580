import type { DateTime } from 'luxon';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { QelButton } from '@/components/qel/QelButton';
import { QelView } from '@/components/qel/QelView';
import { useNavigation } from '@/navigation/useNavigation';
import type { BudgetSectionType } from '@common/lib/budget/amounts';
import { useBudgetData } from '../useBudgetData';
import { MoveMoneySheet } from './MoveMoneySheet';

export type MoveMoneyScreenProps = {
  /** The budget whose remaining amount was pressed: a category, a group, or the flexible bucket. */
  id: string;
  isGroup: boolean;
  groupType: BudgetSectionType;
  /** The first day of the month. */
  date: DateTime;
};

/** Moves planned money between two budgets of one month. */
export function MoveMoneyScreen({ date, ...pressed }: MoveMoneyScreenProps) {
  const { dismissModal } = useNavigation();
  const { budgetListData, isFlexBudgetSystem, error, refetch } = useBudgetData(date);

  if (budgetListData) {
    return <MoveMoneySheet {...pressed} budget={budgetListData} isFlexBudgeting={isFlexBudgetSystem} />;
  }
  return (
    <SlideOverModal
      title="Move money"
      headerLeft={
        <QelButton variant="text" colorScheme="secondary" onPress={dismissModal}>
          Cancel
        </QelButton>
      }
    >
      <QelView className="min-h-[184px] justify-center">
        {error ? <InlineError onRetry={() => refetch()} /> : <LoadingArea />}
      </QelView>
    </SlideOverModal>
  );
}
