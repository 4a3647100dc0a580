/*
 * Lays out the plan's three charts as pages, or a skeleton while there are no projections. The
 * headline figures are computed here once and handed down, so the pages agree on them. The
 * timeline is drawn first, and the doughnuts follow in a later render.
 */
import { useDeferredValue } from 'react';
import { View } from 'react-native';
import { PaginatedScrollViewConnected } from '@/components/kit/motion/PaginatedScrollViewConnected';
import type { Maybe } from '@common/lib/guards';
import type { DebtAccountProjection, DebtPaydownChart, DebtPaydownPlan } from '../documents';
import { useDebtPaydownDisplayValues } from '../summary/displayValues';
import { DebtPaydownInterestChart } from './DebtPaydownInterestChart';
import { DebtPaydownPrincipalChart } from './DebtPaydownPrincipalChart';
import { DebtPaydownTimelineChart } from './DebtPaydownTimelineChart';
import { DebtPaydownTimelineChartSkeleton } from './DebtPaydownTimelineChartSkeleton';

/** Half of what the timeline's figures take, so that the doughnuts stand in the middle of their pages. */
const UNDER_NO_FIGURES = { paddingTop: 30 };

interface Props {
  /**
   * Null or undefined brings up the skeleton. An empty list doesn't, and is left to the charts.
   */
  debtAccountProjections: Maybe<readonly DebtAccountProjection[]>;
  maxDebtPaydownChartDataWithoutAdditionalPayments: Maybe<DebtPaydownChart>;
  /**
   * Where true, the interest page shows a notice in place of its doughnut.
   */
  isDebtFreeDateBeyondForecastLimit: boolean;
  /** In years. */
  debtProjectionForecastLimit: Maybe<number>;
  hasInsufficientData: boolean;
  debtPaydownPlan: Maybe<DebtPaydownPlan>;
}

/** The plan over time, and what is owed and paid in interest by account, as three pages. */
export function DebtPaydownCharts({ debtPaydownPlan, ...props }: Props) {
  // The plan is kept out of props because it is needed for the figures alone; the rest is spread
  // onto the timeline.
  const { debtAccountProjections, debtProjectionForecastLimit, isDebtFreeDateBeyondForecastLimit } = props;
  const figures = useDebtPaydownDisplayValues({ debtPaydownPlan, debtProjectionForecastLimit });
  const { currentDebtPrincipal, projectedInterest } = figures;
  // The other two pages can wait until the timeline is drawn.
  const doughnutProjections = useDeferredValue(debtAccountProjections, null);
  // Stands after the hooks, which have to run in every render. When the projections arrive, the
  // deferred value is still null in the first pass, so both doughnut pages are mounted empty and
  // hold their places until React renders again at a lower priority.
  if (!debtAccountProjections) return <DebtPaydownTimelineChartSkeleton />;

  return (
    <PaginatedScrollViewConnected>
      <DebtPaydownTimelineChart
        {...props}
        currentDebtPrincipal={currentDebtPrincipal}
        projectedInterest={projectedInterest}
      />
      <View style={UNDER_NO_FIGURES}>
        {doughnutProjections && (
          <DebtPaydownPrincipalChart
            debtAccountProjections={doughnutProjections}
            currentDebtPrincipal={currentDebtPrincipal}
          />
        )}
      </View>
      <View style={UNDER_NO_FIGURES}>
        {doughnutProjections && (
          <DebtPaydownInterestChart
            debtAccountProjections={doughnutProjections}
            projectedInterest={projectedInterest}
            isDebtFreeDateBeyondForecastLimit={isDebtFreeDateBeyondForecastLimit}
            debtProjectionForecastLimit={debtProjectionForecastLimit}
          />
        )}
      </View>
    </PaginatedScrollViewConnected>
  );
}
