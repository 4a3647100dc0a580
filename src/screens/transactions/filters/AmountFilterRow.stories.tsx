/*
 * Shows the amount filter row without and with filters set. The row reads its values from form
 * context, so it has to be wrapped in a form.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { Form } from '@/components/forms/Form';
import { AmountFilter } from '@common/lib/transactionFilters/amountFilter';
import {
  INITIAL_FILTER_FORM_VALUES,
  type TransactionFilterFormValues,
} from '@common/lib/transactionFilters/formValues';
import { AmountFilterRow } from './AmountFilterRow';

export default { component: AmountFilterRow } satisfies Meta<typeof AmountFilterRow>;

/**
 * Story values are spread over the initial ones, so a story states just what differs.
 */
const withValues = (values: TransactionFilterFormValues): StoryObj => ({
  render: () => (
    <Form initialValues={{ ...INITIAL_FILTER_FORM_VALUES, ...values }} className="bg-background-page p-default">
      <AmountFilterRow />
    </Form>
  ),
});

export const Empty = withValues({});
/**
 * Sets an amount and a direction together, which draws two pills.
 */
export const WithFilters = withValues({ amounts: { filter: AmountFilter.GreaterThan, value: 5000 }, debitsOnly: true });
