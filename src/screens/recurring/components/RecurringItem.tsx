import { compact } from 'es-toolkit';
import { memo, type ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { DashedLine } from '@/components/kit/layout/DashedLine';
import { Icon } from '@/components/kit/media/Icon';
import { QelBadge } from '@/components/qel/QelBadge';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { TooltipModalRoute } from '@/components/routes';
import { useNavigation } from '@/navigation/useNavigation';
import { formatTransactionAmount } from '@/screens/transactions/transactionAmounts';
import { cn } from '@/theme/classNames';
import { RECURRING } from '@common/copy/recurring';
import type { LiabilityStatementPaymentStatus } from '@common/generated/graphql';
import { isoDateToMonthAbbreviationAndDay } from '@common/lib/dates';
import type { Maybe } from '@common/lib/guards';
import { getItemStatus } from './itemStatus';
import { RecurringItemDetails } from './RecurringItemDetails';

const HEIGHT = 68;
/** Beside it, ordinary names fit on a phone. */
const LOGO_SIZE = 32;

interface RecurringItemProps {
  name: string;
  /** In words, such as "Every month". */
  frequency?: string;
  logoUrl?: Maybe<string>;
  /** Signed. The coming statement of a card has none yet. */
  amount?: Maybe<number>;
  isApproximate?: boolean;
  date?: Maybe<string>;
  isPast?: boolean;
  isMissed?: boolean;
  isCompleted?: boolean;
  /** False once the stream is canceled. */
  isActive?: boolean;
  hasCreditReportLiabilityAccount?: boolean;
  paymentStatus?: Maybe<LiabilityStatementPaymentStatus>;
  overrideSubtitle?: string;
  hideTopBorder?: boolean;
  isLast?: boolean;
  onPress?: () => void;
  onPressPaymentStatus?: () => void;
  /** Offers the item's actions. They also get a button, since a mouse has no long press. */
  onLongPress?: () => void;
  style?: StyleProp<ViewStyle>;
}

function formatAmount({ amount, hasCreditReportLiabilityAccount }: RecurringItemProps) {
  if (amount == null) return hasCreditReportLiabilityAccount ? 'Pending' : '';
  return formatTransactionAmount(amount);
}

/** An amount that nobody knows yet, and where it comes from. */
function Estimate({ name, children }: { name: string; children: ReactNode }) {
  const { showModal } = useNavigation();
  return (
    <QelPressable
      useMinimumArea
      aria-label={`About the estimate for ${name}`}
      onPress={() =>
        showModal(TooltipModalRoute, { title: 'Estimated amount', text: RECURRING.AMOUNT_ESTIMATE_TOOLTIP })
      }
      className="active:opacity-60 web:hover:opacity-80"
    >
      {children}
      <DashedLine />
    </QelPressable>
  );
}

function Row(props: RecurringItemProps) {
  const { name, date, isActive = true, onPress, onLongPress, onPressPaymentStatus } = props;
  const day = date ? isoDateToMonthAbbreviationAndDay(date) : undefined;
  const subtitle = props.overrideSubtitle ?? compact([day, props.frequency]).join(' • ');
  const amount = formatAmount(props);
  const isEstimate = props.isApproximate && props.amount != null;
  const status = isActive ? getItemStatus(props) : undefined;
  const badge = status && (
    <QelBadge size="sm" color={status.color} rounded="pill">
      {status.label}
    </QelBadge>
  );

  const amountText = (
    <QelText
      aria-hidden
      color={(props.amount ?? 0) > 0 ? 'success' : isActive ? 'primary' : 'secondary'}
      weight={(props.amount ?? 0) > 0 ? 'medium' : 'book'}
      className="tabular-nums"
      style={styles.untouchable}
    >
      {isEstimate && <QelText color="secondary">~&thinsp;</QelText>}
      {amount}
    </QelText>
  );

  return (
    <View
      className={cn('bg-background-primary', !props.hideTopBorder && 'border-t border-divider-primary')}
      style={[styles.row, props.style]}
    >
      {/* Behind the content and not around it: one button can't hold another. */}
      <QelPressable
        aria-label={compact([name, subtitle, isEstimate ? `about ${amount}` : amount, status?.label]).join(', ')}
        role={onPress ? 'button' : 'none'}
        onPress={onPress}
        onLongPress={onLongPress}
        className={cn(
          'absolute inset-0',
          onPress && 'active:bg-background-primary-hover web:hover:bg-background-primary-hover',
        )}
      />
      <View aria-hidden className="flex-1 flex-row" style={styles.untouchable}>
        <RecurringItemDetails
          name={name}
          subtitle={subtitle}
          logoUrl={props.logoUrl}
          logoSize={LOGO_SIZE}
          isActive={isActive}
        />
      </View>
      <View className="items-end gap-3xs" style={styles.passThrough}>
        {isEstimate ? <Estimate name={name}>{amountText}</Estimate> : amountText}
        {/* Below the amount, and not beside it, where the name has its room. */}
        <View className="min-h-5 flex-row items-center gap-3xs" style={styles.passThrough}>
          {onPressPaymentStatus ? (
            <QelPressable
              useMinimumArea
              aria-label={`Payment status of ${name}`}
              onPress={onPressPaymentStatus}
              // Above the area that a browser gives to the button beside it.
              className="z-10 rounded-pill active:opacity-70 web:hover:opacity-80"
            >
              {badge}
            </QelPressable>
          ) : (
            <View aria-hidden style={styles.untouchable}>
              {badge}
            </View>
          )}
          {onLongPress && (
            <QelPressable
              useMinimumArea
              // On phones, to a touch target of 44 points, but not over the status beside it or the estimate above.
              hitSlop={{ left: onPressPaymentStatus ? 2 : 12, right: 12, top: isEstimate ? 2 : 12, bottom: 12 }}
              aria-label={`Options for ${name}`}
              onPress={onLongPress}
              className="-mr-xs rounded-round active:bg-background-secondary-hover web:hover:bg-background-secondary-hover"
            >
              <Icon name="more-horizontal" size={20} color="content.secondary" />
            </QelPressable>
          )}
        </View>
      </View>
    </View>
  );
}

/** One due date, or one stream with its next. */
export const RecurringItem = Object.assign(memo(Row), { heightPx: HEIGHT });

const styles = StyleSheet.create({
  row: {
    minHeight: HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 16,
    paddingVertical: 12,
  },
  untouchable: { pointerEvents: 'none' },
  passThrough: { pointerEvents: 'box-none' },
});
