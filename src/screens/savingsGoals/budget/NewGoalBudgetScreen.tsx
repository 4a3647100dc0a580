import { DateTime } from 'luxon';
import { useState } from 'react';
import { EditGoalBudgetGrowthRates } from './EditGoalBudgetGrowthRates';

/** Plans a goal that the update to savings goals has just made, from this month on. */
export function NewGoalBudgetScreen({ goalId }: { goalId: string }) {
  const [date] = useState(() => DateTime.now());
  return <EditGoalBudgetGrowthRates goalId={goalId} date={date} />;
}
