/*
 * Draws income and expense bars around a zero line and lays a savings line over them. The rows are
 * turned into sections, the scrolling chart works out a value range through `getSpendingRange`,
 * and that range comes back to the render callbacks. Bars and separators each draw their own piece
 * of the line, so both must use the same range, top and height for the pieces to meet. The
 * selection lives with the caller, which gets a start date on a press and passes it back as
 * `activeDate`.
 */
import { useMemo } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { ITEM_WIDTH_PT } from '@/components/charts/scrollingBars/barChartItems';
import { BarChartSeparator, WIDTH_PT as SEPARATOR_WIDTH_PT } from '@/components/charts/scrollingBars/BarChartSeparator';
import type { BarRange } from '@/components/charts/scrollingBars/barGeometry';
import { DoubleSidedBar } from '@/components/charts/scrollingBars/DoubleSidedBar';
import { HorizontalScrollBarChart } from '@/components/charts/scrollingBars/HorizontalScrollBarChart';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { spacePx } from '@/theme/tokens';
import { useTheme } from '@/theme/useTheme';
import { TIMEFRAME_DAY } from '@common/constants/timeframes';
import type { Timeframe } from '@common/generated/graphql';
import { formatDateForTimeframe } from '@common/lib/dates';
import { maxAmountByType, timeframesToChartSections, type CashFlowTimeframeRow } from '../cashFlowTimeframes';
import { LINE_HEIGHT_PT, savingsLineAdapter } from '../savingsLine';
import { BarLine } from './BarLine';

/**
 * A default: the caller's `style` is applied after it and can override the height.
 */
export const GRAPH_HEIGHT_PT = 220;
/**
 * Shared by the bars and the line pieces. Changing it for one of them alone would shift the line
 * against the bars.
 */
const BAR_TOP_PT = 30;
const BAR_AREA = { top: BAR_TOP_PT, left: spacePx.xs, right: spacePx.xs };

/** Holds all bars and the savings line: [lowest, highest]. */
export function getSpendingRange(rows: readonly CashFlowTimeframeRow[]): BarRange {
  // Without this, `Math.min()` of no values would be Infinity and the lower bound -Infinity.
  if (rows.length === 0) return [0, 0];
  const savings = rows.map((row) => row.savings.amount);
  // With incomes up to 5000, expenses up to 4000 and savings of 1000 and -500, this gives
  // -max(4000, 500, 1) and max(5000, 1000, -500, 1), so [-4000, 5000]. The 1 keeps the range from
  // collapsing when all amounts are zero: it is then [-1, 1].
  return [
    -Math.max(maxAmountByType(rows, 'expense'), Math.abs(Math.min(...savings)), 1),
    Math.max(maxAmountByType(rows, 'income'), ...savings, 1),
  ];
}

function describe({ startDate, income, expense, savings }: CashFlowTimeframeRow, timeframe: Timeframe) {
  // The names on the left and the rows in the array must keep the same order, as they are matched
  // by position alone.
  const [earned, spent, saved] = [income, expense, savings].map(({ amount }) => formatCurrencyNoCents(amount));
  return `${formatDateForTimeframe(startDate, timeframe)}: income ${earned}, expenses ${spent}, savings ${saved}`;
}

interface Props {
  timeframes: readonly CashFlowTimeframeRow[];
  timeframe: Timeframe;
  /** The first day of the chosen period. */
  activeDate?: string;
  onChangeDate: (startDate: string) => void;
  style?: StyleProp<ViewStyle>;
}

/** Income above and expenses below zero for each period, with a line through the savings. */
export function SpendingGraph({ timeframes, timeframe, activeDate, onChangeDate, style }: Props) {
  const { color } = useTheme();
  // Rebuilt when the array itself changes, so a caller that passes a new array on each render
  // loses the benefit.
  const sections = useMemo(() => timeframesToChartSections(timeframes, timeframe), [timeframes, timeframe]);

  // Takes the range first and the neighbouring rows second. The lower bound is negative, while the
  // adapter gets a positive extent: [-4000, 5000] becomes `maxExpense` 4000 and `maxIncome` 5000.
  const getLine = ([lowest, highest]: BarRange) =>
    savingsLineAdapter({ chartSections: sections, maxExpense: -lowest, maxIncome: highest });

  // Bars and line wait until there is a range. In a separator, `after` is the section labelled on
  // the left: its first row is the previous point and the last row of `before` the next one, so
  // swapping them would bend the line the wrong way. The line is dashed at a bar that has no next
  // row.
  return (
    <HorizontalScrollBarChart
      style={[{ height: GRAPH_HEIGHT_PT }, style]}
      contentContainerClassName="grow justify-center"
      sections={sections}
      activeItemKey={activeDate}
      onPressItem={({ key }) => onChangeDate(key)}
      getItemAccessibilityLabel={(row) => describe(row, timeframe)}
      // The many bars of single days would make it jump while they scroll.
      dynamicDomain={timeframe !== TIMEFRAME_DAY}
      onCalculateDomain={getSpendingRange}
      renderSectionSeparator={({ before, after, item, range }) => (
        <>
          <BarChartSeparator leftText={after.label} rightText={before.label} />
          {range && (
            <BarLine
              top={BAR_TOP_PT}
              width={SEPARATOR_WIDTH_PT}
              height={LINE_HEIGHT_PT}
              color={color.gray12}
              points={getLine(range)({
                current: item,
                previous: after.data[0],
                next: before.data.at(-1),
              })}
            />
          )}
        </>
      )}
      renderBar={({ item, isActive, previous, next, range }) =>
        range && (
          <>
            <DoubleSidedBar
              topValue={item.income.amount}
              bottomValue={item.expense.amount}
              range={[-range[0], range[1]]}
              topColor={isActive ? color.green9 : color.green6}
              bottomColor={isActive ? color.red9 : color.red6}
              style={BAR_AREA}
            />
            <BarLine
              top={BAR_TOP_PT}
              width={ITEM_WIDTH_PT}
              height={LINE_HEIGHT_PT}
              color={color.gray12}
              points={getLine(range)({ current: item, previous, next })}
              dashed={!next}
            />
          </>
        )
      }
    />
  );
}
