/*
 * Picks colors by the sign of an amount, and shows the amount left of a budget on a pill in those
 * colors. The tone is the only link between the two: getAmountTone gives it, and AMOUNT_COLORS
 * turns it into a background and a text color.
 */
import type { ComponentProps } from 'react';
import { Pill } from '@/components/kit/feedback/Pill';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import type { ColorName } from '@/theme/colors';
import { sizes } from '@/theme/typography';

type Tone = 'neutral' | 'positive' | 'negative';
type PillColors = Record<Tone, { background: ColorName; text: ColorName }>;

export const AMOUNT_COLORS: PillColors = {
  neutral: { background: 'gray5', text: 'content.secondary' },
  positive: { background: 'green3', text: 'content.success' },
  negative: { background: 'red3', text: 'content.danger' },
};

export function getAmountTone(amount: number): Tone {
  if (amount === 0) return 'neutral';
  return amount > 0 ? 'positive' : 'negative';
}

type Props = Omit<ComponentProps<typeof Pill>, 'children' | 'backgroundColor' | 'textColor'> & {
  /** What the amount is left of. */
  title: string;
  value: number;
  /** Keeps a negative amount from looking like an alarm. */
  isNeverNegative?: boolean;
};

/** What is left, on a pill that can move it elsewhere. */
export function BudgetAmountPill({ title, value, isNeverNegative, ...props }: Props) {
  // Only the tone is held at 0. With isNeverNegative, -20 is drawn in the neutral colors but still
  // reads as a negative amount.
  const tone = getAmountTone(isNeverNegative ? Math.max(value, 0) : value);
  // Callers may override the size and the font size, while the label and the colors come after the
  // spread and stay as they are.
  return (
    <Pill
      size="small"
      fontSize={sizes.small}
      {...props}
      aria-label={`${title}, ${formatCurrencyNoCents(value)} remaining`}
      backgroundColor={AMOUNT_COLORS[tone].background}
      textColor={AMOUNT_COLORS[tone].text}
    >
      {formatCurrencyNoCents(value)}
    </Pill>
  );
}
