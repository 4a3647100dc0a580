/*
 * Turns the projections into rows by month and shows them as a stacked picture under two figures,
 * or a message where there is nothing to draw. processDebtPaydownTimelineChartData builds the
 * series, getDrawnRows trims them, and TimelinePicture draws the rows and reports the scrubbed
 * index. That index is the only state here: while it is set the figures tell of that month, and
 * otherwise of today's principal and the projected interest.
 */
import { useMemo, useState } from 'react';
import { View } from 'react-native';
import { ChartLegend } from '@/components/charts/legend/ChartLegend';
import { MeasureView } from '@/components/kit/layout/MeasureView';
import { QelText } from '@/components/qel/QelText';
import { useTheme } from '@/theme/useTheme';
import { DEBT_PAYDOWN } from '@common/copy/debtPaydown';
import { isoDateToMonthAndYear } from '@common/lib/dates';
import type { Maybe } from '@common/lib/guards';
import type { DebtAccountProjection, DebtPaydownChart } from '../documents';
import { formatKnown } from '../summary/displayValues';
import { DEBT_CHART_HEIGHT } from './chartSize';
import { DebtPaydownChartEmptyState } from './DebtPaydownChartEmptyState';
import { EndlessDebtsNotice } from './EndlessDebtsNotice';
import { COMPARISON_LINE_DATA_ID, processDebtPaydownTimelineChartData } from './projections';
import { getAccountIds, getDrawnRows, sumPrincipal } from './timelineLayout';
import { TimelinePicture } from './TimelinePicture';

/**
 * Taken from the picture's height when there is a legend, so that both share DEBT_CHART_HEIGHT:
 * 260 - 28 leaves 232.
 */
const LEGEND_HEIGHT = 28;

interface Props {
  debtAccountProjections: Maybe<readonly DebtAccountProjection[]>;
  maxDebtPaydownChartDataWithoutAdditionalPayments?: Maybe<DebtPaydownChart>;
  isDebtFreeDateBeyondForecastLimit?: boolean;
  hasInsufficientData?: boolean;
  currentDebtPrincipal: number;
  /** Null where it isn't known. */
  projectedInterest: number | null;
  /** In years. */
  debtProjectionForecastLimit?: Maybe<number>;
}

const Figure = ({ value, caption, isRight }: { value: number | null; caption: string; isRight?: boolean }) => (
  <View className={isRight ? 'ml-auto items-end' : 'items-start'}>
    <QelText size="lg" weight="medium" className="tabular-nums">
      {formatKnown(value)}
    </QelText>
    <QelText size="xs" color="secondary">
      {caption}
    </QelText>
  </View>
);

/** How the debts shrink to nothing, month by month. */
export function DebtPaydownTimelineChart(props: Props) {
  const { debtAccountProjections, maxDebtPaydownChartDataWithoutAdditionalPayments } = props;
  const { isDebtFreeDateBeyondForecastLimit = false, hasInsufficientData = false } = props;
  const theme = useTheme();
  const [scrubbedIndex, setScrubbedIndex] = useState<number>();

  // Scrubbing renders this component again for each new index. Keeping the same timeline and rows
  // lets TimelinePicture keep its layout, so its memoised drawing isn't drawn again. These hooks
  // stand above the early returns because hooks must run in the same order on every render.
  const timeline = useMemo(
    () =>
      processDebtPaydownTimelineChartData({
        debtAccountProjections,
        maxDebtPaydownChartDataWithoutAdditionalPayments,
        isDebtFreeDateBeyondForecastLimit,
        hasInsufficientData,
        theme,
      }),
    [
      debtAccountProjections,
      maxDebtPaydownChartDataWithoutAdditionalPayments,
      isDebtFreeDateBeyondForecastLimit,
      hasInsufficientData,
      theme,
    ],
  );
  const rows = useMemo(() => getDrawnRows(timeline), [timeline]);

  // Tested before the rows, as beyond the limit the timeline is empty too and would otherwise end
  // in the message below.
  if (isDebtFreeDateBeyondForecastLimit) {
    return (
      <EndlessDebtsNotice
        debtAccountProjections={debtAccountProjections}
        debtProjectionForecastLimit={props.debtProjectionForecastLimit}
      />
    );
  }
  if (rows.length === 0) {
    const { PAYMENTS_MISSING_MESSAGE, NOT_ENOUGH_DATA_MESSAGE } = DEBT_PAYDOWN;
    // No rows although money is owed leads to the message about missing payments; without a
    // balance there is just too little data.
    const isOwing = props.currentDebtPrincipal > 0;
    return <DebtPaydownChartEmptyState message={isOwing ? PAYMENTS_MISSING_MESSAGE : NOT_ENOUGH_DATA_MESSAGE} />;
  }

  // An index left over from a longer set of rows finds nothing, and the figures fall back to
  // today's.
  const scrubbed = scrubbedIndex === undefined ? undefined : rows[scrubbedIndex];
  // Undefined in a month for which the comparison has no value; the figure below then shows 0.
  const comparison = scrubbed?.[COMPARISON_LINE_DATA_ID];
  const { accountNames, accountColors, hasComparisonData } = timeline;
  const height = hasComparisonData ? DEBT_CHART_HEIGHT - LEGEND_HEIGHT : DEBT_CHART_HEIGHT;
  return (
    <View className="gap-default">
      <View className="flex-row flex-wrap justify-between gap-x-sm gap-y-2xs">
        {scrubbed ? (
          <Figure
            value={sumPrincipal(scrubbed, getAccountIds(timeline))}
            caption={`Left in ${isoDateToMonthAndYear(scrubbed.date)}`}
          />
        ) : (
          <Figure value={props.currentDebtPrincipal} caption="Current Debt Principal" />
        )}
        {scrubbed && hasComparisonData ? (
          <Figure isRight value={Number(comparison ?? 0)} caption="Without additional payments" />
        ) : (
          <Figure isRight value={props.projectedInterest} caption="Projected Interest" />
        )}
      </View>
      <View style={{ height: DEBT_CHART_HEIGHT }}>
        <View role="group" aria-label="Your debts over time">
          <MeasureView style={{ height }}>
            {(layout) =>
              layout && (
                <TimelinePicture
                  timeline={timeline}
                  rows={rows}
                  width={layout.width}
                  height={height}
                  onScrub={setScrubbedIndex}
                  onScrubEnd={() => setScrubbedIndex(undefined)}
                />
              )
            }
          </MeasureView>
        </View>
        {hasComparisonData && (
          <ChartLegend
            marginTop={8}
            items={[
              {
                name: accountNames[COMPARISON_LINE_DATA_ID] ?? '',
                color: accountColors[COMPARISON_LINE_DATA_ID] ?? '',
              },
            ]}
          />
        )}
      </View>
    </View>
  );
}
