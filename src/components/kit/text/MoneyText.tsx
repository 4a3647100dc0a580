import type { ComponentProps } from 'react';
import { formatMoney } from '@/lib/privacy/formatCurrency';
import { Font } from '@/theme/typography';
import { Text } from './Text';

type Props = ComponentProps<typeof Text> & {
  amount?: number;
  decimalCount?: number;
  /** Marks money coming in with a plus and in green. Money going out never has a sign. */
  enableCreditFormatting?: boolean;
};

export function MoneyText({ amount = 0, decimalCount = 2, enableCreditFormatting = true, style, ...props }: Props) {
  const isCredit = enableCreditFormatting && amount > 0;
  return (
    <Text
      lines={1}
      fontStyle={isCredit ? 'medium' : 'book'}
      color={isCredit ? 'green11' : undefined}
      style={[Font.tabular, style]}
      {...props}
    >
      {`${isCredit ? '+' : ''}${formatMoney(Math.abs(amount), { decimalCount })}`}
    </Text>
  );
}
