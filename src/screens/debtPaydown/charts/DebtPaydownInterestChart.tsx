/*
 * Chooses what stands for the projected interest: a notice if the debts outlast the forecast, an
 * empty state if there are no slices, or else the doughnut. A press on the doughnut opens a modal
 * that draws this same chart again above a list of its accounts.
 */
import { useNavigation } from '@/navigation/useNavigation';
import { DEBT_PAYDOWN } from '@common/copy/debtPaydown';
import type { Maybe } from '@common/lib/guards';
import type { DebtAccountProjection } from '../documents';
import { DebtPaydownPieChartModal } from '../routes';
import { formatKnown } from '../summary/displayValues';
import { DebtPaydownChartEmptyState } from './DebtPaydownChartEmptyState';
import { DebtPaydownPieChart } from './DebtPaydownPieChart';
import { EndlessDebtsNotice } from './EndlessDebtsNotice';
import { useSortedDebtPieChartData } from './useSortedDebtPieChartData';

interface Props {
  debtAccountProjections: Maybe<readonly DebtAccountProjection[]>;
  /** Null where it isn't known. */
  projectedInterest: number | null;
  /**
   * Set inside the modal, where a press would otherwise open the modal once more.
   */
  disablePress?: boolean;
  isDebtFreeDateBeyondForecastLimit?: boolean;
  /** In years. */
  debtProjectionForecastLimit: Maybe<number>;
}

/** The interest still to come, by account. */
export function DebtPaydownInterestChart(props: Props) {
  const { debtAccountProjections, projectedInterest, disablePress = false } = props;
  const { isDebtFreeDateBeyondForecastLimit, debtProjectionForecastLimit } = props;
  const { showModal } = useNavigation();
  const data = useSortedDebtPieChartData(debtAccountProjections, 'interest');

  // Tested before the slices, so the notice wins even when there is nothing to draw.
  if (isDebtFreeDateBeyondForecastLimit) {
    return (
      <EndlessDebtsNotice
        debtAccountProjections={debtAccountProjections}
        debtProjectionForecastLimit={debtProjectionForecastLimit}
      />
    );
  }
  if (data.length === 0) return <DebtPaydownChartEmptyState message={DEBT_PAYDOWN.NOT_ENOUGH_DATA_MESSAGE} />;

  // Passes the projections on as received and not the sorted slices, because the modal's screen
  // derives those itself with the same hook.
  const openAccounts = () =>
    showModal(DebtPaydownPieChartModal, {
      chartType: 'interest',
      debtAccountProjections,
      totalValue: projectedInterest,
      isDebtFreeDateBeyondForecastLimit,
      debtProjectionForecastLimit,
    });
  return (
    <DebtPaydownPieChart
      data={data}
      title={formatKnown(projectedInterest)}
      subtitle="Projected Interest"
      onPress={disablePress ? undefined : openAccounts}
    />
  );
}
