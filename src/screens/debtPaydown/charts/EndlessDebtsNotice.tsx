import { DEBT_PAYDOWN } from '@common/copy/debtPaydown';
import type { Maybe } from '@common/lib/guards';
import type { DebtAccountProjection } from '../documents';
import { DebtPaydownChartEmptyState } from './DebtPaydownChartEmptyState';

interface Props {
  debtAccountProjections: Maybe<readonly DebtAccountProjection[]>;
  /** In years. */
  debtProjectionForecastLimit: Maybe<number>;
}

/** Names the debts that aren't paid off within the forecast, in the place of a chart. */
export function EndlessDebtsNotice({ debtAccountProjections, debtProjectionForecastLimit }: Props) {
  // A debt without a known payment has no months, and isn't endless.
  const endless = (debtAccountProjections ?? []).filter(
    ({ debtFreeDate, debtPaydownChart }) => !debtFreeDate && debtPaydownChart?.length,
  );
  return (
    <DebtPaydownChartEmptyState
      icon="alert-triangle"
      message={DEBT_PAYDOWN.FORECAST_LIMIT_EXCEEDED_MESSAGE(
        debtProjectionForecastLimit,
        endless.flatMap(({ account }) => account?.displayName ?? []),
      )}
    />
  );
}
