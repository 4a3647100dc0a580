/*
 * Draws a security in the holdings list, either with its value and share count or with the change
 * of its price. Two helpers turn the props into the same pair, amount and detail, so the row
 * itself doesn't depend on which view is on.
 */
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { isNotNil, type Maybe } from '@common/lib/guards';
import { InvestmentRow } from '../components/InvestmentRow';
import { PercentageVariationPill } from '../components/PercentageVariationPill';
import { formatShares } from '../formatShares';
import { formatNumericValue } from '../numericInput';
import { isCryptoHolding } from './holdings';

interface Props {
  name: string;
  ticker?: Maybe<string>;
  type?: Maybe<string>;
  isManual?: boolean;
  totalValue?: Maybe<number>;
  quantity?: Maybe<number>;
  /** Shows the change of the price in place of the value. */
  showChange?: boolean;
  changeDollars?: number;
  changePercent?: number;
  onPress?: () => void;
}

/**
 * A total of 0 is shown as dashes, like a missing one. Shares get up to 6 decimals for crypto and
 * 2 otherwise; a quantity of 0 still counts as known.
 */
const getValueFigures = ({ totalValue, quantity, type }: Props) => ({
  amount: totalValue ? formatCurrency(totalValue) : '--',
  detail:
    isNotNil(quantity) && formatShares(quantity, (count) => formatNumericValue(count, isCryptoHolding(type) ? 6 : 2)),
});

/**
 * Without a change, or with one of 0, the amount is left out and dashes take the place of the
 * pill.
 */
const getChangeFigures = ({ changeDollars, changePercent }: Props) => ({
  amount: changeDollars ? formatCurrency(changeDollars) : undefined,
  detail: changePercent ? <PercentageVariationPill value={changePercent} /> : '--',
});

export function HoldingRow(props: Props) {
  // The name is the title when there is no ticker, and isn't repeated below it then.
  const { name, ticker, isManual, showChange, onPress } = props;
  return (
    <InvestmentRow
      title={ticker || name}
      subtitle={ticker && name}
      mark={
        isManual && (
          <View accessible role="img" aria-label="Added by hand">
            <Icon name="sheet" size={14} color="content.primary" />
          </View>
        )
      }
      {...(showChange ? getChangeFigures(props) : getValueFigures(props))}
      onPress={onPress}
    />
  );
}
