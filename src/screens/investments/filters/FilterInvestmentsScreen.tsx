/*
 * Edits the investment filters in a form that starts from the stored ones. The rows change form
 * values, and applying hands them to the store in one dispatch. Clearing submits the initial
 * values, so it takes the same path.
 */
import { isEqual } from 'es-toolkit';
import { FilterSectionHeader } from '@/components/forms/filters/FilterSectionHeader';
import { useFormContext } from '@/components/forms/FormContext';
import { FilterPage } from '@/components/pages/FilterPage';
import { FilterScreen } from '@/components/pages/FilterScreen';
import { AccountsOptionsFilterRow } from '@/screens/accounts/shared/AccountsOptionsFilterRow';
import { useDispatch, useSelector } from '@/state/hooks';
import { getInvestmentFilters } from '@/state/investments/selectors';
import { setInvestmentsFilterValue } from '@/state/investments/slice';
import { INITIAL_FILTER_FORM_VALUES, type InvestmentFilters } from '@common/lib/investments/filters';
import { trackAccountMenuInteracted } from '../analytics';
import { INVESTMENT_ACCOUNT_FILTERS } from '../investmentAccounts';
import type { Benchmark } from '../benchmarks';
import { BenchmarksOptionsFilterRow } from './BenchmarksOptionsFilterRow';

interface Props {
  /**
   * While undefined, the market comparison row can't be pressed.
   */
  benchmarks?: readonly Benchmark[];
}

/**
 * A component of its own because useFormContext finds the form only below FilterScreen, which
 * provides it.
 */
function FilterRows({ benchmarks }: Props) {
  const { isValid, setValuesAndSubmit } = useFormContext<InvestmentFilters>();
  return (
    <FilterPage canClear={isValid} onClear={() => setValuesAndSubmit(INITIAL_FILTER_FORM_VALUES)}>
      <FilterSectionHeader isFirst title="Filter by" />
      <AccountsOptionsFilterRow name="accounts" filters={INVESTMENT_ACCOUNT_FILTERS} onlyOpen />
      <BenchmarksOptionsFilterRow benchmarks={benchmarks} />
    </FilterPage>
  );
}

export function FilterInvestmentsScreen({ benchmarks }: Props) {
  const dispatch = useDispatch();
  const stored = useSelector(getInvestmentFilters);

  function apply(filters: InvestmentFilters) {
    // Compares with the stored filters before the dispatch replaces them. A change of the
    // benchmark alone is not tracked.
    if (!isEqual(filters.accounts, stored.accounts)) trackAccountMenuInteracted();
    dispatch(setInvestmentsFilterValue(filters));
  }

  // The form's initial validity says whether the stored filters differ from the defaults, and
  // FilterRows uses validity to decide if there is something to clear.
  return (
    <FilterScreen initialValues={stored} isInitialValid={!isEqual(stored, INITIAL_FILTER_FORM_VALUES)} onApply={apply}>
      <FilterRows benchmarks={benchmarks} />
    </FilterScreen>
  );
}
