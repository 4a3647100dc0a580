/*
 * Chooses between the bars and the flow of the cash flow report and builds the pills that steer
 * them. The view state comes from the parent: a pill reports the one field it changes, the parent
 * passes the new state back, and the chart mode then decides which view and which pills are
 * rendered. The pills are handed down as an element, so the chosen view places them in its own
 * layout. Only the flow is told whether businesses count apart.
 */
import { View } from 'react-native';
import { useAreBusinessesOn } from '@/screens/businessEntities/shared/useAreBusinessesOn';
import { useBusinessEntities } from '@/screens/businessEntities/shared/useBusinessEntities';
import type { TransactionFilterInput } from '@common/generated/graphql';
import { BREAKDOWN_OPTIONS } from '../breakdown';
import {
  CASH_FLOW_TIMEFRAME_OPTIONS,
  type CashFlowChartMode,
  type CashFlowGroupMode,
  type CashFlowViewState,
} from '../saved/viewState';
import { ChoicePill } from '../tabs/ChoicePill';
import type { ReportTabProps } from '../tabs/reportTab';
import { CashFlowBars } from './CashFlowBars';
import { CashFlowFlow } from './CashFlowFlow';

const CHART_OPTIONS: { value: CashFlowChartMode; label: string }[] = [
  { value: 'changes', label: 'Bar' },
  { value: 'flow', label: 'Flow' },
];

const LEVEL_OPTIONS: { value: CashFlowGroupMode; label: string }[] = [
  { value: 'both', label: 'Both levels' },
  { value: 'group', label: 'Group' },
  { value: 'category', label: 'Category' },
];

/**
 * The pill wants a label where the breakdown options have a title.
 */
const GROUP_KEY_OPTIONS = BREAKDOWN_OPTIONS.map(({ title, value }) => ({ label: title, value }));

/** Whether the household's businesses are told apart. They aren't where the filter leaves the household alone. */
function useIsBusinessMode({ businessEntitySet }: TransactionFilterInput) {
  // The businesses are requested only where the feature is on.
  const areBusinessesOn = useAreBusinessesOn();
  const { businessEntities } = useBusinessEntities({ skip: !areBusinessesOn });
  // A set of { includeUnassigned: true } without ids, or with an empty list of them, leaves the
  // household alone. With one id added, or with no set at all, businesses are still in the
  // picture.
  const isHouseholdAlone = businessEntitySet?.includeUnassigned && !businessEntitySet.businessEntityIds?.length;
  return areBusinessesOn && businessEntities.length > 0 && !isHouseholdAlone;
}

/** What came in, what went out and what was left: over time, or as one flow. */
export function CashFlowTab({ viewState, onChangeViewState, ...props }: ReportTabProps<CashFlowViewState>) {
  const { chartMode, groupMode, groupKey, timeframe } = viewState;
  const isBusinessMode = useIsBusinessMode(props.filters);
  const isFlow = chartMode === 'flow';

  // Each change holds a single field, so whoever receives it must merge it into the view state and
  // not replace the state with it.
  const pills = (
    <View className="flex-row flex-wrap gap-xs">
      <ChoicePill
        label="Chart"
        options={CHART_OPTIONS}
        value={chartMode}
        onChange={(value) => onChangeViewState({ chartMode: value })}
      />
      {isFlow ? (
        <ChoicePill
          label="Group by"
          options={LEVEL_OPTIONS}
          value={groupMode}
          onChange={(value) => onChangeViewState({ groupMode: value })}
        />
      ) : (
        <>
          <ChoicePill
            label="Group by"
            options={GROUP_KEY_OPTIONS}
            value={groupKey}
            onChange={(value) => onChangeViewState({ groupKey: value })}
          />
          <ChoicePill
            label="Timeframe"
            options={CASH_FLOW_TIMEFRAME_OPTIONS}
            value={timeframe}
            onChange={(value) => onChangeViewState({ timeframe: value })}
          />
        </>
      )}
    </View>
  );

  return isFlow ? (
    <CashFlowFlow {...props} pills={pills} groupMode={groupMode} isBusinessMode={isBusinessMode} />
  ) : (
    <CashFlowBars {...props} pills={pills} groupKey={groupKey} timeframe={timeframe} />
  );
}
