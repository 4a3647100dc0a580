/*
 * Draws one event of a goal as a pressable row and decides where a press leads. getEventContent
 * picks the texts, the mark and the colour, and opensTransaction, given the same linking flag,
 * picks between the transaction screen and the event's own modal. One pressable fills the row as
 * its bottom layer; the visible content lies over it and lets presses fall through, except on the
 * account link and the subtitle, which have actions of their own.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { TooltipModalRoute } from '@/components/routes';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { AccountLogo } from '@/screens/accounts/shared/AccountLogo';
import { TransactionDetailScreenRoute } from '@/screens/transactions/routes';
import { useSavingsGoalsFeatureStatus } from '../shared/useSavingsGoalsFeatureStatus';
import { cn } from '@/theme/classNames';
import { getGoalEventTooltip } from '@common/lib/savingsGoals/events';
import { AccountLinkTouchable } from '../components/AccountLinkTouchable';
import { GoalEventDetailsScreenRoute } from '../routes';
import { getEventContent, opensTransaction, type GoalEvent } from './eventContent';

interface Props {
  event: GoalEvent;
  /**
   * Goes only into the details route, which takes the goal's id together with the event's.
   */
  goalId: string;
  /**
   * Drops the bottom border, so that a day's last row has no divider under it.
   */
  isLastOfDay?: boolean;
}

/** One movement of a goal's money. */
export const GoalEventRow = memo(function GoalEventRow({ event, goalId, isLastOfDay = false }: Props) {
  const { push, showModal } = useNavigation();
  const { isTransactionLinkingEnabled } = useSavingsGoalsFeatureStatus();
  // A spending of -120 with a transaction gets the merchant as title, the target mark and neither
  // subtitle nor accountId, so its row has no inner buttons.
  const { title, emoji, subtitle, mark, isPositive, accountId } = getEventContent(event, isTransactionLinkingEnabled);
  // Without a tooltip the subtitle still shows, but its button is disabled.
  const tooltip = getGoalEventTooltip(event);
  // What went out reads without a sign; what came in is green.
  const amount = formatCurrency(Math.abs(event.amount));

  function open() {
    // opensTransaction returns a plain boolean, which narrows nothing for the compiler. The check
    // of event.transaction in front of it is what allows reading its id below.
    if (event.transaction && opensTransaction(event, isTransactionLinkingEnabled)) {
      return push(TransactionDetailScreenRoute, { transactionId: event.transaction.id });
    }
    // A row merged from several events shows a sum that a lookup by one event id would not give,
    // so its amount goes along. Without aggregatedFrom no amount is passed.
    const overrideAmount = event.aggregatedFrom && event.amount;
    showModal(GoalEventDetailsScreenRoute, { goalId, eventId: event.id, overrideAmount });
  }

  // Built once, because the title looks the same inside the account link and outside it.
  const name = <QelText numberOfLines={1}>{title}</QelText>;

  return (
    <View className={cn('min-h-14 flex-row items-center', !isLastOfDay && 'border-b border-divider-primary')}>
      {/* Under the row's other buttons, which can't lie inside it. */}
      <QelPressable
        aria-label={[title, subtitle, amount].filter(Boolean).join(', ')}
        onPress={open}
        className="absolute inset-0 active:bg-background-primary-hover web:hover:bg-background-primary-hover"
      />
      <View className="flex-1 flex-row items-center gap-sm px-default" style={styles.pressedThrough}>
        <View className="w-5 items-center" style={styles.untouchable}>
          {emoji ? (
            <QelText allowFontScaling={false}>{emoji}</QelText>
          ) : (
            <AccountLogo account={event.account} size={20} />
          )}
        </View>
        <View className="flex-1 items-start" style={styles.pressedThrough}>
          {accountId ? (
            <AccountLinkTouchable accountId={accountId} className="max-w-full">
              {name}
            </AccountLinkTouchable>
          ) : (
            <View className="max-w-full" style={styles.untouchable}>
              {name}
            </View>
          )}
          {!!subtitle && (
            <Touchable
              useMinimumArea
              // The account lies right above.
              hitSlop={{ left: 12, right: 12, top: 2, bottom: 12 }}
              aria-label={`About ${subtitle.toLowerCase()}s`}
              disabled={!tooltip}
              onPress={() => showModal(TooltipModalRoute, { title: subtitle, text: tooltip })}
            >
              <QelText size="xs" color="secondary">
                {subtitle}
              </QelText>
            </Touchable>
          )}
        </View>
        <View className="flex-row items-center gap-xs" style={styles.untouchable}>
          {mark && <Icon name={mark} size={12} color="content.secondary" />}
          <QelText
            weight={isPositive ? 'medium' : 'book'}
            color={isPositive ? 'success' : 'primary'}
            className="tabular-nums"
          >
            {amount}
          </QelText>
        </View>
      </View>
    </View>
  );
});

// Presses beside the buttons in it reach the one below. In a browser no class name can say so.
const styles = StyleSheet.create({
  pressedThrough: { pointerEvents: 'box-none' },
  untouchable: { pointerEvents: 'none' },
});
