/*
 * Shows the checkbox mark by itself with controls, and a gallery of its states side by side.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inColumn, SpecimenRow, TOGGLE } from '@/catalogue/specimens';
import { Checkbox } from './Checkbox';

export default {
  component: Checkbox,
  decorators: [inColumn()],
  argTypes: { checked: TOGGLE, indeterminate: TOGGLE, disabled: TOGGLE },
} satisfies Meta<typeof Checkbox>;

type Story = StoryObj<typeof Checkbox>;

export const Default: Story = { args: { checked: true } };

export const Gallery: Story = {
  // One row enabled and one disabled, each with the empty, the checked and the indeterminate mark.
  // React's keys can't be booleans, hence `String(disabled)`.
  render: () => (
    <>
      {[false, true].map((disabled) => (
        <SpecimenRow key={String(disabled)} caption={disabled ? 'disabled' : 'enabled'}>
          <Checkbox disabled={disabled} />
          <Checkbox disabled={disabled} checked />
          <Checkbox disabled={disabled} indeterminate />
        </SpecimenRow>
      ))}
    </>
  ),
};
