/*
 * Maps one calendar item to the props of `RecurringItem`. The stream gives the name, frequency and
 * logo, the item gives the amount, date and state, and a liability statement, if there is one,
 * adds a payment status that can be pressed. The handlers are shared by the rows and bound to the
 * item here.
 */
import { memo } from 'react';
import { getFrequencyLabel, getLastDueDay } from '@common/lib/recurring/frequencies';
import type { CalendarItem } from '../calendar/useRecurringMonth';
import { RecurringItem } from './RecurringItem';
import { canOpenStream, type ItemHandlers } from './useItemHandlers';

interface Props {
  item: CalendarItem;
  handlers: ItemHandlers;
  hideTopBorder?: boolean;
  /** Where the day is said already. */
  hideDate?: boolean;
}

/** The row of one due date. */
export const CalendarItemRow = memo(function CalendarItemRow({ item, handlers, hideTopBorder, hideDate }: Props) {
  const { stream, liabilityStatement } = item;
  const frequency = getFrequencyLabel(stream.frequency);
  // The month of what wasn't paid yet has nothing to show.
  const getDayOfPayment = () => (item.isCompleted ? item.date : getLastDueDay(item.date, stream.frequency));
  // A completed item is no longer marked approximate, even if its stream is. A stream that can't
  // be opened passes no press handler, and the row then drops its button role but keeps the long
  // press.
  return (
    <RecurringItem
      name={stream.name}
      frequency={frequency}
      overrideSubtitle={hideDate ? frequency : undefined}
      logoUrl={stream.logoUrl}
      isApproximate={stream.isApproximate && !item.isCompleted}
      amount={item.amount}
      date={item.date}
      isPast={item.isPast}
      isMissed={item.isMissed}
      isCompleted={item.isCompleted}
      hasCreditReportLiabilityAccount={!!stream.creditReportLiabilityAccount}
      paymentStatus={liabilityStatement?.paymentsInformation.status}
      hideTopBorder={hideTopBorder}
      onPress={canOpenStream(stream) ? () => handlers.onPressStream(stream, getDayOfPayment()) : undefined}
      onPressPaymentStatus={liabilityStatement ? () => handlers.onPressPaymentStatus(item) : undefined}
      onLongPress={() => handlers.onOpenActions(item)}
    />
  );
});
