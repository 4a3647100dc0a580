/*
 * Compares the flexible budget with the sum of what its categories were given, and shows the
 * difference in a row. A press explains the figure in a tooltip. If the categories got more than
 * the budget holds, that tooltip also has a button which raises the budget to their sum. Nothing
 * is kept in state: the row is worked out anew from its props.
 */
import type { DateTime } from 'luxon';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { TooltipModalRoute } from '@/components/routes';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { BUDGET } from '@common/copy/budget';
import { formatBudgetAmount, sumBudgetAmountFields } from '@common/lib/budget/amounts';
import type { DisplayBudgetItem } from '@common/lib/budget/displayTypes';
import { useUpdateFlexBudgetMutation } from '../useUpdateFlexBudgetMutation';

const { FLEXIBLE_BUDGET, FLEXIBLE_BUDGET_EXCEEDED } = BUDGET;

type Props = { date: DateTime; flexBudget: number; flexCategories: readonly DisplayBudgetItem[] };

/** What the flexible budget hasn't given to any of its categories. Where they got more, it offers to raise the budget. */
export function BudgetAvailableFlexAmount({ date, flexBudget, flexCategories }: Props) {
  const { showModal } = useNavigation();
  const { createFlexBudgetUpdater } = useUpdateFlexBudgetMutation();
  // Both amounts pass through formatBudgetAmount before they are compared, so that they are
  // subtracted in the same form.
  const given = formatBudgetAmount(sumBudgetAmountFields(flexCategories.map(({ amounts }) => amounts)).budgeted);
  // With a budget of 500 and 620 given, left is -120. The row then shows 120 as over the budget,
  // and the button writes 620, which brings left to 0.
  const left = formatBudgetAmount(flexBudget) - given;
  // Exactly 0 is not exceeded: everything is given away, and the row reads "Unallocated".
  const isExceeded = left < 0;

  const explain = () =>
    showModal(
      TooltipModalRoute,
      isExceeded
        ? {
            title: FLEXIBLE_BUDGET_EXCEEDED.TOOLTIP_TITLE,
            text: FLEXIBLE_BUDGET_EXCEEDED.TOOLTIP_TEXT(
              formatCurrencyNoCents(flexBudget),
              formatCurrencyNoCents(given),
            ),
            button: {
              displayText: FLEXIBLE_BUDGET_EXCEEDED.TOOLTIP_BUTTON_TEXT,
              // The new budget shows at once, and a failure is told.
              onPress: () => void createFlexBudgetUpdater(date)({ amount: given }),
              dismissAfterPress: true,
            },
          }
        : { title: FLEXIBLE_BUDGET.TOOLTIP_TITLE, text: FLEXIBLE_BUDGET.TOOLTIP_TEXT },
    );

  // The text says which side of the budget the amount is on, so the minus sign is dropped.
  return (
    <QelPressable
      onPress={explain}
      className="min-h-11 flex-row items-center gap-2xs border-t border-divider-primary px-sm active:bg-background-primary-hover web:hover:bg-background-primary-hover"
    >
      <QelText size="sm" color={isExceeded ? 'danger' : 'secondary'}>
        {isExceeded ? 'Over the flexible budget' : 'Unallocated'}
      </QelText>
      <Icon name="info" size={12} color={isExceeded ? 'content.danger' : 'content.secondary'} />
      <QelText size="sm" color={isExceeded ? 'danger' : 'secondary'} className="ml-auto tabular-nums">
        {formatCurrencyNoCents(Math.abs(left))}
      </QelText>
    </QelPressable>
  );
}
