/*
 * Renders the band above a group of transactions, with the date written out on the left and, if
 * given, an amount on the right.
 */
import { memo } from 'react';
import { ListBand } from '@/components/kit/lists/ListBand';
import { MoneyText } from '@/components/kit/text/MoneyText';
import { isoDateToMonthDayAndYear } from '@common/lib/dates';

type Props = { date: string; amount?: number };

export const TransactionSectionHeader = memo(function TransactionSectionHeader({ date, amount }: Props) {
  // Compared with undefined rather than tested for truth, so that a sum of 0 is still shown.
  return (
    <ListBand
      title={isoDateToMonthDayAndYear(date)}
      right={
        amount !== undefined && <MoneyText amount={amount} size="small" fontStyle="medium" color="content.secondary" />
      }
    />
  );
});
