import { useCallback, useMemo } from 'react';
import { omit } from 'es-toolkit';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { createScreenState } from '@/navigation/createScreenState';
import { useNavigation } from '@/navigation/useNavigation';
import { useExistingFilters } from '@/screens/businessEntities/shared/useExistingFilters';
import { DEFAULT_TIMEFRAME } from '@common/constants/timeframes';
import { TransactionVisibility, type TransactionFilterInput } from '@common/generated/graphql';
import {
  convertFilterFormValuesToQueryInput,
  convertQueryInputToFilterFormValues,
  getFiltersCount,
  type CashFlowFilterFormValues,
} from './cashFlowFilterValues';
import { getDefaultDateForTimeframe, getEndOfTimeframe, type CashFlowTimeframe } from './cashFlowTimeframes';
import { CashFlowDetailFiltersScreenRoute } from './routes';

interface View {
  timeframe: CashFlowTimeframe;
  startDate: string;
  endDate: string;
}

interface ViewArguments {
  initialTimeframe: CashFlowTimeframe;
  /** The current period, when absent. */
  initialStartDate?: string;
  initialEndDate?: string;
}

const useView = createScreenState<View>();
const useVisibility = createScreenState<TransactionVisibility>();
const useFilterValues = createScreenState<CashFlowFilterFormValues>();

function getPeriod(timeframe: CashFlowTimeframe, startDate = getDefaultDateForTimeframe(timeframe)): View {
  return { timeframe, startDate, endDate: getEndOfTimeframe(timeframe, startDate) };
}

/** The timeframe of a cash-flow screen and the period that is chosen in it. */
export function useCashFlowView({ initialTimeframe, initialStartDate, initialEndDate }: ViewArguments) {
  const [view, setView] = useView(() => {
    const period = getPeriod(initialTimeframe, initialStartDate);
    return { ...period, endDate: initialEndDate ?? period.endDate };
  });

  const setDateRangeFromStartDate = useStableCallback(
    (startDate: string, timeframe: CashFlowTimeframe = view.timeframe) =>
      setView({ ...getPeriod(timeframe, startDate), timeframe: view.timeframe }),
  );
  const handleTimeframeChange = useCallback((timeframe: CashFlowTimeframe) => setView(getPeriod(timeframe)), [setView]);
  return { ...view, setDateRangeFromStartDate, handleTimeframeChange };
}

/** Hidden transactions are left out at first, whatever the screen was opened with. */
function useCashFlowDataFilters(incomingTransactionFilters?: TransactionFilterInput | null) {
  const [transactionVisibility, setTransactionVisibility] = useVisibility(
    () => TransactionVisibility.NON_HIDDEN_TRANSACTIONS_ONLY,
  );
  const [chosenFilters, setCashFlowFilters] = useFilterValues(() =>
    convertQueryInputToFilterFormValues(incomingTransactionFilters),
  );
  const cashFlowFilters = useExistingFilters(chosenFilters);
  const cashFlowQueryFilters = useMemo(() => convertFilterFormValuesToQueryInput(cashFlowFilters), [cashFlowFilters]);
  return {
    transactionVisibility,
    setTransactionVisibility,
    cashFlowFilters,
    setCashFlowFilters,
    cashFlowQueryFilters,
  };
}

/** The filters of a screen that shows the cash flow of one category, group or merchant. */
export function useCashFlowDetailFilters({
  incomingTransactionFilters,
  ...viewArguments
}: ViewArguments & { incomingTransactionFilters?: TransactionFilterInput | null }) {
  const { showModal } = useNavigation();
  const view = useCashFlowView(viewArguments);
  const data = useCashFlowDataFilters(incomingTransactionFilters);
  const { timeframe } = view;
  const { transactionVisibility, cashFlowFilters } = data;
  const showsHidden = transactionVisibility !== TransactionVisibility.NON_HIDDEN_TRANSACTIONS_ONLY;

  const openFilters = useStableCallback(() =>
    showModal(CashFlowDetailFiltersScreenRoute, {
      filters: {
        ...cashFlowFilters,
        timeframe,
        transactionVisibility: showsHidden ? transactionVisibility : undefined,
      },
      onChange(values) {
        data.setTransactionVisibility(
          values.transactionVisibility ?? TransactionVisibility.NON_HIDDEN_TRANSACTIONS_ONLY,
        );
        data.setCashFlowFilters(omit(values, ['timeframe', 'transactionVisibility']));
        if (values.timeframe !== timeframe) view.handleTimeframeChange(values.timeframe);
      },
    }),
  );

  return {
    ...view,
    transactionVisibility,
    cashFlowQueryFilters: data.cashFlowQueryFilters,
    filterCount: getFiltersCount(cashFlowFilters) + Number(showsHidden) + Number(timeframe !== DEFAULT_TIMEFRAME),
    openFilters,
  };
}
