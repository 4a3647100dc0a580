/*
 * Shows the field around different inputs: a text input, a button that shows a value, a date
 * picker and a switch. Most single stories feed the controls into one text field, while the
 * galleries loop over tables of example props. The Formik demo ties several fields to one
 * validated form and prints its state below them. The composed stories put the field together from
 * its parts instead.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { useFormik } from 'formik';
import { useRef, useState } from 'react';
import { TextInput, type TextInputProps } from 'react-native';
import { boolean, object, string } from 'yup';
import { TOGGLE, Caption, Specimen, inColumn, Panel, TEXT_CONTROL } from '@/catalogue/specimens';
import { DatePicker, type DatePickerHandle } from '@/components/kit/inputs/DatePicker';
import { Switch } from '@/components/kit/inputs/Switch';
import { isIOS } from '@/platform/device';
import { cn } from '@/theme/classNames';
import { useCSSColorVariable } from '@/theme/useCSSColorVariable';
import type { FieldInputProps } from './field/QelFieldControl';
import { QelField, type QelFieldProps } from './QelField';
import { QelDynamicIcon } from './QelIcon';
import { QelPressable } from './QelPressable';
import { QelText } from './QelText';
import { QelView } from './QelView';

/**
 * The placeholder belongs to the input and not to the field, so `InputField` splits it off before
 * spreading the rest.
 */
type Args = QelFieldProps & { placeholder?: string };

/**
 * The last option has no icon on purpose, so that cycling also shows the field with its trailing
 * slot gone.
 */
const TRAILING_OPTIONS = [
  { label: 'Chevron', icon: 'chevron-right' },
  { label: 'Calendar', icon: 'calendar' },
  { label: 'Cleared', icon: undefined },
] as const;

/**
 * Formik passes an empty string to Yup as undefined, so a blank name fails `required` alone. A
 * name of one letter passes that and fails `min(2)`.
 */
const SCHEMA = object({
  email: string().required('Email is required').email('Must be a valid email'),
  fullName: string().required('Name is required').min(2, 'Must be at least 2 characters'),
  birthday: string().required('Birthday is required'),
  notificationsEnabled: boolean().required(),
});

/**
 * `className` is merged after the base classes, so a caller can override them, and the spread
 * props come last for the same reason.
 */
function Input({ className, ...props }: TextInputProps) {
  // React Native takes the placeholder color as a prop with a color value, so it is looked up here
  // and not given as a class.
  const placeholderColor = useCSSColorVariable('content.secondary');
  return (
    <TextInput
      placeholderTextColor={placeholderColor}
      className={cn('p-0 font-primary-book text-content-primary', className)}
      {...props}
    />
  );
}

/**
 * Without a label nothing would name the input to a screen reader, so it gets an `aria-label`
 * then. With a label that attribute stays undefined and leaves the naming to the field.
 */
function InputField({ placeholder, ...field }: Args) {
  return (
    <QelField {...field}>
      <Input placeholder={placeholder} aria-label={field.label ? undefined : 'Amount'} />
    </QelField>
  );
}

/** Takes the field's attributes, and passes on those that a button may have. */
function ValueButton({
  text,
  isPlaceholder,
  className,
  onPress,
  onBlur,
  onFocus,
}: FieldInputProps & { text: string; isPlaceholder?: boolean; onPress: () => void }) {
  // Focus and blur go on the pressable, which is what can take focus, while `className` goes on
  // the text, where the type styles have to land.
  return (
    <QelPressable onPress={onPress} onFocus={onFocus} onBlur={onBlur}>
      <QelText color={isPlaceholder ? 'secondary' : 'primary'} className={cn('text-left', className)}>
        {text}
      </QelText>
    </QelPressable>
  );
}

/**
 * One field whose trailing icon changes with each press, to show how the box and text hold up as
 * the slot changes or empties.
 */
