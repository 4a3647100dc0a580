/*
 * Shows a security as a row, its ticker in bold above its name and its price above the change in
 * percent. It maps its props onto InvestmentRow, which makes the row pressable once onPress is
 * given.
 */
import type { Maybe } from '@common/lib/guards';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { InvestmentRow } from './InvestmentRow';
import { PercentageVariationPill } from './PercentageVariationPill';
import { SecurityLogo } from './SecurityLogo';

interface Props {
  name: string;
  ticker: string;
  currentPrice: Maybe<number>;
  variationPercent: Maybe<number>;
  logo: Maybe<string>;
  onPress?: () => void;
}

export function SecurityListItem({ name, ticker, currentPrice, variationPercent, logo, onPress }: Props) {
  // A null variationPercent shows as 0.00% rather than as a gap, since the pill counts it as 0.
  return (
    <InvestmentRow
      className="min-h-20"
      logo={<SecurityLogo logo={logo} />}
      title={ticker}
      titleWeight="bold"
      subtitle={name}
      amount={formatCurrency(currentPrice)}
      detail={<PercentageVariationPill hideIcon value={variationPercent} />}
      onPress={onPress}
    />
  );
}
