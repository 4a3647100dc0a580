/*
 * Shows the form fields in five stories, each with a form of its own. The keys of a form's
 * `initialValues` are the names its fields bind to, so a field finds its starting value without
 * further wiring. Submitting calls `noop`, so the stories need no server. `FormStateDebug` stands
 * inside each form, next to the fields it accompanies. The option lists and schemas below are kept
 * outside the stories, and some lists serve more than one of them.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { noop } from 'es-toolkit';
import { TextInput } from 'react-native';
import { object, string } from 'yup';
import { FormStateDebug } from '@/catalogue/FormStateDebug';
import { inColumn } from '@/catalogue/specimens';
import { Text } from '@/components/kit/text/Text';
import { ButtonField } from './ButtonField';
import { CurrencyField } from './CurrencyField';
import { DateField } from './DateField';
import { Form } from './Form';
import { FormField } from './FormField';
import { FormSubmitButton } from './FormSubmitButton';
import { PickerField } from './PickerField';
import { SelectField } from './SelectField';
import { SwitchField } from './SwitchField';
import { TextField } from './TextField';

/**
 * In these lists `value` is what the form stores and `label` is what the user reads.
 */
const CATEGORIES = [
  { value: 'groceries', label: 'Groceries' },
  { value: 'dining', label: 'Dining & Drinks' },
  { value: 'transport', label: 'Transportation' },
  { value: 'shopping', label: 'Shopping' },
];
const TAGS = [
  { value: 'review', label: 'Needs review' },
  { value: 'business', label: 'Business' },
  { value: 'reimbursable', label: 'Reimbursable' },
];
const FREQUENCIES = [
  { value: 'daily', label: 'Daily' },
  { value: 'weekly', label: 'Weekly' },
  { value: 'monthly', label: 'Monthly' },
];

/**
 * Both fields reject the empty text they start with. A one-letter name such as "A" passes
 * `required` but fails `min(2)`, while "Ada" passes both.
 */
const PERSON_SCHEMA = object({
  email: string().required('Email is required').email('Must be a valid email'),
  fullName: string().required('Name is required').min(2, 'Must be at least 2 characters'),
});
const NOTE_SCHEMA = object({ note: string().required('Required').min(2, 'Too short') });

export default { tags: ['form'], decorators: [inColumn('bg-background-page p-md')] } satisfies Meta;

/**
 * Text fields judged by a schema given to the form, not by rules of the fields themselves.
 */
export const ClosedCompanions: StoryObj = {
  render: () => (
    <Form
      className="gap-md"
      initialValues={{ email: '', fullName: '' }}
      overrideValidationSchema={PERSON_SCHEMA}
      onSubmit={noop}
    >
      <FormField.Text
        name="email"
        label="Email"
        placeholder="ada@example.com"
        autoCapitalize="none"
        autoComplete="email"
        keyboardType="email-address"
      />
      <FormField.Text name="fullName" label="Full name" placeholder="Ada Marsh" />
      <FormSubmitButton>Submit</FormSubmitButton>
      <FormStateDebug />
    </Form>
  ),
};

/**
 * The starting value has to fit the kind of field: empty text for a single choice, an empty array
 * for `multiple`.
 */
export const SelectAndPicker: StoryObj = {
  render: () => (
    <Form className="gap-md" initialValues={{ category: '', tags: [], frequency: '' }} onSubmit={noop}>
      <FormField.Select name="category" label="Category" placeholder="Choose…" options={CATEGORIES} />
      <FormField.Select multiple name="tags" label="Tags" placeholder="Add tags…" options={TAGS} />
      <FormField.Picker name="frequency" label="Frequency" placeholder="Choose…" options={FREQUENCIES} />
      <FormSubmitButton>Submit</FormSubmitButton>
      <FormStateDebug />
    </Form>
  ),
};

/**
 * The render function has to wire the control by hand. `onBlur` matters as much as `onChange`,
 * since it is what tells the form that the field was left.
 */
export const RenderProp: StoryObj = {
  render: () => (
    <Form className="gap-md" initialValues={{ note: '' }} overrideValidationSchema={NOTE_SCHEMA} onSubmit={noop}>
      <FormField name="note" label="Note" description="Shown on your profile.">
        {({ value, onChange, onBlur }) => (
          <TextInput
            className="font-primary-book text-content-primary ios:leading-0 android:p-0"
            placeholder="Anything"
            placeholderTextColorClassName="accent-content-secondary"
            value={value}
            onChangeText={onChange}
            onBlur={onBlur}
          />
        )}
      </FormField>
      <FormSubmitButton>Submit</FormSubmitButton>
      <FormStateDebug />
    </Form>
  ),
};

/**
 * Covers the optional parts of the chrome. With `label={null}` no label is drawn, and the input
 * takes its placeholder "$0.00" as its accessible name instead.
 */
export const Slots: StoryObj = {
  render: () => (
    <Form className="gap-md" initialValues={{ withDescription: '', disabled: 'Locked', amount: '' }} onSubmit={noop}>
      <FormField.Text
        name="withDescription"
        label="Display name"
        description="Shown on your profile."
        placeholder="Ada Marsh"
      />
      <FormField.Text name="disabled" label="Plan" disabled />
      <FormField.Text name="amount" label={null} placeholder="$0.00" keyboardType="numeric" />
      <FormStateDebug />
    </Form>
  ),
};

/**
 * Mixes empty and filled fields, so that resting and raised labels can be compared. `tags` starts
 * as reimbursable, review, yet reads "Needs review, Reimbursable", because the field follows the
 * order of its options. `SelectField` wants `title` where `FormField.Select` wants `label`, hence
 * the mapping of `TAGS`.
 */
export const FloatingLabels: StoryObj = {
  render: () => (
    <Form
      className="gap-md"
      initialValues={{
        name: '',
        notes: 'Due on the first',
        amount: 1850,
        frequency: '',
        start: '2024-03-05',
        tags: ['reimbursable', 'review'],
        account: 'Checking',
        isActive: true,
      }}
      onSubmit={noop}
    >
      <TextField name="name" required />
      <TextField name="notes" multiline />
      <CurrencyField name="amount" placeholder="$0.00" allowCents />
      <PickerField name="frequency" label="Frequency" options={FREQUENCIES} required />
      <DateField name="start" label="Starting date" />
      <SelectField name="tags" allowMultiple options={TAGS.map(({ value, label }) => ({ value, title: label }))} />
      <ButtonField name="account" onPress={noop}>
        <Text>Checking</Text>
      </ButtonField>
      <SwitchField name="isActive" label="Active" tooltip={{ text: 'Only active bills are expected each month.' }} />
      <FormSubmitButton>Submit</FormSubmitButton>
      <FormStateDebug />
    </Form>
  ),
};
