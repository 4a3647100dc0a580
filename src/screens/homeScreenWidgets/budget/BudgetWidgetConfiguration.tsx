/*
 * Lets a person choose which budget line a widget shows, with the options that
 * `getAvailableCategoriesForWidget` loads. The select's name has to equal the `choice` of
 * `budgetWidget`, as that is the setting that draws are made from. Until the options are there,
 * the list is empty.
 */
import { SelectField } from '@/components/forms/hook/SelectField';
import { WidgetConfigurationForm, type WidgetConfigurationProps } from '../WidgetConfigurationForm';
import { getAvailableCategoriesForWidget } from './budgetData';
import { budgetWidget } from './budgetKind';

export const BudgetWidgetConfiguration = (props: WidgetConfigurationProps) => (
  <WidgetConfigurationForm
    {...props}
    widget={budgetWidget}
    context="budgetWidgetConfiguration"
    title="Budget"
    description="Track your income, expenses, and savings for the month."
    defaultValue=""
    loadOptions={getAvailableCategoriesForWidget}
  >
    {(available) => (
      <SelectField
        name="categoryId"
        label="Select Category"
        placeholder="Choose a category for this widget"
        options={available?.options ?? []}
        modal
      />
    )}
  </WidgetConfigurationForm>
);
