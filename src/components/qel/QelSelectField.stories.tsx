/*
 * Shows the select field in the catalogue, and the bare select without its field. The demos keep
 * the choice in local state, so that picking a fruit shows at once, while the gallery uses fixed
 * values. One demo goes without the list screen and builds the same kind of choice from a field, a
 * button and a bottom sheet.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { useEffect, useRef, useState } from 'react';
import { isCaptureMode } from '@/catalogue/capture/determinism';
import { inColumn, Panel, TEXT_CONTROL, TOGGLE } from '@/catalogue/specimens';
import { ChoiceButton } from './field/ChoiceButton';
import { QelBottomSheet, type QelBottomSheetHandle } from './QelBottomSheet';
import { QelField } from './QelField';
import { QelCheckIcon, QelChevronDownIcon } from './QelIcon';
import { QelPressable } from './QelPressable';
import { QelSelect } from './QelSelect';
import { QelSelectField } from './QelSelectField';
import { QelText } from './QelText';

type Args = { multiple: boolean; disabled: boolean; inline: boolean; modal: boolean; placeholder: string };

/**
 * The value is the label in lower case, so "Cherry" is stored as `cherry`; the fixed values in the
 * gallery have to be written that way to match.
 */
const options = ['Apple', 'Banana', 'Cherry', 'Durian', 'Elderberry'].map((label) => ({
  value: label.toLowerCase(),
  label,
}));

/**
 * The flag decides only the first value, an empty list or the empty text. Switching it later keeps
 * what was chosen, which still displays, because the select accepts both a single value and a
 * list.
 */
function useChoice(multiple: boolean) {
  const [value, onValueChange] = useState<string | string[]>(multiple ? [] : '');
  return { options, value, onValueChange };
}

/**
 * The story's args come last, but they hold neither options nor value, so they leave the state
 * from `useChoice` in place.
 */
function SelectFieldDemo(props: Args) {
  return <QelSelectField label="Favorite fruit" {...useChoice(props.multiple)} {...props} />;
}

/**
 * The title is written out because there is no field around the select to lend its label. `inline`
 * is set after the spread so that the story's arg has no effect here.
 */
function SelectBareDemo(props: Args) {
  return (
    <Panel>
      <QelSelect title="Favorite fruit" {...useChoice(props.multiple)} {...props} inline={false} />
    </Panel>
  );
}

/**
 * Pressing the button only sets `isActive`; the effect then presents the sheet, and the sheet's
 * dismissal sets it back. That last step matters: if the flag stayed true, the next press would
 * change nothing, the effect wouldn't run, and the sheet would stay shut.
 */
function SelectBottomSheetDemo() {
  const sheet = useRef<QelBottomSheetHandle>(null);
  const [value, setValue] = useState('');
  // Capture mode starts with the sheet open, since nobody is there to press the button.
  const [isActive, setIsActive] = useState(isCaptureMode);
  // Asks the sheet to go but leaves `isActive` to `onDismiss`, so the field stays highlighted
  // until the sheet reports that it has closed.
  const close = () => void sheet.current?.dismiss();
  // Runs after the render is on screen, when the ref already points to the sheet, even if the demo
  // starts active.
  useEffect(() => {
    if (isActive) void sheet.current?.present();
  }, [isActive]);

  return (
    <>
      <QelField label="Favorite fruit" active={isActive} trailing={<QelChevronDownIcon color="content.secondary" />}>
        <ChoiceButton
          hideChevron
          icon="chevron-down"
          text={options.find((option) => option.value === value)?.label}
          placeholder="Choose a fruit…"
          onOpen={() => setIsActive(true)}
        />
      </QelField>
      <QelBottomSheet
        ref={sheet}
        title="Favorite fruit"
        headerLeft={<QelBottomSheet.HeaderButton icon="x" accessibilityLabel="Close" onPress={close} />}
        onDismiss={() => setIsActive(false)}
      >
        {options.map((option) => (
          <QelPressable
            key={option.value}
            className="min-h-12 flex-row items-center justify-between active:opacity-70"
            onPress={() => {
              // One press both stores the fruit and closes the sheet, with no button to confirm.
              // Pressing the chosen fruit again just closes it.
              setValue(option.value);
              close();
            }}
          >
            <QelText color={option.value === value ? 'brand' : 'primary'}>{option.label}</QelText>
            {option.value === value && <QelCheckIcon size="lg" color="content.brand" />}
          </QelPressable>
        ))}
      </QelBottomSheet>
    </>
  );
}

const meta: Meta<Args> = {
  decorators: [inColumn('bg-background-page')],
  args: { multiple: false, disabled: false, inline: false, modal: false, placeholder: 'Choose a fruit…' },
  argTypes: { multiple: TOGGLE, disabled: TOGGLE, inline: TOGGLE, modal: TOGGLE, placeholder: TEXT_CONTROL },
  render: (args) => <SelectFieldDemo {...args} />,
};
export default meta;

type Story = StoryObj<Args>;

export const Default: Story = {};

export const Multiple: Story = { args: { multiple: true } };

/**
 * Opens the list as a modal instead of pushing it, and the chevron points down instead of right.
 */
export const Modal: Story = { args: { modal: true } };

export const Disabled: Story = { args: { disabled: true } };

export const Inline: Story = { args: { inline: true } };

export const Bare: Story = { render: (args) => <SelectBareDemo {...args} /> };

export const BottomSheet: Story = { parameters: { visualDiff: false }, render: () => <SelectBottomSheetDemo /> };

/**
 * These have fixed values and no change handler, so a pick in the list leaves them as they were
 * and each state stays on show.
 */
export const Gallery: Story = {
  render: () => (
    <>
      <QelSelectField label="Empty (placeholder)" options={options} value="" placeholder="Choose a fruit…" />
      <QelSelectField label="Selected" options={options} value="cherry" />
      <QelSelectField
        label="Multi-select"
        description="Opens with a Done footer."
        options={options}
        value={['apple', 'banana']}
        multiple
      />
      <QelSelectField label="Disabled" options={options} value="apple" disabled />
      <QelSelectField label="Invalid" options={options} value="" placeholder="Choose…" error="Pick a fruit." />
      <QelSelectField label="Inline" options={options} value="cherry" placeholder="Choose…" inline />
      <Panel>
        <QelSelect options={options} value="" placeholder="Choose a fruit…" />
        <QelSelect options={options} value="cherry" />
        <QelSelect options={options} value={['apple', 'banana']} multiple />
        <QelSelect options={options} value="apple" disabled />
      </Panel>
    </>
  ),
};
