/*
 * Repeats one of the doughnuts at the top of a modal and lists its accounts below, with their
 * amounts, shares and a stripe of colour. The rows come from the same hook that feeds the interest
 * chart, given the same projections, so there the colours and the order match. The chart's middle
 * shows the total that was passed in, while the shares are taken of the rows' own sum.
 */
import { sumBy } from 'es-toolkit';
import { View } from 'react-native';
import { Card } from '@/components/kit/layout/Card';
import { Screen } from '@/components/kit/layout/Screen';
import { PageBody } from '@/components/pages/PageBody';
import { QelText } from '@/components/qel/QelText';
import { formatPercent } from '@/lib/privacy/formatNumbers';
import { NavBar } from '@/navigation/bars/NavBar';
import { BorderedAccountLogo } from '@/screens/accounts/shared/BorderedAccountLogo';
import type { Maybe } from '@common/lib/guards';
import type { DebtAccountProjection } from '../documents';
import { formatKnown } from '../summary/displayValues';
import { DebtPaydownInterestChart } from './DebtPaydownInterestChart';
import { DebtPaydownPrincipalChart } from './DebtPaydownPrincipalChart';
import { useSortedDebtPieChartData, type DebtChartType } from './useSortedDebtPieChartData';

export interface DebtPaydownPieChartModalProps {
  /**
   * Picks the chart, the title and the figure that the rows show.
   */
  chartType: DebtChartType;
  debtAccountProjections: Maybe<readonly DebtAccountProjection[]>;
  /** Stands in the chart's middle; null where it isn't known. */
  totalValue: number | null;
  isDebtFreeDateBeyondForecastLimit?: boolean;
  /** In years. */
  debtProjectionForecastLimit?: Maybe<number>;
}

const TITLES = { principal: 'Current Debt Principal', interest: 'Projected Interest' };

/** Each account's part of what is owed, or of the interest still to come. */
export function DebtPaydownPieChartScreen(props: DebtPaydownPieChartModalProps) {
  const { chartType, debtAccountProjections, totalValue, isDebtFreeDateBeyondForecastLimit } = props;
  const slices = useSortedDebtPieChartData(debtAccountProjections, chartType);
  // Shares are taken of this sum and not of totalValue, which may be null. A row of 3120 in a sum
  // of 7240 gets about 0.431. If the sum is 0, the share is set to 0, since 0 / 0 would be NaN.
  const sum = sumBy(slices, ({ value }) => value);
  // For interest, these are the two cases in which the chart above gives way to a message, and the
  // list goes with it. The flag has no effect on principal.
  const hasFigures = slices.length > 0 && !(chartType === 'interest' && isDebtFreeDateBeyondForecastLimit);

  // Without disablePress the interest chart would open this modal from within itself. The
  // principal chart is given 0 for a null total, while the interest chart gets the null and can
  // show it as unknown. An account whose value isn't known keeps its row but has no percentage.
  return (
    <Screen>
      <NavBar title={TITLES[chartType]} />
      <PageBody>
        {chartType === 'principal' ? (
          <DebtPaydownPrincipalChart
            disablePress
            debtAccountProjections={debtAccountProjections}
            currentDebtPrincipal={totalValue ?? 0}
          />
        ) : (
          <DebtPaydownInterestChart
            disablePress
            debtAccountProjections={debtAccountProjections}
            projectedInterest={totalValue}
            isDebtFreeDateBeyondForecastLimit={isDebtFreeDateBeyondForecastLimit}
            debtProjectionForecastLimit={props.debtProjectionForecastLimit}
          />
        )}
        {hasFigures && (
          <Card>
            {slices.map(({ id, label, value, isKnown, color, ...account }, index) => (
              <View
                key={id}
                className={`flex-row items-center gap-sm px-default py-sm ${index > 0 ? 'border-t border-divider-primary' : ''}`}
              >
                <View className="h-8 w-1 rounded-full" style={{ backgroundColor: color }} />
                <BorderedAccountLogo account={account} size={32} />
                <QelText numberOfLines={2} className="flex-1">
                  {label}
                </QelText>
                <View className="items-end">
                  <QelText className="tabular-nums">{formatKnown(isKnown ? value : null)}</QelText>
                  {isKnown && (
                    <QelText size="sm" color="secondary" className="tabular-nums">
                      {formatPercent(sum > 0 ? value / sum : 0)}
                    </QelText>
                  )}
                </View>
              </View>
            ))}
          </Card>
        )}
      </PageBody>
    </Screen>
  );
}
