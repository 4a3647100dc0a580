/*
 * Explains the remainder of a walkthrough step by listing the rows behind it above the total. It
 * fetches and calculates nothing, so what it shows is as current as the props it was opened with.
 */
import { RowGroup } from '@/components/forms/RowGroup';
import { Screen } from '@/components/kit/layout/Screen';
import { PageBody } from '@/components/pages/PageBody';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import type { BudgetSummaryRow } from '@common/lib/budget/summary';
import { isNotNil } from '@common/lib/guards';

/**
 * The total is passed in beside the rows and isn't summed from them, so the caller must take both
 * from the same summary.
 */
type Props = { rows: readonly BudgetSummaryRow[]; leftToBudget: number };

/** How a step of the walkthrough comes to what is left to budget. */
export function BudgetOnboardingSummaryModal({ rows, leftToBudget }: Props) {
  // A row's value is tested for being present, not for being truthy: 0 is printed as an amount,
  // and only a missing value gives way to the placeholder in the secondary colour. Titles serve as
  // keys and so must differ within one list.
  return (
    <Screen>
      <PageBody>
        <QelText size="sm" color="secondary">
          This is the amount of income you have left to budget toward your expenses. If it’s negative, your expense
          budgets exceed your income.
        </QelText>
        <RowGroup>
          {rows.map(({ title, value, type, placeholder }) => (
            <QelView key={title} className="flex-row justify-between gap-sm px-xl py-sm">
              <QelText>{title}</QelText>
              <QelText
                color={isNotNil(value) ? (type === 'income' ? 'success' : 'primary') : 'secondary'}
                className="tabular-nums"
              >
                {isNotNil(value) ? formatCurrencyNoCents(value) : placeholder}
              </QelText>
            </QelView>
          ))}
          <QelView className="flex-row justify-between gap-sm border-t border-divider-primary px-xl py-default">
            <QelText weight="medium">Left to budget or save</QelText>
            <QelText weight="medium" color="success" className="tabular-nums">
              {formatCurrencyNoCents(leftToBudget)}
            </QelText>
          </QelView>
        </RowGroup>
      </PageBody>
    </Screen>
  );
}
