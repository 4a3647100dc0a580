import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { TEST_IDS } from '@common/constants/testIds';
import type { ReportsFilterValues } from '../filters/reportsFilterValues';
import { useReportsFlag } from '../reportsFlag';
import { ReportsScreen } from '../ReportsScreen';
import { CashFlowScreenContent } from './CashFlowScreenContent';

interface Props {
  initialFilters?: Partial<ReportsFilterValues>;
  /** Says that the screen is pushed. */
  backButton?: boolean;
  /** Where it was opened from. */
  source?: string;
}

/** The reports, or the older screen while their flag is off. */
export function CashFlowScreen({ initialFilters }: Props) {
  const { isOn, isSplitReady } = useReportsFlag();
  if (!isSplitReady) {
    return (
      <Screen testID={TEST_IDS.SPENDING.SCREEN}>
        <LoadingArea />
      </Screen>
    );
  }
  const Content = isOn ? ReportsScreen : CashFlowScreenContent;
  return <Content initialFilters={initialFilters} />;
}
