/*
 * Draws one group from groupInsights as a header that can be pressed, with a row for each insight
 * under it while the card is open. The group's status decides how the card starts and whether a
 * total is shown. The open state lives in the card alone, so it is lost on unmount, and the
 * section is handed on to the rows for their analytics.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { cn } from '@/theme/classNames';
import { FOUND_MONEY_ADVICE } from '@common/copy/foundMoneyAdvice';
import type { AdviceGroup } from '../state/groupInsights';
import { AdviceInsightRow } from './AdviceInsightRow';

/**
 * Keyed by group status. The undefined entry is what keeps a denied group's header free of a
 * total.
 */
const TOTALS = {
  active: { color: 'info', format: FOUND_MONEY_ADVICE.SAVE_PER_YEAR },
  completed: { color: 'success', format: FOUND_MONEY_ADVICE.SAVED_PER_YEAR },
  denied: undefined,
} as const;

/** A group of insights as a card that folds. */
export function AdviceGroupSection({ group }: { group: AdviceGroup }) {
  const { status, label, subtitle, total, insights, section } = group;
  // The status counts only on the first render: a mounted card whose group changes status stays as
  // the user left it.
  const [isExpanded, setIsExpanded] = useState(status !== 'denied');
  // The check below is on this entry and not on the amount, so an active group with a total of 0
  // still shows it.
  const shownTotal = TOTALS[status];
  return (
    <View className="overflow-hidden rounded-lg bg-background-primary shadow-sm">
      <QelPressable
        role="button"
        aria-expanded={isExpanded}
        onPress={() => setIsExpanded(!isExpanded)}
        className={cn(
          'min-h-14 flex-row items-center gap-sm px-default py-sm active:bg-background-primary-hover',
          isExpanded && 'border-b border-divider-primary',
        )}
      >
        <Icon name={isExpanded ? 'chevron-down' : 'chevron-right'} size={16} color="content.secondary" />
        <View className="flex-1">
          <QelText weight="medium">{label}</QelText>
          {!!subtitle && (
            <QelText size="sm" color="secondary">
              {subtitle}
            </QelText>
          )}
        </View>
        {shownTotal && (
          <QelText size="sm" weight="medium" color={shownTotal.color}>
            {shownTotal.format(formatCurrencyNoCents(total))}
          </QelText>
        )}
      </QelPressable>
      {isExpanded &&
        insights.map((insight, index) => (
          <AdviceInsightRow
            key={insight.id}
            insight={insight}
            section={section}
            isLast={index === insights.length - 1}
          />
        ))}
    </View>
  );
}
