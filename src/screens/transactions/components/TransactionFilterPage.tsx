/*
 * Draws the filter page for transactions over the values of the enclosing form, and works out what
 * clearing restores and whether there is anything to clear. The option rows are handed just the
 * name of their field, while the date range gets its values and both its handlers from here.
 * Clearing and a submitted date range set the values and submit them in one step; a date shortcut
 * sets them without submitting.
 */
import { pick } from 'es-toolkit';
import type { ReactNode } from 'react';
import { FilterSectionHeader } from '@/components/forms/filters/FilterSectionHeader';
import { useFormContext } from '@/components/forms/FormContext';
import { FilterPage } from '@/components/pages/FilterPage';
import { AccountsOptionsFilterRow } from '@/screens/accounts/shared/AccountsOptionsFilterRow';
import { BusinessEntityOptionsFilterRow } from '@/screens/businessEntities/shared/BusinessEntityOptionsFilterRow';
import { useAreBusinessesOn } from '@/screens/businessEntities/shared/useAreBusinessesOn';
import { OwnerOptionsFilterRow } from '@/screens/household/shared/OwnerOptionsFilterRow';
import { useHouseholdPreference } from '@/screens/household/shared/useHouseholdPreference';
import { useSavingsGoalsFeatureStatus } from '@/screens/savingsGoals/shared/useSavingsGoalsFeatureStatus';
import { TagOptionsFilterRow } from '@/screens/tags/TagOptionsFilterRow';
import { getFiltersCount } from '@common/lib/transactionFilters/filtersCount';
import { DATE_RANGE_KEYS, type TransactionFilterFormValues } from '@common/lib/transactionFilters/formValues';
import { AmountFilterRow } from '../filters/AmountFilterRow';
import { getShortcutPatch, withDateRange } from '@common/lib/transactionFilters/dateRangePatch';
import { DateRangeRow } from '../filters/DateRangeRow';
import { MerchantOptionsFilterRow } from '../filters/MerchantOptionsFilterRow';
import { OtherFilters } from '../filters/OtherFilters';
import { GoalOptionsFilterRow } from '../goals/GoalOptionsFilterRow';
import { SavingsGoalOptionsFilterRow } from '../goals/SavingsGoalOptionsFilterRow';
import { CategoriesOptionsFilterRow } from './CategoriesOptionsFilterRow';

type Props = {
  /** What "Clear all" restores. */
  defaultFilters: TransactionFilterFormValues;
  /**
   * Where it is false, clearing brings back the `needsReview` of the form's `initialValues`
   * instead of dropping it.
   */
  allowClearingNeedsReview?: boolean;
  /**
   * Called first on clearing, before the form is given its cleared values.
   */
  onClear?: () => void;
  /** Between the date range and the filters. */
  children?: ReactNode;
};

/** The filters of transactions, for a form of `TransactionFilterFormValues`. */
export function TransactionFilterPage({ defaultFilters, allowClearingNeedsReview = true, onClear, children }: Props) {
  const { values, initialValues, setValues, setValuesAndSubmit } = useFormContext<TransactionFilterFormValues>();
  const hasOwners = useHouseholdPreference('collaborationToolsEnabled');
  const hasBusinesses = useAreBusinessesOn();
  // The two goal flags are read apart, so both goal rows are drawn if both are on.
  const { isOn: hasSavingsGoals, hasEarlierGoals } = useSavingsGoalsFeatureStatus();

  // `needsReview` comes after the spread, so the one in `defaultFilters` never counts: with `true`
  // there and clearing allowed, the result is still `undefined`.
  const cleared = { ...defaultFilters, needsReview: allowClearingNeedsReview ? undefined : initialValues.needsReview };
  // `needsReview` is compared on its own and as a boolean, so that `undefined` and `false` are the
  // same. With `true` in the form and `undefined` in `cleared`, that is `true !== false`, and the
  // page can be cleared even if the count is 0.
  const canClear = getFiltersCount(values, cleared) > 0 || Boolean(values.needsReview) !== Boolean(cleared.needsReview);

  function clear() {
    onClear?.();
    setValuesAndSubmit(cleared);
  }

  return (
    <FilterPage canClear={canClear} onClear={clear}>
      <FilterSectionHeader title="Date range" isFirst />
      <DateRangeRow
        {...pick(values, DATE_RANGE_KEYS)}
        defaultPatch={pick(defaultFilters, DATE_RANGE_KEYS)}
        onChange={(index) => void setValues(withDateRange(values, getShortcutPatch(index)))}
        onSubmit={(patch) => setValuesAndSubmit(withDateRange(values, patch))}
      />
      {children}
      <FilterSectionHeader title="Filter by" />
      <AccountsOptionsFilterRow name="accounts" />
      <CategoriesOptionsFilterRow name="categories" />
      <MerchantOptionsFilterRow name="merchants" />
      {hasSavingsGoals && <SavingsGoalOptionsFilterRow name="savingsGoals" title="Goals" />}
      {hasEarlierGoals && <GoalOptionsFilterRow name="goals" />}
      {hasOwners && <OwnerOptionsFilterRow name="ownershipSet" />}
      {hasBusinesses && <BusinessEntityOptionsFilterRow name="businessEntities" />}
      <AmountFilterRow />
      <TagOptionsFilterRow name="tags" />
      <OtherFilters allowClearingNeedsReview={allowClearingNeedsReview} />
    </FilterPage>
  );
}
