/*
 * Draws the changes of the portfolio in one column, or in two with a benchmark beside it. The
 * width picks the layout, and each column then works out from its own width and the widget's
 * height whether its two changes go one above the other, side by side, or only today's is shown.
 * All sizes are calculated before drawing, so the paddings and gaps in the calculations have to
 * agree with those in the styles. While loading, or with nobody signed in, the same layout is
 * drawn with placeholders.
 */
import type { ReactNode } from 'react';
import { FlexWidget } from '@/platform/homeScreenWidgets';
import { TICKER_TO_BENCHMARK_NAME } from '@/screens/investments/benchmarks';
import { getStore } from '@/state/storeRef';
import { getUserIsLoggedIn } from '@/state/user/selectors';
import { COMMON_WIDGET_CLICK_ACTIONS, getConditionalClickAction } from '../clickActions';
import { AndroidWidgetTheme } from '../kit/AndroidWidgetTheme';
import { fitFontSize } from '../kit/fitFontSize';
import { SettingsIcon } from '../kit/icons';
import { TextWidgetWithPlaceholder } from '../kit/TextWidgetWithPlaceholder';
import { WidgetCard } from '../kit/WidgetCard';
import { formatPercentage, getItemSizes, InvestmentDetailItem, isSmallHeightWidget } from './InvestmentDetailItem';
import type { InvestmentsWidgetData } from './investmentsData';

export const INVESTMENTS_WIDGET_CLICK_ACTIONS = { OPEN_INVESTMENTS: 'OPEN_INVESTMENTS' } as const;

type InvestmentsWidgetProps = InvestmentsWidgetData & {
  width: number;
  height: number;
  benchmark: string;
  isLoading?: boolean;
};
type LayoutProps = InvestmentsWidgetProps & { showPlaceholder: boolean };

const { fontSize, fontWeight, spacing, variables } = AndroidWidgetTheme;
const { content } = variables.color;

/**
 * The last width with a single column: 306 still has one, 307 has two.
 */
const WIDEST_SMALL = 306;
const PORTFOLIO = 'Your Portfolio';
/** The width of that title as a multiple of its font size. */
const PORTFOLIO_WIDTH = 7.5;

/** Two changes take this height one above the other, with the title, and this width side by side. */
const STACKED_HEIGHT = 136;
const BESIDE_WIDTH = 210;

const getTitleSize = (height: number) => (isSmallHeightWidget(height) ? fontSize.large : fontSize.xlarge);

const titleStyle = { fontWeight: fontWeight.medium, color: content.primary };

/**
 * The width is the column's own, with the card's padding already taken off, but the height is that
 * of the whole widget.
 */
type ColumnProps = Pick<LayoutProps, 'height' | 'showPlaceholder'> & {
  width: number;
  /** Draws the title in the size that fits. */
  renderTitle: (size: number) => ReactNode;
  today: number;
  past30Days: number;
};

/** A title over its two changes. Where there is room for one of them only, it is today's. */
function ChangesColumn({ width, height, showPlaceholder, renderTitle, today, past30Days }: ColumnProps) {
  // What is left of the height after the card's padding above and below and the stacked content.
  // Exactly zero is still enough to stack.
  const free = height - 2 * spacing.small - STACKED_HEIGHT;
  const isStacked = free >= 0;
  const isBeside = !isStacked && width >= BESIDE_WIDTH;
  // A stacked column has three parts and so two gaps, which share the free height. With 21 to
  // spare each grows by 10, rounded down so that both together stay within it, and neither grows
  // beyond the largest gap.
  const gap = isStacked ? Math.min(spacing.xlarge, spacing.xxsmall + Math.floor(free / 2)) : spacing.xsmall;

  const fullSizes = getItemSizes(height);
  const itemWidth = isBeside ? (width - spacing.default) / 2 : width;
  // The number shares its row with the arrow, which is as wide as the value's font size, and with
  // one gap.
  const valueWidth = itemWidth - fullSizes.valueSize - fullSizes.gap;
  // The width of "Your Portfolio" sets the limit for a benchmark's title too, so two columns of
  // equal width have equal titles. A column of 150 allows 150 / 7.5 = 20.
  const titleSize = Math.min(getTitleSize(height), Math.floor(width / PORTFOLIO_WIDTH));
  // Both numbers are fitted together and share one size, so the longer one decides. The label
  // stays at least one below the title, so a shrunken title still stands out.
  const sizes = {
    ...fullSizes,
    valueSize: fitFontSize([today, past30Days].map(formatPercentage), valueWidth, fullSizes.valueSize),
    labelSize: Math.min(fullSizes.labelSize, titleSize - 1),
  };
  const item = { showPlaceholder, sizes };
  const todayItem = <InvestmentDetailItem {...item} label="Today" value={today} />;
  const past30DaysItem = <InvestmentDetailItem {...item} label="Past 30 days" value={past30Days} />;

  // Side by side, both changes start from no width and take equal shares, so a long number cannot
  // squeeze its neighbour. With room for neither arrangement, the past 30 days are left out.
  return (
    <FlexWidget style={{ width, flexGap: gap }}>
      {renderTitle(titleSize)}
      {isBeside ? (
        <FlexWidget style={{ width: 'match_parent', flexDirection: 'row', flexGap: spacing.default }}>
          <FlexWidget style={{ flex: 1, width: 0 }}>{todayItem}</FlexWidget>
          <FlexWidget style={{ flex: 1, width: 0 }}>{past30DaysItem}</FlexWidget>
        </FlexWidget>
      ) : (
        todayItem
      )}
      {isStacked && past30DaysItem}
    </FlexWidget>
  );
}

