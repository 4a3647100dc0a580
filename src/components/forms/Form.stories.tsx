/*
 * Stories for the form controls: fields bound to a `Form`, a form whose submission the server
 * refuses, and controls that work without a form. In the first two the `Form` holds the values
 * under the fields' names, so the stories need no state. The third passes each value and handler
 * by hand.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { useState } from 'react';
import { View } from 'react-native';
import { inColumn } from '@/catalogue/specimens';
import { CheckboxWithLabel } from './CheckboxWithLabel';
import { CurrencyInput } from './CurrencyInput';
import { Field } from './Field';
import { Form } from './Form';
import { FormFieldErrorContainer } from './FormFieldErrorContainer';
import { InputRow } from './InputRow';
import { NumericField } from './NumericField';
import { PercentageInputField } from './PercentageInputField';
import { PickerField } from './PickerField';
import { RadioList } from './RadioList';
import { convertGraphQlErrorsToRestFormat } from './serverErrors';
import { TextInputBordered } from './TextInputBordered';
import { ToggleFieldWithText } from './ToggleFieldWithText';
import { ToggleRow } from './ToggleRow';

/**
 * 'Weekly' becomes { label: 'Weekly', value: 'weekly' }, so a preset value has to be in lower
 * case.
 */
const toOptions = (labels: string[]) => labels.map((label) => ({ label, value: label.toLowerCase() }));
const FREQUENCIES = toOptions(['Weekly', 'Monthly', 'Yearly']);
/**
 * Splitting at the spaces gives twelve options, January to December.
 */
const MONTHS = toOptions(
  'January February March April May June July August September October November December'.split(' '),
);

/**
 * The stories mix many components, so `meta` names none and they are typed as plain `StoryObj`.
 */
export default { decorators: [inColumn('p-0')] } satisfies Meta;

export const EveryField: StoryObj = {
  // Each key of `initialValues` fills the field of the same name. `frequency`, `account`,
  // `quantity`, `month`, `notes` and `remind` have no key there, so they show how a field looks
  // before it has a value.
  render: () => (
    <Form
      initialValues={{
        name: 'Home insurance',
        amount: 82.5,
        dueDate: '2024-03-15',
        color: 'green9',
        icon: '🏠',
        isActive: true,
      }}
    >
      <Field.Text name="name" required />
      <Field.Currency name="amount" allowCents allowNegativeValues />
      <Field.Date name="dueDate" tooltip={{ title: 'Due date', text: 'The day the bill is paid.' }} />
      <Field.Picker name="frequency" placeholder="Choose…" options={FREQUENCIES} />
      <Field.Color name="color" colors={['green9', 'blue9', 'orange9', 'red9']} />
      <Field.Emoji name="icon" />
      <Field.Switch name="isActive" label="Active" description="An inactive bill is left out of the budget." />
      <Field.Picker name="account" placeholder="Any account" showPlaceholderAsValue options={[]} />
      <NumericField name="quantity" placeholder="0" />
      <PickerField name="month" label="First month" placeholder="Choose…" options={MONTHS} />
      <Field.Text name="notes" placeholder="Add a note…" multiline minHeight={48} />
      <ToggleFieldWithText
        name="remind"
        label="Remind me"
        subtext="Three days before the bill is due."
        hideBottomBorder
      />
    </Form>
  ),
};

/**
 * Stands in for a server that rejects the address. `field` has to equal the name of a field in the
 * form, here `email`, for the message to appear under it.
 */
function refuseEmail() {
  throw convertGraphQlErrorsToRestFormat([{ field: 'email', messages: ['This address is already in use.'] }]);
}

/**
 * Both required fields must be filled in, the second with a well-formed address, before the form
 * submits and the refusal can be seen.
 */
export const RefusedByServer: StoryObj = {
  render: () => (
    <Form onSubmit={refuseEmail}>
      <Form.Section title="Invite a member">
        <Field.Text name="name" placeholder="Full name" required />
        <Field.Text name="email" placeholder="name@example.com" email required />
        <Field.Currency name="allowance" />
      </Form.Section>
      <Form.Button title="Send" className="m-default" />
    </Form>
  ),
};

/**
 * Keeps in local state what a `Form` would otherwise hold, and passes it to each control.
 */
function StandaloneControls() {
  const [isOn, setIsOn] = useState(true);
  const [choice, setChoice] = useState('amount');
  const [rate, setRate] = useState<number | null>(0.075);
  // The type allows null to fit the `onChange` of `CurrencyInput`, but without
  // `allowNullableValues` an emptied input reports 0. Without `allowCents` the precision is 0, so
  // the amount is in whole dollars.
  const [amount, setAmount] = useState<number | null>(1250);
  // One state stands behind the three toggle rows and the checkbox below, so pressing one of them
  // flips all four. The rows flip it through `onPress`, while the checkbox hands its new value to
  // `setIsOn`.
  const toggle = { isChecked: isOn, onPress: () => setIsOn(!isOn) };

  return (
    <View className="bg-background-primary">
      <PercentageInputField
        label="Interest rate"
        description="As on your statement."
        precision={2}
        value={rate}
        onChange={setRate}
      />
      <InputRow.Text
        title="A long title that has to give way to its value"
        value="A value that is long as well"
        disabled
        showDivider
      />
      <ToggleRow title="Checkbox" icon="🥑" toggleComponent="checkbox" {...toggle} />
      <ToggleRow title="Radio" togglePosition="left" {...toggle} />
      <ToggleRow title="Switch" toggleComponent="switch" {...toggle} />
      <View className="gap-default p-default">
        <RadioList
          aria-label="Split"
          value={choice}
          onChange={setChoice}
          options={[
            { label: 'By amount', value: 'amount', legend: 'Each part gets a sum.' },
            { label: 'By percent', value: 'percent', disabled: true },
          ]}
        />
        <CheckboxWithLabel text="Include in net worth" value={isOn} onChange={setIsOn} />
        <CurrencyInput aria-label="Target" InputComponent={TextInputBordered} value={amount} onChange={setAmount} />
        <FormFieldErrorContainer errorText="Choose an account.">
          <InputRow.Button title="Account" placeholder="Select…" />
        </FormFieldErrorContainer>
      </View>
    </View>
  );
}

/**
 * The hooks live in a component of their own, and `render` only places it.
 */
export const WithoutForm: StoryObj = { render: () => <StandaloneControls /> };
