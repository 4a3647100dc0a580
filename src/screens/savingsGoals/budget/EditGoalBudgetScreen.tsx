import type { DateTime } from 'luxon';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { useSavingsGoalsFeatureStatus } from '../shared/useSavingsGoalsFeatureStatus';
import { EditGoalBudgetGrowthRates } from './EditGoalBudgetGrowthRates';
import { EditGoalBudgetLegacy } from './EditGoalBudgetLegacy';

export interface EditGoalBudgetProps {
  goalId: string;
  /** What the budget shows. */
  initialAmount: number;
  /** In the month to plan. */
  date: DateTime;
  /** Called once something has been saved. */
  onUpdate?: () => unknown;
}

/** Plans a month of a savings goal. Where accounts don't grow, it doesn't matter from which the money comes. */
export function EditGoalBudgetScreen(props: EditGoalBudgetProps) {
  const { status, isGrowthRatesEnabled } = useSavingsGoalsFeatureStatus();
  if (status === 'loading') return <LoadingArea />;
  return isGrowthRatesEnabled ? <EditGoalBudgetGrowthRates {...props} /> : <EditGoalBudgetLegacy {...props} />;
}
