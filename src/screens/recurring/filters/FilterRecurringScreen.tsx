/*
 * Lets the user edit the recurring filters in a form that starts from the stored ones and writes
 * to the store when applied. FilterRecurringScreen connects the form to the store, and the rows
 * inside read and change its values through the form context, so they have to be rendered within
 * FilterScreen. The list and the calendar share these filters, but grouping is offered only when
 * the caller asks for it.
 */
import { isEqual } from 'es-toolkit';
import { View } from 'react-native';
import { FilterSectionHeader } from '@/components/forms/filters/FilterSectionHeader';
import { FormFilterPill } from '@/components/forms/filters/FormFilterPill';
import { FormOptionsFilterRow } from '@/components/forms/filters/FormOptionsFilterRow';
import { useFormContext } from '@/components/forms/FormContext';
import { SegmentedControl } from '@/components/kit/inputs/SegmentedControl';
import { FilterPage } from '@/components/pages/FilterPage';
import { FilterScreen } from '@/components/pages/FilterScreen';
import { AccountsOptionsFilterRow } from '@/screens/accounts/shared/AccountsOptionsFilterRow';
import { CategoriesOptionsFilterRow } from '@/screens/transactions/components/CategoriesOptionsFilterRow';
import { useDispatch, useSelector } from '@/state/hooks';
import { getRecurringFilters } from '@/state/recurring/selectors';
import { setRecurringFilters } from '@/state/recurring/slice';
import { RecurringType } from '@common/generated/graphql';
import { INITIAL_FILTER_FORM_VALUES, type RecurringFilters } from '@common/lib/recurring/filters';
import { getFrequencyOptions } from '@common/lib/recurring/frequencies';

/**
 * "None" is undefined and not a string of its own, so a form whose groupBy has never been set
 * shows it as the selected segment.
 */
const GROUP_BY_OPTIONS = [
  { title: 'None', value: undefined },
  { title: 'Frequency', value: 'frequency' },
  { title: 'Category', value: 'category' },
] as const;

const TYPE_OPTIONS = [
  { value: RecurringType.INCOME, title: 'Income' },
  { value: RecurringType.EXPENSE, title: 'Expense' },
  { value: RecurringType.CREDIT_CARD, title: 'Credit card' },
];

/**
 * Worked out once, when the module loads. The filter row wants a title where the shared options
 * have a label.
 */
const FREQUENCY_OPTIONS = getFrequencyOptions().map(({ value, label }) => ({ value, title: label }));

function GroupByField() {
  const { values, setFieldValue } = useFormContext<RecurringFilters>();
  return (
    <View className="items-start bg-background-primary px-xl py-sm">
      <SegmentedControl
        scroll
        options={GROUP_BY_OPTIONS}
        value={values.groupBy}
        onChange={(groupBy) => void setFieldValue('groupBy', groupBy)}
      />
    </View>
  );
}

function FilterRows({ showGroupBy }: { showGroupBy: boolean }) {
  const { isValid, setValuesAndSubmit } = useFormContext<RecurringFilters>();
  // The form's validity doubles as the sign that there is something to clear. Clearing submits at
  // once, with no separate press to apply, and it hands over the whole set of initial values, so
  // it is not limited to the rows on show.
  return (
    <FilterPage canClear={isValid} onClear={() => setValuesAndSubmit(INITIAL_FILTER_FORM_VALUES)}>
      {showGroupBy && (
        <>
          <FilterSectionHeader isFirst title="Group by" />
          <GroupByField />
        </>
      )}
      <FilterSectionHeader isFirst={!showGroupBy} title="Filter by" />
      <FormOptionsFilterRow
        name="recurringTypes"
        title="Type"
        options={TYPE_OPTIONS}
        subtitle={<FormFilterPill fieldName="recurringTypes" />}
      />
      <AccountsOptionsFilterRow name="accounts" title="Payment account" />
      <CategoriesOptionsFilterRow name="categories" />
      <FormOptionsFilterRow
        name="frequencies"
        title="Frequency"
        options={FREQUENCY_OPTIONS}
        subtitle={<FormFilterPill fieldName="frequencies" />}
      />
    </FilterPage>
  );
}

export function FilterRecurringScreen({ showGroupBy }: { showGroupBy: boolean }) {
  const dispatch = useDispatch();
  const stored = useSelector(getRecurringFilters);

  // The comparison is deep, so stored filters that equal the initial ones count as unset even if
  // they are another object. With one frequency stored the two differ, the form starts as valid
  // and clearing is possible. With nothing stored they are equal and it is not.
  return (
    <FilterScreen
      initialValues={stored}
      isInitialValid={!isEqual(stored, INITIAL_FILTER_FORM_VALUES)}
      onApply={(filters) => dispatch(setRecurringFilters(filters))}
    >
      <FilterRows showGroupBy={showGroupBy} />
    </FilterScreen>
  );
}