function TrailingDemo({ inline }: { inline?: boolean }) {
  const [presses, setPresses] = useState(0);
  // The remainder wraps the count: the fourth press gives 4 % 3 = 1, the calendar. The fallback
  // satisfies the type checker, as the remainder stays within the list.
  const { label, icon } = TRAILING_OPTIONS[presses % TRAILING_OPTIONS.length] ?? TRAILING_OPTIONS[0];
  return (
    <QelField
      label={inline ? 'Inline' : 'Stacked'}
      inline={inline}
      description={inline ? undefined : 'Trailing slot centers against the whole box.'}
      trailing={icon && <QelDynamicIcon name={icon} color="content.secondary" />}
    >
      <ValueButton text={`Tap to cycle (${label})`} onPress={() => setPresses(presses + 1)} />
    </QelField>
  );
}

/**
 * Text inputs are wired through `bind`, while the date and the switch call Formik's setters
 * themselves because their callbacks differ. A field shows its error through `errorOf`, and the
 * panel at the end prints the raw state, including errors not yet shown.
 */
function FormikDemo() {
  // The Birthday button opens the picker through this ref. Closing the picker marks the field as
  // touched, so leaving without a date brings up "Birthday is required".
  const picker = useRef<DatePickerHandle>(null);
  const { values, errors, touched, isValid, dirty, setFieldValue, setFieldTouched } = useFormik({
    initialValues: { email: '', fullName: '', birthday: '', notificationsEnabled: false },
    validationSchema: SCHEMA,
    // Formik requires a handler, but nothing here submits. Validation runs on change and on blur,
    // which is enough for the demo.
    onSubmit: () => {},
  });
  // An untouched field hides its error, so an empty form does not start out full of messages.
  const errorOf = (name: keyof typeof values) => (touched[name] ? errors[name] : undefined);
  // `onBlur` marks the field as touched, which is what lets `errorOf` return a message. Without it
  // the errors would stay hidden while typing and after leaving.
  const bind = (name: 'email' | 'fullName') => ({
    value: values[name],
    onChangeText: (text: string) => setFieldValue(name, text),
    onBlur: () => setFieldTouched(name),
  });

  return (
    <>
      <QelField label="Email" error={errorOf('email')}>
        <Input
          placeholder="you@example.com"
          autoCapitalize="none"
          autoComplete="email"
          keyboardType="email-address"
          {...bind('email')}
        />
      </QelField>
      <QelField label="Full name" error={errorOf('fullName')}>
        <Input placeholder="Maya Lindgren" autoComplete="name" {...bind('fullName')} />
      </QelField>
      <QelField label="Birthday" error={errorOf('birthday')}>
        <ValueButton
          text={values.birthday || 'Select a date'}
          isPlaceholder={!values.birthday}
          onPress={() => picker.current?.open()}
        />
      </QelField>
      <DatePicker
        ref={picker}
        date={values.birthday}
        maxDate={new Date()}
        onChange={(date) => setFieldValue('birthday', date)}
        onCloseModal={() => setFieldTouched('birthday')}
      />
      <QelField label="Email me product updates" inline>
        <QelView className="items-end">
          <Switch
            accessibilityLabel="Email me product updates"
            value={values.notificationsEnabled}
            onValueChange={(isOn) => void setFieldValue('notificationsEnabled', isOn)}
          />
        </QelView>
      </QelField>
      <Panel className="bg-background-secondary">
        <Caption>Formik state</Caption>
        <QelText size="xs" style={{ fontFamily: isIOS ? 'Courier' : 'monospace' }}>
          {JSON.stringify({ values, errors, touched, isValid, dirty }, null, 2)}
        </QelText>
      </Panel>
    </>
  );
}

/**
 * The key is both the caption and the React key in the gallery. The entries with an error do not
 * set `invalid`, because the field derives it from the error.
 */
const STACKED_EXAMPLES: Record<string, Args> = {
  Default: { label: 'Default', placeholder: 'Type here...' },
  Optional: { label: 'Optional', optional: true, placeholder: 'Optional field' },
  'With description': {
    label: 'With description',
    description: 'Helpful hint goes here.',
    placeholder: 'With description',
  },
  'With info tooltip': {
    label: 'Email',
    info: 'We use this only for password resets.',
    placeholder: 'With info tooltip',
  },
  'With error': { label: 'With error', error: 'Something went wrong.', placeholder: 'With error' },
  'Optional, with error': {
    label: 'Optional with error',
    optional: true,
    error: 'This field is invalid.',
    placeholder: 'All slots',
  },
  Disabled: {
    label: 'Disabled',
    description: 'Disabled fields are not editable.',
    disabled: true,
    placeholder: 'Disabled',
  },
  Unlabeled: { placeholder: '$0.00' },
  'Unlabeled, with error': { error: 'Enter a valid amount.', placeholder: '$0.00' },
};

