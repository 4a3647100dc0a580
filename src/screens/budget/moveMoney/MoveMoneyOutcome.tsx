/*
 * Two status views for a money move: a turning icon with a sentence that names the amount and both
 * categories, and a check mark with a word of success. Neither holds state or starts the move; the
 * caller decides which one to draw. Both fill their parent.
 */
import { Icon } from '@/components/kit/media/Icon';
import { RotateView } from '@/components/kit/motion/RotateView';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { formatMoney } from '@/lib/privacy/formatCurrency';

/**
 * Shared, so the icon keeps its size when one view replaces the other.
 */
const ICON_SIZE = 68;

type PendingProps = { amount: number; fromCategoryLabel: string; toCategoryLabel: string };

export function MoveMoneyPending({ amount, fromCategoryLabel, toCategoryLabel }: PendingProps) {
  // The status role lets assistive technology announce the text.
  return (
    <QelView role="status" className="flex-1 items-center justify-center gap-sm border-b border-divider-primary px-xl">
      <RotateView>
        <Icon name="refresh-cw" size={ICON_SIZE} color="content.secondary" />
      </RotateView>
      <QelText className="text-center">
        Moving <QelText weight="medium">{formatMoney(amount, { decimalCount: 0 })}</QelText> from{' '}
        <QelText weight="medium">{fromCategoryLabel}</QelText> to <QelText weight="medium">{toCategoryLabel}</QelText>.
      </QelText>
    </QelView>
  );
}

export function MoveMoneySuccess() {
  return (
    <QelView role="status" className="flex-1 items-center justify-center gap-sm border-b border-divider-primary">
      <Icon name="check-circle" size={ICON_SIZE} color="green10" />
      <QelText weight="medium" color="success">
        Success!
      </QelText>
    </QelView>
  );
}
