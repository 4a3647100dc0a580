/*
 * Writes a number as money in a `Text`, with or without cents, and hands all other props on to
 * that `Text`.
 */
import { isNotNil, type Maybe } from '@common/lib/guards';
import { maybeRoundNumber } from '@common/lib/money';

import { formatCurrency, formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';

import { Text, type TextProps } from './Text';

type Props = Omit<TextProps, 'children'> & {
  value?: Maybe<number>;
  /** Shows whole dollars. */
  round?: boolean;
  showPlusSignForPositiveValues?: boolean;
};

/** An amount of money, masked in privacy mode; "-" when there is none. */
export function Currency({ value, round = false, showPlusSignForPositiveValues = false, ...props }: Props) {
  if (!isNotNil(value)) return <Text {...props}>-</Text>;

  const amount = maybeRoundNumber(value, round);
  // Judged by the rounded amount, so a small gain that rounds to 0 gets no plus. A negative amount
  // gets none either, whatever the flag.
  const sign = showPlusSignForPositiveValues && amount > 0 ? '+' : '';
  return <Text {...props}>{sign + (round ? formatCurrencyNoCents(amount) : formatCurrency(amount))}</Text>;
}
