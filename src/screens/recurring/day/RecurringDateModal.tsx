/*
 * Shows the recurring items of one day in a slide-over. It asks useRecurringMonth for the month
 * around the date and keeps the items of that day, then draws a card for each with its row, a
 * possible warning and its history. Presses on a row go through useItemHandlers, while the action
 * sheet from useItemActions is drawn once, beside the scroll view, and serves every card.
 */
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { QelEmpty } from '@/components/qel/QelEmpty';
import { NavButton } from '@/navigation/bars/NavButton';
import { useNavigation } from '@/navigation/useNavigation';
import { isIncome } from '@/screens/transactions/transactionAmounts';
import { spacePx } from '@/theme/tokens';
import { formatISODate, parseISODate } from '@common/lib/dates';
import { type CalendarItem, useRecurringMonth } from '../calendar/useRecurringMonth';
import { CalendarItemRow } from '../components/CalendarItemRow';
import { useItemActions } from '../components/useItemActions';
import { type ItemHandlers, useItemHandlers } from '../components/useItemHandlers';
import { ItemHistory } from './ItemHistory';
import { WarningBanner } from './WarningBanner';

/**
 * The card of one item. The row leaves out the date, which the title of the modal already gives.
 */
function DayItem({ item, handlers }: { item: CalendarItem; handlers: ItemHandlers }) {
  // The warning needs a completed item with a merchant, a nonzero amount and a nonzero difference.
  // The expected amount is worked back from the other two: a payment of -40 with a difference of
  // 10 was expected to be -40 - 10 = -50, so it came out lower than usual. Null or 0 as the
  // difference means that there is nothing to warn about.
  const { amount, amountDiff, isCompleted, stream } = item;
  return (
    <View className="overflow-hidden rounded-lg border border-divider-primary bg-background-primary">
      <CalendarItemRow hideTopBorder hideDate item={item} handlers={handlers} />
      {isCompleted && stream.merchant && !!amount && !!amountDiff && (
        <View className="px-default pb-default">
          <WarningBanner expectedAmount={amount - amountDiff} amountDiff={amountDiff} isIncome={isIncome(amount)} />
        </View>
      )}
      <ItemHistory {...item} />
    </View>
  );
}

/** What is due on a day. It follows the same answer as the month behind it, so a change shows in both. */
export function RecurringDateModal({ date }: { date: string }) {
  const { dismissModal } = useNavigation();
  const { bottom } = useSafeAreaInsets();
  const month = useRecurringMonth(parseISODate(date));
  const { openActions, sheet } = useItemActions();
  // openActions has a stable identity, so the handlers aren't rebuilt when choosing an item
  // renders the modal again.
  const handlers = useItemHandlers(openActions);
  // Compared as strings, so the date passed in must have the same ISO form as the dates of the
  // items.
  const items = month.items.filter((item) => item.date === date);

  // Cards are keyed by stream id, which presumes that a stream falls due at most once on a day.
  // The empty notice waits until the month has loaded without failing, and the bottom inset is
  // added to the padding so that the last card clears the edge of the screen.
  return (
    <SlideOverModal
      title={formatISODate(date, 'cccc, MMMM d')}
      headerRight={<NavButton icon="x" color="content.primary" onPress={dismissModal} />}
    >
      <ScrollView contentContainerStyle={{ padding: spacePx.gutter, paddingBottom: spacePx.gutter + bottom }}>
        <View className="gap-default">
          {items.map((item) => (
            <DayItem key={item.stream.id} item={item} handlers={handlers} />
          ))}
          {month.isLoading && <LoadingArea />}
          {month.hasFailed && <InlineError onRetry={month.refetch} />}
          {!month.isLoading && !month.hasFailed && items.length === 0 && (
            <QelEmpty title="Nothing is due on this day" />
          )}
        </View>
      </ScrollView>
      {sheet}
    </SlideOverModal>
  );
}
