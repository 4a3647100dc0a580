/*
 * Turns the debts' projections into what the timeline draws: one row per date, with a key for each
 * account that has a value then, and names and colours under the same keys. The order by largest
 * principal decides both the stacking and the colours, so callers must sort before they assign
 * colours. The comparison travels in the same rows under COMPARISON_LINE_DATA_ID, a key that code
 * summing the accounts has to leave out.
 */
import { maxBy, orderBy } from 'es-toolkit';
import type { BaseTheme } from '@/theme/Theme';
import { getColorVariable } from '@/theme/colors';
import type { Maybe } from '@common/lib/guards';
import type { DebtAccountProjection, DebtPaydownChart } from '../documents';

export const COMPARISON_LINE_DATA_ID = 'COMPARISON_LINE_DATA_ID';

const COMPARISON_LINE_NAME = 'Debt without additional payments';
const COLOR_NAMES = ['blue', 'orange', 'teal', 'purple', 'yellow', 'green', 'pink', 'indigo', 'lime'] as const;

type ColoredProjection = Pick<DebtAccountProjection, 'account'>;

/**
 * A balance can grow before it falls: with 500 owed today and a peak of 900 in the chart, the debt
 * ranks as 900. Missing values count as 0.
 */
const getMaxPrincipal = ({ principal, debtPaydownChart }: DebtAccountProjection) =>
  Math.max(principal ?? 0, maxBy(debtPaydownChart ?? [], (datum) => datum.principal)?.principal ?? 0);

/** The largest debt first. */
export const sortDebtAccountProjectionsByMaxPrincipal = (projections: readonly DebtAccountProjection[]) =>
  orderBy([...projections], [getMaxPrincipal], ['desc']);

/** By account id. Every chart and list colours the sorted projections, so that an account looks the same in all. */
export function assignChartColorsToDebtAccountProjections(
  sortedProjections: readonly ColoredProjection[],
  { variables }: Pick<BaseTheme, 'variables'>,
): Record<string, string> {
  const { fill } = variables.color.chart;
  // The index counts projections without an account too, though they get no entry. After nine
  // colours the list starts again: index 9 gives 9 % 9 = 0, which is blue.
  return Object.fromEntries(
    sortedProjections.flatMap(({ account }, index) =>
      account ? [[account.id, fill[COLOR_NAMES[index % COLOR_NAMES.length] ?? 'blue']]] : [],
    ),
  );
}

/** The principal of each account, by date. */
function buildDebtPaydownDateMap(projections: readonly DebtAccountProjection[]) {
  const byDate = new Map<string, Record<string, number>>();
  for (const { account, debtPaydownChart } of projections) {
    for (const { date, principal } of debtPaydownChart ?? []) {
      const entry = byDate.get(date) ?? {};
      byDate.set(date, entry);
      // A zero is stored, while a month beyond the debt's chart has no key at all; getDrawnRows
      // relies on the difference. A projection without an account still adds its dates, as rows
      // without a value of its own.
      if (account) entry[account.id] = principal || 0;
    }
  }
  return byDate;
}

export type TimelineRow = { date: string } & Record<string, string | number>;

interface TimelineOptions {
  debtAccountProjections: Maybe<readonly DebtAccountProjection[]>;
  /** What would be owed without the calculator's extra payments. */
  maxDebtPaydownChartDataWithoutAdditionalPayments?: Maybe<DebtPaydownChart>;
  isDebtFreeDateBeyondForecastLimit?: boolean;
  hasInsufficientData?: boolean;
  theme: BaseTheme;
}

/** The series of the timeline, in the order in which they are stacked. There are none without a date to lead up to. */
export function processDebtPaydownTimelineChartData(options: TimelineOptions) {
  const { debtAccountProjections: projections, hasInsufficientData = false, theme } = options;
  const comparison = options.maxDebtPaydownChartDataWithoutAdditionalPayments ?? [];
  const isDrawn = !!projections?.length && !options.isDebtFreeDateBeyondForecastLimit && !hasInsufficientData;
  // An empty list here leaves the rows and keys below empty as well.
  const sortedProjections = isDrawn ? sortDebtAccountProjectionsByMaxPrincipal(projections) : [];
  const hasComparisonData = isDrawn && comparison.length > 0;

  const byDate = buildDebtPaydownDateMap(sortedProjections);
  if (hasComparisonData) {
    for (const { date, principal } of comparison) {
      // A date past the end of the debts gets a row with the comparison alone.
      byDate.set(date, { ...byDate.get(date), [COMPARISON_LINE_DATA_ID]: principal });
    }
  }
  // The map holds dates in the order they were met, debt by debt, so they need sorting; ISO dates
  // sort correctly as text.
  const chartData = [...byDate]
    .map(([date, values]): TimelineRow => ({ ...values, date }))
    .sort((one, other) => one.date.localeCompare(other.date));

  const accounts = sortedProjections.flatMap(({ account }) => account ?? []);
  return {
    chartData,
    accountColors: {
      ...assignChartColorsToDebtAccountProjections(sortedProjections, theme),
      [COMPARISON_LINE_DATA_ID]: getColorVariable('debtPaydown.comparisonLine', theme.variables.color) || '#000',
    } as Record<string, string>,
    accountNames: {
      ...Object.fromEntries(accounts.map(({ id, displayName }) => [id, displayName])),
      [COMPARISON_LINE_DATA_ID]: COMPARISON_LINE_NAME,
    } as Record<string, string>,
    yDataKeys: [...accounts.map(({ id }) => id), ...(hasComparisonData ? [COMPARISON_LINE_DATA_ID] : [])],
    sortedProjections,
    hasComparisonData,
  };
}
