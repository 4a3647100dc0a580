/*
 * Shows the danger button in the catalogue, by size, with an icon and in its pending and disabled
 * states. Stories inherit the meta's args, a small button labelled "Delete" with a mock press
 * handler, and override what they need.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn, Row, selectOf, Specimen, TOGGLE } from '@/catalogue/specimens';
import { DangerButton } from './DangerButton';

const SIZES = ['small', 'medium', 'large'] as const;

const meta = {
  component: DangerButton,
  decorators: [inColumn('items-start')],
  args: { children: 'Delete', size: 'small', onPress: fn() },
  argTypes: {
    size: selectOf(SIZES),
    disabled: TOGGLE,
    pending: TOGGLE,
    leftIcon: { control: 'text' },
    rightIcon: { control: 'text' },
  },
} satisfies Meta<typeof DangerButton>;

export default meta;
type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const Sizes: Story = {
  // The explicit size and label beat those in args, so the size control has no effect here, while
  // the remaining controls reach each button.
  render: (args) => (
    <>
      {SIZES.map((size) => (
        <DangerButton key={size} {...args} size={size}>
          {size}
        </DangerButton>
      ))}
    </>
  ),
};

export const WithIcon: Story = { args: { leftIcon: 'trash-2', children: 'Delete account' } };

export const Pending: Story = { args: { pending: true } };

export const Disabled: Story = { args: { disabled: true } };

export const Gallery: Story = {
  // Crosses the three sizes with four variants, giving twelve buttons in all. The props are
  // written out here, so neither the controls nor the mock handler reach them.
  render: () => (
    <>
      {SIZES.map((size) => (
        <Specimen key={size} caption={size}>
          <Row>
            <DangerButton size={size}>Default</DangerButton>
            <DangerButton size={size} leftIcon="trash-2">
              With icon
            </DangerButton>
            <DangerButton size={size} pending>
              Pending
            </DangerButton>
            <DangerButton size={size} disabled>
              Disabled
            </DangerButton>
          </Row>
        </Specimen>
      ))}
    </>
  ),
};
