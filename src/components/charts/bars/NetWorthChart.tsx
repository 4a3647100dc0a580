/*
 * Draws monthly balances as stacked bars, with each month's `net` written above its bar. The
 * account types become segments in their stacking order, coloured from the theme, and the bar of
 * the current month is the active one. Remaining props are spread last, so a caller's values win
 * over those set here.
 */
import { useMemo } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { ACCOUNT_TYPE_TO_COLOR_MAP } from '@common/constants/accounts';
import { getSortedKeysByAccountType } from '@common/lib/accounts/stackingOrder';
import { getTodayISODate, isoDateToAbbreviatedMonthAndYear, parseISODate } from '@common/lib/dates';
import { deepMemo } from '@/lib/hooks/deepMemo';
import type { PaletteKey } from '@/theme/palettes';
import type { BaseTheme } from '@/theme/Theme';
import { useTheme } from '@/theme/useTheme';
import { StackedBarEChart, type StackedBarEChartProps } from './StackedBarEChart';
import type { BarDataKey } from './stackedBarOption';

/** `month` is "yyyy-MM". Every other field is an account type's balance, negative for debts. */
export type NetWorthMonth = { month: string; net: number; [accountType: string]: string | number | undefined };

export type NetWorthChartProps = Partial<Omit<StackedBarEChartProps, 'data'>> & {
  data: readonly NetWorthMonth[];
  style?: StyleProp<ViewStyle>;
};

/**
 * The order of the keys is the order of stacking, outwards from the zero line. A type without a
 * colour name falls back to gray.
 */
export function getSortedChartDataKeys(theme: BaseTheme): BarDataKey[] {
  const colorNames: Record<string, PaletteKey> = ACCOUNT_TYPE_TO_COLOR_MAP(theme);
  return getSortedKeysByAccountType(colorNames).map((name) => ({
    name,
    color: theme.color[colorNames[name] ?? 'gray9'],
  }));
}

/**
 * Text that doesn't parse as a date is shown as it is. Kept outside the component so that its
 * identity is stable, as the bars' layout is memoised on it.
 */
const FORMAT_X_AXIS = (value: string) =>
  parseISODate(value).isValid ? isoDateToAbbreviatedMonthAndYear(value).toLocaleUpperCase() : value;

/** Net worth month by month, stacked by account type. */
export const NetWorthChart = deepMemo(function NetWorthChart({
  data,
  height = 230,
  style,
  ...props
}: NetWorthChartProps) {
  const theme = useTheme();
  const barDataKeys = useMemo(() => getSortedChartDataKeys(theme), [theme]);
  const today = getTodayISODate();
  // Cut to the form of `month`, so "2024-03-15" becomes "2024-03" and the two can be compared as
  // text.
  const currentMonth = today.slice(0, 'yyyy-MM'.length);

  // The active bar is looked up in `data` itself, so the zero row that replaces an empty list is
  // never highlighted.
  return (
    <View className="mx-2xl mt-default items-center justify-center" style={[{ height }, style]}>
      <StackedBarEChart
        showSplitLine
        data={data.length > 0 ? data : [{ month: today, net: 0 }]}
        height={height}
        totalDataKey="net"
        xDataKey="month"
        barDataKeys={barDataKeys}
        formatXAxis={FORMAT_X_AXIS}
        activeBarIndex={data.findIndex(({ month }) => month === currentMonth)}
        {...props}
      />
    </View>
  );
});
