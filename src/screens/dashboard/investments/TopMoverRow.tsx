/*
 * Draws one security of the top movers: its ticker and name, its price, and the day's change on a
 * tinted badge. The sign and both colours are chosen together from the change, and the number is
 * then printed without its own sign.
 */
import { View } from 'react-native';
import { Currency } from '@/components/kit/text/Currency';
import { QelText } from '@/components/qel/QelText';
import { formatPercentTwoDecimals } from '@/lib/privacy/formatNumbers';
import { cn } from '@/theme/classNames';
import { Font } from '@/theme/typography';
import type { Mobile_GetInvestmentsDashboardCardQuery } from '@common/generated/graphql';

/**
 * Fixed, and not left to the text, because the loading view draws its rows at this height too.
 */
export const TOP_MOVER_HEIGHT = 60;

/**
 * Taken from the query's own type, so a field removed from the query fails to compile here.
 */
type TopMover = Mobile_GetInvestmentsDashboardCardQuery['portfolio']['performance']['topMovers'][number];

/**
 * Below 0.005 points a change would round to 0.00 at two decimals, so it counts as none: -0.004
 * gets no minus and no red. From there on, 0.3 gives a plus and green, -0.3 a minus and red. The
 * const assertions keep the colours as literals, as the color prop requires.
 */
function getLook(points: number) {
  if (Math.abs(points) < 0.005) return { sign: '', color: 'secondary', tint: 'bg-background-secondary' } as const;
  return points > 0
    ? ({ sign: '+', color: 'success', tint: 'bg-background-success' } as const)
    : ({ sign: '-', color: 'danger', tint: 'bg-background-danger' } as const);
}

export function TopMoverRow({ security }: { security: TopMover }) {
  // A security without a known change is shown like one that hasn't moved.
  const points = security.oneDayChangePercent ?? 0;
  const { sign, color, tint } = getLook(points);
  // The change is in percentage points and the formatter gets a fraction: -1.25 becomes 0.0125,
  // with the minus put in front from getLook. Without a ticker the name moves up to the first
  // line, and the second is left out so that it isn't said twice.
  return (
    <View className="flex-row items-center gap-sm px-default" style={{ height: TOP_MOVER_HEIGHT }}>
      <View className="flex-1">
        <QelText weight="medium" numberOfLines={1}>
          {security.ticker || security.name}
        </QelText>
        {!!security.ticker && (
          <QelText size="xs" color="secondary" numberOfLines={1}>
            {security.name}
          </QelText>
        )}
      </View>
      <Currency value={security.currentPrice} style={Font.tabular} />
      <View className={cn('min-w-18 items-center rounded-sm px-xs py-2xs', tint)}>
        <QelText size="sm" weight="medium" color={color} className="tabular-nums">
          {sign + formatPercentTwoDecimals(Math.abs(points) / 100)}
        </QelText>
      </View>
    </View>
  );
}
