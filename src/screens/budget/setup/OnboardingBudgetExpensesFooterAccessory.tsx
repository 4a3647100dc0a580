/*
 * Shows a titled total above a step's button and supplies the colour rule for totals, which the
 * success screen shares.
 */
import { Icon } from '@/components/kit/media/Icon';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { getSign, roundToNearestCent } from '@common/lib/money';

/**
 * Keyed by the sign of the amount after rounding to the cent, so a remainder of 0.004 counts as
 * nothing and is grey, not green.
 */
const INKS = { '': 'secondary', '+': 'success', '-': 'danger' } as const;

/** Grey for nothing, green for money in hand, red for too much planned. */
export const getTotalInk = (value: number) => INKS[getSign(roundToNearestCent(value))];

type Props = { title: string; value: number; openInfoModal?: () => void };

/** What a step's amounts come to, over its button. */
export function OnboardingBudgetExpensesFooterAccessory({ title, value, openInfoModal }: Props) {
  // Without openInfoModal there is no icon at all, rather than one that does nothing.
  return (
    <QelView className="flex-row items-center gap-xs pb-2xs">
      <QelText>{title}</QelText>
      {openInfoModal && (
        <Icon
          name="info"
          size={16}
          color="content.secondary"
          touchableProps={{ 'aria-label': `About "${title}"` }}
          onPress={openInfoModal}
        />
      )}
      <QelText weight="medium" color={getTotalInk(value)} className="ml-auto tabular-nums">
        {formatCurrencyNoCents(value)}
      </QelText>
    </QelView>
  );
}
