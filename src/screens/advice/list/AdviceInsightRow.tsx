/*
 * Shows one insight with its price before and after the saving, and offers two things to press:
 * the row itself, which opens the detail screen, and a menu of actions. The row's pressable lies
 * behind the content as a sibling, so whatever is drawn over it has to let touches through, apart
 * from the menu button. Opening the row and using the menu share one tracking payload, which ties
 * both to the same insight and section.
 */
import { View } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Icon } from '@/components/kit/media/Icon';
import { ContextMenu } from '@/components/kit/overlays/ContextMenu';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { track } from '@/lib/analytics/analytics';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { cn } from '@/theme/classNames';
import {
  AgenticEventNames,
  AgenticRecommendationAction,
  type AgenticRecommendationSection,
} from '@common/constants/analytics';
import { FOUND_MONEY_ADVICE } from '@common/copy/foundMoneyAdvice';
import { InsightStatusEnum } from '@common/generated/graphql';
import { InsightMerchantLogo } from '../components/InsightMerchantLogo';
import { InsightSavingsTag } from '../components/InsightSavingsTag';
import { layers } from '../components/layers';
import { getTrackingPayload, useInsightMenu } from '../detail/useInsightMenu';
import { getSavingsForInsight, type FinancialInsight } from '../insights';
import { InsightDetailScreenRoute } from '../routes';

interface Props {
  insight: FinancialInsight;
  /**
   * Tells analytics in which group of the list the row was used; it has no effect on the looks.
   */
  section: AgenticRecommendationSection;
  /**
   * Drops the bottom border, which only separates a row from the next one.
   */
  isLast?: boolean;
}

export function AdviceInsightRow({ insight, section, isLast = false }: Props) {
  const { id, status, description, reasoning, currentAnnualCost, merchantNameDisplay } = insight;
  const { push } = useNavigation();
  const trackingPayload = getTrackingPayload(insight, section);
  const actions = useInsightMenu({ insightId: id, status, trackingPayload });
  // Used twice below, for the reduced price and for the tag, so that the two can't disagree.
  const savings = getSavingsForInsight(insight);

  // The action is spread in after the shared payload, so it wins over a field of the same name
  // there. The key insightId has to match the parameter in the path of InsightDetailScreenRoute.
  function open() {
    const action = AgenticRecommendationAction.ViewDetails;
    track(AgenticEventNames.RecommendationInteracted, { ...trackingPayload, action });
    push(InsightDetailScreenRoute, { insightId: id });
  }

  // The first price is the cost less the savings and never falls below zero: 240 with savings of
  // 100 gives 140, while 240 with savings of 300 gives 0. The struck-through price is the full
  // cost. The double negations turn an empty text into false, since React Native fails on a bare
  // string that stands outside a text element. An empty description also makes the row's label
  // fall back to the merchant's name.
  return (
    <View className={cn(!isLast && 'border-b border-divider-primary')}>
      {/* Behind the content and not around it: one button can't hold another. */}
      <QelPressable
        role="button"
        aria-label={description || merchantNameDisplay}
        onPress={open}
        className="absolute inset-0 active:bg-background-primary-hover web:hover:bg-background-primary-hover"
      />
      <View className="gap-xs p-default" style={layers.passThrough}>
        <View className="flex-row items-center justify-between" style={layers.passThrough}>
          <View style={layers.untouchable}>
            <InsightMerchantLogo insight={insight} size={40} />
          </View>
          <ContextMenu actions={actions}>
            <Touchable useMinimumArea aria-label={`Options for ${merchantNameDisplay}`}>
              <Icon name="more-horizontal" size={20} color="content.secondary" />
            </Touchable>
          </ContextMenu>
        </View>
        <View className="gap-xs" style={layers.untouchable}>
          {!!(description || reasoning) && (
            <View>
              {!!description && (
                <QelText weight="medium" numberOfLines={1}>
                  {description}
                </QelText>
              )}
              {!!reasoning && (
                <QelText size="sm" color="secondary" numberOfLines={2}>
                  {reasoning}
                </QelText>
              )}
            </View>
          )}
          <View className="flex-row flex-wrap items-center gap-xs">
            <QelText size="sm" weight="medium">
              {formatCurrencyNoCents(Math.max(currentAnnualCost - savings, 0))}
            </QelText>
            <QelText size="sm" color="secondary" className="line-through">
              {FOUND_MONEY_ADVICE.ANNUAL_COST(formatCurrencyNoCents(currentAnnualCost))}
            </QelText>
            <InsightSavingsTag savings={savings} isCompleted={status === InsightStatusEnum.COMPLETED} />
          </View>
        </View>
      </View>
    </View>
  );
}
