/*
 * Lets a person choose the filter of a transactions widget. The shared form gets the widget kind
 * and the default filter, and the picker writes to the field named "filter", the same key that the
 * kind declares as its choice.
 */
import { PickerField } from '@/components/forms/hook/PickerField';
import { WidgetConfigurationForm, type WidgetConfigurationProps } from '../WidgetConfigurationForm';
import { FILTER_NAMES, TRANSACTIONS_WIDGET_DEFAULT_FILTER } from './transactionsData';
import { transactionsWidget } from './transactionsKind';

/**
 * The options keep the order of FILTER_NAMES, so "Most recent" comes first.
 */
const OPTIONS = Object.entries(FILTER_NAMES).map(([value, label]) => ({ value, label }));

export const TransactionsWidgetConfiguration = (props: WidgetConfigurationProps) => (
  <WidgetConfigurationForm
    {...props}
    widget={transactionsWidget}
    context="TransactionsWidgetConfiguration"
    title="Transactions"
    description="View most recent transactions or ones that need review."
    defaultValue={TRANSACTIONS_WIDGET_DEFAULT_FILTER}
  >
    {() => (
      <PickerField
        name="filter"
        label="Select Filter"
        placeholder="Choose a filter for this widget"
        options={OPTIONS}
      />
    )}
  </WidgetConfigurationForm>
);
