import { useCallback, useMemo } from 'react';
import { omit } from 'es-toolkit';
import { DateTime } from 'luxon';
import { useExistingFilters } from '@/components/forms/filters/useExistingFilters';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useToday } from '@/lib/hooks/useToday';
import { createScreenState } from '@/navigation/createScreenState';
import { useNavigation } from '@/navigation/useNavigation';
import { DEFAULT_TIMEFRAME } from '@common/constants/timeframes';
import { TransactionVisibility, type TransactionFilterInput } from '@common/generated/graphql';
import { followCurrentPeriod } from '@common/lib/dateRanges';
import { getTodayISODate, parseISODate, toISODate } from '@common/lib/dates';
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
  /** The day on which the period was chosen. */
  chosenOn: string;
}

interface ViewArguments {
  initialTimeframe: CashFlowTimeframe;
  /** A day of the first period; of the current one, when absent. */
  initialStartDate?: string;
}

const useView = createScreenState<View>();
const useVisibility = createScreenState<TransactionVisibility>();
const useFilterValues = createScreenState<CashFlowFilterFormValues>();

/** Always a whole one, since that is what the bars and their figures are of. */
function getPeriod(timeframe: CashFlowTimeframe, day = getDefaultDateForTimeframe(timeframe)): View {
  // A link can hold any text in a day's place.
  const date = parseISODate(day);
  const startDate = toISODate((date.isValid ? date : DateTime.now()).startOf(timeframe));
  return { timeframe, startDate, endDate: getEndOfTimeframe(timeframe, startDate), chosenOn: getTodayISODate() };
}

/** The timeframe of a cash-flow screen and the period that is chosen in it. */
export function useCashFlowView({ initialTimeframe, initialStartDate }: ViewArguments) {
  const [chosen, setView] = useView(() => getPeriod(initialTimeframe, initialStartDate));
  // Whoever looks at the current period goes on with the next one when that begins.
  const startDate = followCurrentPeriod(chosen.startDate, chosen.timeframe, chosen.chosenOn, useToday());
  const view = startDate === chosen.startDate ? chosen : getPeriod(chosen.timeframe, startDate);

  const setDateRangeFromStartDate = useStableCallback(
    (firstDay: string, timeframe: CashFlowTimeframe = view.timeframe) =>
      setView({ ...getPeriod(timeframe, firstDay), timeframe: view.timeframe }),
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