/**
 * These leave out `inline`, which the gallery adds to each of them.
 */
const INLINE_EXAMPLES: Record<string, Args> = {
  Inline: { label: 'Name', placeholder: 'Maya Lindgren' },
  'Inline, optional': { label: 'Nickname', optional: true, placeholder: 'May' },
  'Inline, with error': { label: 'Name', error: 'Name is required.', placeholder: 'Maya Lindgren' },
};

const meta: Meta<Args> = {
  component: QelField,
  decorators: [inColumn('bg-background-page')],
  args: { label: 'Email', placeholder: 'you@example.com' },
  argTypes: {
    disabled: TOGGLE,
    optional: TOGGLE,
    invalid: TOGGLE,
    inline: TOGGLE,
    info: TEXT_CONTROL,
  },
  // Stories without a `render` of their own go through this one, so they need nothing but args.
  render: (args) => <InputField {...args} />,
};
export default meta;

type Story = StoryObj<Args>;

export const Default: Story = {};

export const WithDescription: Story = { args: { description: "We'll never share your email with anyone." } };

export const WithError: Story = { args: { error: 'A valid email is required.' } };

export const Optional: Story = {
  args: { optional: true, description: 'Optional fields show "(optional)" inline next to the label.' },
};

export const WithInfo: Story = {
  args: {
    info: "We use this only for password resets — we'll never share your email.",
    description: 'Tap the info icon next to the label.',
  },
};

export const Disabled: Story = { args: { disabled: true, description: 'Disabled fields cannot be edited.' } };

export const Inline: Story = { args: { inline: true, label: 'Name', placeholder: 'Maya Lindgren' } };

/**
 * The label has to be set to undefined here, or the "Email" from the shared args would remain.
 */
export const Unlabeled: Story = { args: { label: undefined, placeholder: 'Amount' } };

/**
 * Spreads the args of `Unlabeled`, so it must stay below that story.
 */
export const UnlabeledWithError: Story = { args: { ...Unlabeled.args, error: 'Enter a valid amount.' } };

/**
 * Tone is a prop of the description part that the short form does not pass on, so the lines are
 * composed by hand inside a root.
 */
export const Tones: Story = {
  render: () => (
    <QelField.Root>
      <Panel>
        {(['default', 'danger', 'warning', 'success'] as const).map((tone) => (
          <QelField.Description key={tone} tone={tone}>
            Description
          </QelField.Description>
        ))}
      </Panel>
    </QelField.Root>
  ),
};

/**
 * The same field without the short form. The description is a direct child of the root, which is
 * where the root looks for it when it sets `hasDescription`.
 */
export const Composable: Story = {
  render: () => (
    <QelField.Root>
      <QelField.Control>
        <QelField.Label>Username</QelField.Label>
        <Input placeholder="quorvan-user" />
      </QelField.Control>
      <QelField.Description>Choose something memorable.</QelField.Description>
    </QelField.Root>
  ),
};

/**
 * The inline demo gets a background and negative side margins of its own, because an inline field
 * draws no box.
 */
export const Trailing: Story = {
  render: () => (
    <>
      <TrailingDemo />
      <QelView className="-mx-default bg-background-primary">
        <TrailingDemo inline />
      </QelView>
    </>
  ),
};

export const WithFormik: Story = { render: () => <FormikDemo /> };

/**
 * Stacked and inline examples are drawn apart: the inline ones share one background strip, with
 * the side padding put back on their captions.
 */
export const Gallery: Story = {
  render: () => (
    <>
      {Object.entries(STACKED_EXAMPLES).map(([caption, args]) => (
        <Specimen key={caption} caption={caption}>
          <InputField {...args} />
        </Specimen>
      ))}
      <QelView className="-mx-default gap-xs bg-background-primary py-sm">
        {Object.entries(INLINE_EXAMPLES).map(([caption, args]) => (
          <QelView key={caption}>
            <Caption className="px-default">{caption}</Caption>
            <InputField {...args} inline />
          </QelView>
        ))}
      </QelView>
    </>
  ),
};
