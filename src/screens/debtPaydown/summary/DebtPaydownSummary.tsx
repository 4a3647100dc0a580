import { View } from 'react-native';
import { Card } from '@/components/kit/layout/Card';
import { QelSkeleton } from '@/components/qel/QelSkeleton';
import { useSelector } from '@/state/hooks';
import { getIsPrivacyMode } from '@/state/persistentUi/selectors';
import { SummaryItem } from './SummaryItem';
import { UNKNOWN, useDebtPaydownDisplayValues, type DisplayOptions } from './displayValues';

const HIDDEN_AMOUNT = '$****';

const DebtPaydownSummarySkeleton = () => (
  <Card title="Summary" largeTitleStyle>
    <View role="progressbar" aria-label="Loading" className="gap-sm p-default">
      {[140, 120, 110, 100].map((width) => (
        <View key={width} className="h-5.25 flex-row items-center justify-between">
          <QelSkeleton className="h-4" style={{ width }} />
          <QelSkeleton className="h-4 w-20" />
        </View>
      ))}
    </View>
  </Card>
);

interface Props extends DisplayOptions {
  isLoadingInitialData: boolean;
}

/** What is owed, what it will cost and when it ends, with what the calculator saves. */
export function DebtPaydownSummary({ isLoadingInitialData, ...options }: Props) {
  const isPrivacyMode = useSelector(getIsPrivacyMode);
  const values = useDebtPaydownDisplayValues(options);
  if (isLoadingInitialData) return <DebtPaydownSummarySkeleton />;
  if (!options.debtPaydownPlan) return null;

  /** A date and a difference tell of amounts too. */
  const hide = (text: string | undefined, hidden: string) => (isPrivacyMode && text ? hidden : text);
  /** What never ends has no total. */
  const ifKnown = (amount: number | null) =>
    values.areAllProjectionsBeyondForecastLimit ? UNKNOWN : (amount ?? UNKNOWN);
  const { projectedInterestSavingsMobile, projectedTotalSavingsMobile, debtFreeDateSavings } = values;

  return (
    <Card title="Summary" largeTitleStyle>
      <View className="gap-sm p-default">
        <SummaryItem label="Current Debt Principal" value={values.currentDebtPrincipal} />
        <SummaryItem
          label="Projected Interest"
          value={ifKnown(values.projectedInterest)}
          subtitle={hide(projectedInterestSavingsMobile, HIDDEN_AMOUNT)}
        />
        <SummaryItem
          label="Projected Total"
          value={ifKnown(values.projectedTotal)}
          subtitle={hide(projectedTotalSavingsMobile, HIDDEN_AMOUNT)}
        />
        <SummaryItem
          label="Debt Free Date"
          value={hide(values.debtFreeDate, '**/**')}
          subtitle={hide(debtFreeDateSavings, '* years earlier')}
        />
      </View>
    </Card>
  );
}