type TitleProps = { text: string; size: number; showPlaceholder: boolean };

/**
 * A long name is cut at its end, because a second line would take height that the column has not
 * counted.
 */
const Title = ({ text, size, showPlaceholder }: TitleProps) => (
  <TextWidgetWithPlaceholder
    text={text}
    maxLines={1}
    truncate="END"
    allowFontScaling={false}
    style={{ ...titleStyle, fontSize: size }}
    showPlaceholder={showPlaceholder}
    placeholderHeight={size}
    placeholderWidth={3 * size}
  />
);

type ContainerProps = Pick<LayoutProps, 'showPlaceholder' | 'portfolioTodayChange' | 'portfolio30DayChange'> & {
  widgetSize: 'small' | 'large';
  children: ReactNode;
};

/**
 * The whole card opens the investments. Its spoken label is the title alone while placeholders are
 * shown, so that numbers which are not on view are not read out, and otherwise for example "Your
 * Portfolio: today 0.42%, past 30 days -3.19%".
 */
const InvestmentsWidgetContainer = ({ widgetSize, showPlaceholder, children, ...changes }: ContainerProps) => (
  <WidgetCard
    style={{
      flexDirection: widgetSize === 'small' ? 'column' : 'row',
      flexGap: spacing.default,
      paddingVertical: spacing.small,
      paddingHorizontal: spacing.default,
    }}
    clickAction={getConditionalClickAction(showPlaceholder, INVESTMENTS_WIDGET_CLICK_ACTIONS.OPEN_INVESTMENTS)}
    accessibilityLabel={
      showPlaceholder
        ? PORTFOLIO
        : `${PORTFOLIO}: today ${formatPercentage(changes.portfolioTodayChange)}, past 30 days ${formatPercentage(changes.portfolio30DayChange)}`
    }
  >
    {children}
  </WidgetCard>
);

/**
 * The width passed on leaves out the card's padding on both sides, so it has to change together
 * with the container's style.
 */
function InvestmentsWidgetSmall({ width, height, showPlaceholder, ...changes }: LayoutProps) {
  return (
    <InvestmentsWidgetContainer {...changes} widgetSize="small" showPlaceholder={showPlaceholder}>
      <ChangesColumn
        width={width - 2 * spacing.default}
        height={height}
        showPlaceholder={showPlaceholder}
        renderTitle={(size) => <Title text={PORTFOLIO} size={size} showPlaceholder={showPlaceholder} />}
        today={changes.portfolioTodayChange}
        past30Days={changes.portfolio30DayChange}
      />
    </InvestmentsWidgetContainer>
  );
}

function InvestmentsWidgetLarge({ width, height, showPlaceholder, benchmark, ...changes }: LayoutProps) {
  // Three spacings come off: the padding on either side and the gap between the columns. Rounding
  // down keeps both columns within the card.
  const columnWidth = Math.floor((width - 3 * spacing.default) / 2);
  const column = { width: columnWidth, height, showPlaceholder };
  // Only the benchmark can be chosen, so only its title row opens the settings, within a card that
  // otherwise opens the investments. A ticker without a known name leaves the title empty, but the
  // icon remains and another can be chosen.
  return (
    <InvestmentsWidgetContainer {...changes} widgetSize="large" showPlaceholder={showPlaceholder}>
      <ChangesColumn
        {...column}
        renderTitle={(size) => <Title text={PORTFOLIO} size={size} showPlaceholder={showPlaceholder} />}
        today={changes.portfolioTodayChange}
        past30Days={changes.portfolio30DayChange}
      />
      <ChangesColumn
        {...column}
        renderTitle={(size) => (
          <FlexWidget
            style={{ width: 'match_parent', flexDirection: 'row', alignItems: 'center', flexGap: spacing.xsmall }}
            clickAction={getConditionalClickAction(showPlaceholder, COMMON_WIDGET_CLICK_ACTIONS.OPEN_SETTINGS)}
            accessibilityLabel={showPlaceholder ? undefined : 'Widget settings'}
          >
            <Title text={TICKER_TO_BENCHMARK_NAME[benchmark] ?? ''} size={size} showPlaceholder={showPlaceholder} />
            {!showPlaceholder && (
              <SettingsIcon
                size={isSmallHeightWidget(height) ? fontSize.base : fontSize.large}
                color={content.primary}
              />
            )}
          </FlexWidget>
        )}
        today={changes.benchmarkTodayChange}
        past30Days={changes.benchmark30DayChange}
      />
    </InvestmentsWidgetContainer>
  );
}

/** How the portfolio has changed; with room for it, beside a benchmark. */
export function InvestmentsWidget({ isLoading = false, ...props }: InvestmentsWidgetProps) {
  const Layout = props.width <= WIDEST_SMALL ? InvestmentsWidgetSmall : InvestmentsWidgetLarge;
  // The user is looked up at each draw, so a sign-out shows only once the widget is drawn again.
  // From then on the numbers are hidden, even if the caller still passes them.
  return <Layout {...props} showPlaceholder={isLoading || !getUserIsLoggedIn(getStore().getState())} />;
}
