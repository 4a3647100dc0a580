/*
 * Shows filter rows inside a real `Form`, one for each state a row can be in, together with
 * section headers and a radio filter. The rows find their choices by field name, so
 * `initialValues` decide what each one displays.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { Form } from '../Form';
import { useFormContext } from '../FormContext';
import { RadioWithHeader } from '../RadioWithHeader';
import { ClearFieldButton } from './ClearFieldButton';
import { FilterSectionHeader } from './FilterSectionHeader';
import { FormFilterPill } from './FormFilterPill';
import { FormOptionsFilterRow } from './FormOptionsFilterRow';

/**
 * 'Tax' becomes { title: 'Tax', value: 'tax' }, which is the value that the initial `tags` refer
 * to.
 */
const TAGS = ['Holiday', 'Reimbursable', 'Tax'].map((title) => ({ title, value: title.toLowerCase() }));

/**
 * A component of its own, because `useFormContext` has to be called below the `Form` that the
 * story renders.
 */
function RecurringFilter() {
  const { values, handleChangeField } = useFormContext<{ isRecurring?: boolean }>();
  return (
    <RadioWithHeader
      title="Recurring"
      headerRight={<ClearFieldButton name="isRecurring" />}
      options={[
        { label: 'Recurring only', value: true },
        { label: 'Not recurring', value: false },
      ]}
      value={values.isRecurring}
      onChange={handleChangeField('isRecurring')}
    />
  );
}

export default { component: FormOptionsFilterRow } satisfies Meta<typeof FormOptionsFilterRow>;

/**
 * The `tags` start without titles and get them from `TAGS`. The `labels` have titles but no
 * `subtitle`, so their row reads "Holiday, Reimbursable, Tax".
 */
export const InFilterScreen: StoryObj = {
  render: () => (
    <Form initialValues={{ tags: [{ value: 'holiday' }, { value: 'tax' }], labels: TAGS, isRecurring: false }}>
      <FilterSectionHeader title="Filter by" isFirst />
      <FormOptionsFilterRow name="tags" options={TAGS} subtitle={<FormFilterPill fieldName="tags" />} />
      <FormOptionsFilterRow name="labels" options={TAGS} />
      <FormOptionsFilterRow name="goals" options={[]} subtitle={<FormFilterPill fieldName="goals" />} />
      <FormOptionsFilterRow name="accounts" isLoadingOptions />
      <FilterSectionHeader title="Other" />
      <RecurringFilter />
    </Form>
  ),
};
