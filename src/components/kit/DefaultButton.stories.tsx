/*
 * Shows the default button in the catalogue, alone, by size, with an icon and while pending or
 * disabled. The meta's args are the base for the stories, and each story's args are laid over
 * them.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn, Row, selectOf, Specimen, TOGGLE } from '@/catalogue/specimens';
import { DefaultButton } from './DefaultButton';

const SIZES = ['small', 'medium', 'large'] as const;

const meta = {
  component: DefaultButton,
  decorators: [inColumn('items-start')],
  args: { children: 'Default', size: 'small', onPress: fn() },
  argTypes: {
    size: selectOf(SIZES),
    disabled: TOGGLE,
    pending: TOGGLE,
    leftIcon: { control: 'text' },
    rightIcon: { control: 'text' },
  },
} satisfies Meta<typeof DefaultButton>;

export default meta;
type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const Sizes: Story = {
  // Spreading args first lets the mapped size and label replace the shared ones. The three buttons
  // still share the mock handler and respond to the disabled, pending and icon controls.
  render: (args) => (
    <>
      {SIZES.map((size) => (
        <DefaultButton key={size} {...args} size={size}>
          {size}
        </DefaultButton>
      ))}
    </>
  ),
};

export const WithIcon: Story = { args: { leftIcon: 'plus', children: 'Add account' } };

export const Pending: Story = { args: { pending: true } };

export const Disabled: Story = { args: { disabled: true } };

export const Gallery: Story = {
  // One captioned row for each size, with the same four variants in the same order, so a variant
  // can be compared down the column. It ignores args, and thus the controls.
  render: () => (
    <>
      {SIZES.map((size) => (
        <Specimen key={size} caption={size}>
          <Row>
            <DefaultButton size={size}>Default</DefaultButton>
            <DefaultButton size={size} leftIcon="plus">
              With icon
            </DefaultButton>
            <DefaultButton size={size} pending>
              Pending
            </DefaultButton>
            <DefaultButton size={size} disabled>
              Disabled
            </DefaultButton>
          </Row>
        </Specimen>
      ))}
    </>
  ),
};
