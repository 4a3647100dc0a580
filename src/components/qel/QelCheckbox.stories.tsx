/*
 * Shows the checkbox in its three states, enabled and disabled, in both sizes. The checkbox is
 * driven from outside here: `InteractiveCheckbox` holds the state and feeds it back, so that each
 * specimen answers to presses.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { useState } from 'react';
import { TOGGLE, Specimen, SpecimenRow, inColumn, Row, selectOf } from '@/catalogue/specimens';
import { QelCheckbox, type QelCheckboxProps } from './QelCheckbox';

const SIZES = ['sm', 'md'] as const;

function InteractiveCheckbox({ checked = false, indeterminate = false, ...props }: QelCheckboxProps) {
  // The `checked` and `indeterminate` props only seed this state; after the first render, presses
  // alone change it.
  const [state, setState] = useState({ checked, indeterminate });
  // The state is spread after the props, so it always reaches the checkbox. Clearing
  // `indeterminate` on a press matters because that flag outranks `checked`: a mixed box that is
  // pressed gets `checked: true`, but would still show as mixed if the flag stayed set.
  return (
    <QelCheckbox {...props} {...state} onCheckedChange={(next) => setState({ checked: next, indeterminate: false })} />
  );
}

const meta: Meta<typeof QelCheckbox> = {
  component: QelCheckbox,
  decorators: [inColumn('items-start')],
  args: { label: 'Email me receipts', size: 'md' },
  argTypes: { size: selectOf(SIZES), checked: TOGGLE, indeterminate: TOGGLE, disabled: TOGGLE },
};
export default meta;

type Story = StoryObj<typeof QelCheckbox>;

export const Default: Story = { render: (args) => <InteractiveCheckbox {...args} /> };

export const States: Story = {
  render: ({ size }) => (
    <>
      <InteractiveCheckbox size={size} label="Unchecked" />
      <InteractiveCheckbox size={size} label="Checked" checked />
      <InteractiveCheckbox size={size} label="Indeterminate" indeterminate />
      <InteractiveCheckbox size={size} label="Disabled" disabled />
      <InteractiveCheckbox size={size} label="Disabled + checked" disabled checked />
      <InteractiveCheckbox size={size} label="Disabled + indeterminate" disabled indeterminate />
    </>
  ),
};

/**
 * The two children take the place of the default indicator and label, so the `label` arg is not
 * passed on.
 */
export const Composed: Story = {
  render: ({ size }) => (
    <InteractiveCheckbox size={size} checked>
      <QelCheckbox.Indicator />
      <QelCheckbox.Label>Composed via Indicator + Label</QelCheckbox.Label>
    </InteractiveCheckbox>
  ),
};

/**
 * Two sizes, enabled and disabled, three states each: 12 checkboxes. They show no label, so
 * `aria-label` gives each its spoken name.
 */
export const Gallery: Story = {
  render: () => (
    <>
      {SIZES.map((size) => (
        <Specimen key={size} caption={size}>
          {[false, true].map((disabled) => (
            <SpecimenRow key={String(disabled)} caption={disabled ? 'disabled' : 'enabled'}>
              <Row className="gap-xl">
                <InteractiveCheckbox size={size} disabled={disabled} aria-label="Unchecked" />
                <InteractiveCheckbox size={size} disabled={disabled} aria-label="Checked" checked />
                <InteractiveCheckbox size={size} disabled={disabled} aria-label="Indeterminate" indeterminate />
              </Row>
            </SpecimenRow>
          ))}
        </Specimen>
      ))}
    </>
  ),
};
