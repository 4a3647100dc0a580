/*
 * Draws a security with its logo, a number of shares and what they are worth at the current price.
 * Without a price, or with one of 0, dashes replace the worth.
 */
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import type { Maybe } from '@common/lib/guards';
import { InvestmentRow } from '../components/InvestmentRow';
import { SecurityLogo } from '../components/SecurityLogo';
import { formatShares } from '../formatShares';
import { getHoldingValue } from '../pricing';

interface Props {
  name: string;
  logo?: Maybe<string>;
  ticker?: Maybe<string>;
  currentPrice?: Maybe<number>;
  quantity?: Maybe<number>;
  onPress?: () => void;
}

/** What a quantity of a security is worth; without a quantity, one share. */
export function HoldingSummary({ name, logo, ticker, currentPrice, quantity, onPress }: Props) {
  // A quantity of 0 also counts as one share. At a price of 20, both 0 and null give one share
  // worth 20, and 3 gives 60.
  const shares = quantity || 1;
  return (
    <InvestmentRow
      className="min-h-20 px-xl"
      logo={<SecurityLogo logo={logo} />}
      title={ticker || name}
      titleWeight="bold"
      subtitle={ticker && name}
      amount={currentPrice ? formatCurrency(getHoldingValue(shares, currentPrice)) : '--'}
      detail={formatShares(shares)}
      onPress={onPress}
    />
  );
}
