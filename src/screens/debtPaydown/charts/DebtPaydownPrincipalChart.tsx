/*
 * Draws the pie of principal by account from the slices that useSortedDebtPieChartData makes. The
 * figure in the title is currentDebtPrincipal as passed in, not a sum of the slices. A press opens
 * the same projections and total in a modal, unless disablePress withholds it.
 */
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import type { Maybe } from '@common/lib/guards';
import type { DebtAccountProjection } from '../documents';
import { DebtPaydownPieChartModal } from '../routes';
import { DebtPaydownChartEmptyState } from './DebtPaydownChartEmptyState';
import { DebtPaydownPieChart } from './DebtPaydownPieChart';
import { useSortedDebtPieChartData } from './useSortedDebtPieChartData';

interface Props {
  debtAccountProjections: Maybe<readonly DebtAccountProjection[]>;
  currentDebtPrincipal: number;
  disablePress?: boolean;
}

/** What is owed today, by account. */
export function DebtPaydownPrincipalChart(props: Props) {
  const { debtAccountProjections, currentDebtPrincipal, disablePress = false } = props;
  const { showModal } = useNavigation();
  const data = useSortedDebtPieChartData(debtAccountProjections, 'principal');
  // Null projections, an empty list and projections without an account all end here; a debt of
  // zero still makes a slice.
  if (data.length === 0) return <DebtPaydownChartEmptyState message="Not enough data" />;

  const openAccounts = () =>
    showModal(DebtPaydownPieChartModal, {
      chartType: 'principal',
      debtAccountProjections,
      totalValue: currentDebtPrincipal,
    });
  return (
    <DebtPaydownPieChart
      data={data}
      title={formatCurrency(currentDebtPrincipal)}
      subtitle="Current Debt Principal"
      onPress={disablePress ? undefined : openAccounts}
    />
  );
}
