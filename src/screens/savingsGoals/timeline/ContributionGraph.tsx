/*
 * Draws a goal's contributions and withdrawals as a scrolling chart with two-sided bars for
 * months. The events become months, and the same months feed both the bars and the scale, so bars,
 * total line, zero line and plan line share one measure. The zero line, plan line and tooltip are
 * laid over the scrolling list as siblings and stay put while it scrolls. Pressing a bar stores
 * its month in state, which shows the tooltip until the press ends.
 */
import { useMemo, useState } from 'react';
import { View } from 'react-native';
import { isBarItem, ITEM_WIDTH_PT, type BarChartItem } from '@/components/charts/scrollingBars/barChartItems';
import { boundLineY, calculateBarMidPoint } from '@/components/charts/scrollingBars/barGeometry';
import { DoubleSidedBar } from '@/components/charts/scrollingBars/DoubleSidedBar';
import { HorizontalScrollBarChart } from '@/components/charts/scrollingBars/HorizontalScrollBarChart';
import { ReferenceLine } from '@/components/charts/scrollingBars/ReferenceLine';
import { ChartTooltip, ChartTooltipDataRow } from '@/components/charts/tooltip/ChartTooltip';
import { CheckCircle } from '@/components/kit/feedback/CheckCircle';
import { Dot } from '@/components/kit/feedback/Dot';
import { Icon } from '@/components/kit/media/Icon';
import { QelText } from '@/components/qel/QelText';
import { formatCurrency, formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { BarLine } from '@/screens/reports/components/BarLine';
import { spacePx } from '@/theme/tokens';
import { useTheme } from '@/theme/useTheme';
import { getStartOfCurrentMonthISO, isoDateToMonthAndYear } from '@common/lib/dates';
import type { Maybe } from '@common/lib/guards';
import {
  getContributionBars,
  getContributionMonths,
  type ContributionMonth,
} from '@common/lib/savingsGoals/eventMonths';

const HEIGHT_PT = 180;
/**
 * Month takes this height too, so the footer must keep the same value in both places or the bars
 * and lines drift apart.
 */
const FOOTER_HEIGHT_PT = 68;
/** Room for the amount over the highest bar. */
const LABEL_HEIGHT_PT = 22;
/**
 * What the footer leaves for the bars: 180 - 68 = 112 points, shared by the parts above and below
 * zero.
 */
const AREA_HEIGHT_PT = HEIGHT_PT - FOOTER_HEIGHT_PT;
const LINE_PADDING_PT = 2;
/**
 * Also the height of the box around the mark, so the smaller 8 point dot is centred where the
 * check marks are.
 */
const MARK_SIZE_PT = 22;
const MIN_BAR_SHARE = 0.03;
const MIN_MONTH_COUNT = 6;
const BAR_AREA = { top: LABEL_HEIGHT_PT, left: spacePx.xs, right: spacePx.xs };
/** A shorter touch is the start of a scroll. */
const PRESS_DELAY_MS = 150;

/**
 * Taken from what getContributionBars returns, so the two can't disagree.
 */
type Bar = ReturnType<typeof getContributionBars>[number];

/** Where the graph's lines run, in points from the top of the bars. */
function getScale(months: readonly ContributionMonth[], planned: number) {
  // Withdrawals count as positive amounts here. The leading 0 gives a result even without months,
  // since Math.max of nothing is -Infinity.
  const largestOut = Math.max(0, ...months.map(({ withdrawals }) => withdrawals));
  // The plan takes part, so its line stays inside the area even when no month reached it. The 1
  // keeps getY from dividing by zero when nothing came in and nothing is planned.
  const largestIn = Math.max(1, planned, ...months.map(({ contributions }) => contributions));
  const zero = calculateBarMidPoint(largestOut, largestIn) * AREA_HEIGHT_PT;
  // Amounts above zero are measured against largestIn and those below against largestOut, each
  // over its own part of the area. With zero at 84 of 112 points, 500 of a largest 1000 in lies at
  // 84 - 0.5 * 84 = 42, and -100 of a largest 200 out at 84 + 0.5 * 28 = 98. A negative amount
  // needs largestOut above 0, which is why the line of totals is drawn only with hasMoneyOut.
  const getY = (amount: number) =>
    amount < 0 ? zero - (amount / largestOut) * (AREA_HEIGHT_PT - zero) : zero - (amount / largestIn) * zero;
  return { range: [largestOut, largestIn] as const, hasMoneyOut: largestOut > 0, zero, getY };
}

function Month({ bar, isActive, isPlanned }: { bar: Bar; isActive: boolean; isPlanned: boolean }) {
  const { color } = useTheme();
  // A real contribution wins over the plan. With a plan, a month without one gets the muted check
  // mark; with no plan it gets the dot.
  function renderMark() {
    if (bar.contributions > 0) return <CheckCircle size={MARK_SIZE_PT} iconSize={14} />;
    if (isPlanned) return <Icon name="check-circle" size={MARK_SIZE_PT} color="content.secondary" />;
    return <Dot size={8} color={color.gray9} />;
  }
  return (
    <View className="items-center gap-xs pt-sm" style={{ height: FOOTER_HEIGHT_PT }}>
      <QelText size="xs" weight={isActive ? 'medium' : 'book'} color={isActive ? 'primary' : 'secondary'}>
        {bar.label}
      </QelText>
      <View className="items-center justify-center" style={{ height: MARK_SIZE_PT }}>
        {renderMark()}
      </View>
    </View>
  );
}

/**
 * Read out for a bar, as the tooltip with the same figures appears only during a press.
 */
const describe = ({ month, contributions, withdrawals, total }: ContributionMonth) =>
  `${isoDateToMonthAndYear(month)}: contributions ${formatCurrency(contributions)}, withdrawals ${formatCurrency(withdrawals)}, total ${formatCurrency(total)}`;

interface Props {
  events: Parameters<typeof getContributionMonths>[0];
  plannedMonthlyContribution?: Maybe<number>;
}

/** What went into a goal and came out of it, month by month. */
export function ContributionGraph({ events, plannedMonthlyContribution }: Props) {
  const { color, variables } = useTheme();
  const [held, setHeld] = useState<ContributionMonth>();
  // A missing plan counts as 0, which leaves out the plan line, the extra list header and the
  // muted check marks.
  const planned = plannedMonthlyContribution ?? 0;

  // Bars and scale are computed together from one list of months, so neither can be newer than the
  // other. A press re-renders the graph without repeating this work.
  const { sections, scale } = useMemo(() => {
    const months = getContributionMonths(events, MIN_MONTH_COUNT);
    return { sections: [{ data: getContributionBars(months) }], scale: getScale(months, planned) };
  }, [events, planned]);

  /** Through the bar's own total, and on to those beside it. */
  const getLinePoints = (...bars: (BarChartItem<Bar> | undefined)[]) =>
    bars.flatMap((bar, index) => {
      if (!bar || !isBarItem(bar)) return [];
      return [
        { x: (index - 0.5) * ITEM_WIDTH_PT, y: boundLineY(scale.getY(bar.total), AREA_HEIGHT_PT, LINE_PADDING_PT) },
      ];
    });

  // getY counts from the top of the bars, so the overlays add LABEL_HEIGHT_PT to it. The amount
  // over the active bar leaves that out on purpose of its position: it starts 22 points above the
  // bar's top, in the room kept for it. It is placed by the contributions but shows the total.
  return (
    <View>
      <HorizontalScrollBarChart
        style={{ height: LABEL_HEIGHT_PT + HEIGHT_PT }}
        sections={sections}
        activeItemKey={getStartOfCurrentMonthISO()}
        getItemAccessibilityLabel={describe}
        delayPressIn={PRESS_DELAY_MS}
        onPressInItem={setHeld}
        onPressOutItem={() => setHeld(undefined)}
        // The list starts at its right end, where the plan is named.
        ListHeaderComponent={planned > 0 ? <View className="w-10" /> : undefined}
        renderBar={({ item, isActive, previous, next }) => (
          <>
            <DoubleSidedBar
              topValue={item.contributions}
              bottomValue={item.withdrawals}
              range={scale.range}
              minTopBarPercent={MIN_BAR_SHARE}
              minBottomNormalized={0}
              topColor={item.contributions > 0 ? color.green9 : color.gray9}
              bottomColor={color.red9}
              style={BAR_AREA}
            />
            {scale.hasMoneyOut && (
              <BarLine
                top={LABEL_HEIGHT_PT}
                width={ITEM_WIDTH_PT}
                height={AREA_HEIGHT_PT}
                color={variables.color.content.primary}
                points={getLinePoints(previous, item, next)}
              />
            )}
            {isActive && (
              <View className="absolute -inset-x-5 items-center" style={{ top: scale.getY(item.contributions) }}>
                <QelText size="xs" weight="medium" className="rounded-xs bg-background-primary px-2xs">
                  {formatCurrencyNoCents(item.total)}
                </QelText>
              </View>
            )}
          </>
        )}
        renderItemFooter={({ item, isActive }) => <Month bar={item} isActive={isActive} isPlanned={planned > 0} />}
      />
      {scale.hasMoneyOut && (
        <View
          className="absolute inset-x-0 h-px bg-divider-primary"
          style={{ top: LABEL_HEIGHT_PT + scale.zero, pointerEvents: 'none' }}
        />
      )}
      {planned > 0 && (
        <ReferenceLine
          text={['Budget', formatCurrencyNoCents(planned)]}
          style={{ position: 'absolute', left: 0, right: spacePx.xs, top: LABEL_HEIGHT_PT + scale.getY(planned) }}
        />
      )}
      {held && (
        <View className="absolute inset-x-0 bottom-full items-center" style={{ pointerEvents: 'none' }}>
          <ChartTooltip title={isoDateToMonthAndYear(held.month)}>
            <ChartTooltipDataRow name="Contributions" color={color.green9} value={formatCurrency(held.contributions)} />
            <ChartTooltipDataRow name="Withdrawals" color={color.red9} value={formatCurrency(held.withdrawals)} />
            <ChartTooltipDataRow name="Total" showOnlyText value={formatCurrency(held.total)} />
          </ChartTooltip>
        </View>
      )}
    </View>
  );
}
