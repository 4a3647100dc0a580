/*
 * Shows the button in the component catalogue, in its sizes, states and icon layouts. The meta
 * object supplies shared args, and a story's own args are merged over them, so the simple stories
 * state just what differs from a small button labelled "Button". Sizes and Gallery render several
 * buttons themselves instead of relying on the default single render.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn, Row, selectOf, Specimen, TOGGLE } from '@/catalogue/specimens';
import { AbstractButton } from './AbstractButton';

/**
 * The const assertion keeps the literal types, so mapping over the list yields values that fit the
 * size prop, not plain strings.
 */
const SIZES = ['small', 'medium', 'large'] as const;

const meta = {
  component: AbstractButton,
  decorators: [inColumn('items-start')],
  args: { children: 'Button', size: 'small', onPress: fn() },
  argTypes: {
    size: selectOf(SIZES),
    disabled: TOGGLE,
    pending: TOGGLE,
    wide: TOGGLE,
    textWrap: TOGGLE,
    leftIcon: { control: 'text' },
    rightIcon: { control: 'text' },
  },
} satisfies Meta<typeof AbstractButton>;

export default meta;
type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const Sizes: Story = {
  // Size and label come after the spread of args, so they win: the size control changes nothing
  // here, while disabled or pending reaches all three buttons.
  render: (args) => (
    <>
      {SIZES.map((size) => (
        <AbstractButton key={size} {...args} size={size}>
          {size}
        </AbstractButton>
      ))}
    </>
  ),
};

export const WithLeftIcon: Story = { args: { leftIcon: 'plus', children: 'Add item' } };

export const WithRightIcon: Story = { args: { rightIcon: 'chevron-right', children: 'Continue' } };

export const WithBothIcons: Story = {
  args: { leftIcon: 'calendar', rightIcon: 'chevron-down', children: 'Pick a date' },
};

export const Pending: Story = { args: { pending: true } };

export const Disabled: Story = { args: { disabled: true } };

export const Wide: Story = { args: { wide: true, children: 'Wide button' } };

/**
 * The width of 220 forces the long label to break; without a limit the button could grow wider
 * instead.
 */
export const TextWrap: Story = {
  args: {
    textWrap: true,
    style: { width: 220 },
    children: 'A really long label that wraps onto multiple lines inside the button',
  },
};

export const Gallery: Story = {
  // Takes no args, so the controls do not affect it.
  render: () => (
    <>
      {SIZES.map((size) => (
        <Specimen key={size} caption={size}>
          <Row>
            <AbstractButton size={size}>Default</AbstractButton>
            <AbstractButton size={size} leftIcon="plus">
              Add
            </AbstractButton>
            <AbstractButton size={size} pending>
              Pending
            </AbstractButton>
            <AbstractButton size={size} disabled>
              Disabled
            </AbstractButton>
          </Row>
        </Specimen>
      ))}
    </>
  ),
};
