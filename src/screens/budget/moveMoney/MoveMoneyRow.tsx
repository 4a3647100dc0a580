/*
 * Draws a pressable row for one side of a money move: a label, then the chosen budget and what
 * remains of it. While loading, a spinner replaces both, but the label stays and the row can still
 * be pressed.
 */
import { QelPressable } from '@/components/qel/QelPressable';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';
import { formatMoney } from '@/lib/privacy/formatCurrency';
import { formatBudgetAmount } from '@common/lib/budget/amounts';
import type { Maybe } from '@common/lib/guards';

type Props = {
  label: string;
  /**
   * Without a title the row reads as a prompt to select a budget.
   */
  title?: string;
  /**
   * Shown only beside a title.
   */
  amountRemaining?: Maybe<number>;
  loading?: boolean;
  onPress: () => void;
};

/** One side of a move, with what is left of its budget. */
export function MoveMoneyRow({ label, title, amountRemaining, loading, onPress }: Props) {
  // The text and its color both come from this one formatted number, so the danger color goes with
  // the same negative value that is displayed.
  const remaining = formatBudgetAmount(amountRemaining);
  return (
    <QelPressable
      className="h-[50px] flex-row items-center gap-[15px] border-b border-divider-primary px-xl active:bg-background-primary-hover web:hover:bg-background-primary-hover"
      onPress={onPress}
    >
      <QelText size="xs" weight="bold" color="secondary" numberOfLines={1} className="w-12 text-right uppercase">
        {label}
      </QelText>
      {loading ? (
        <QelSpinner size="sm" />
      ) : (
        <>
          <QelText numberOfLines={1} color={title ? 'primary' : 'secondary'} className="flex-1">
            {title ?? 'Select a budget'}
          </QelText>
          {!!title && (
            <QelText
              size="xs"
              weight="medium"
              color={remaining < 0 ? 'danger' : 'secondary'}
              className="italic tabular-nums"
            >
              {formatMoney(remaining, { decimalCount: 0 })} remaining
            </QelText>
          )}
        </>
      )}
    </QelPressable>
  );
}
