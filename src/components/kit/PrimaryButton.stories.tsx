/*
 * Shows the primary button in the catalogue, as a single adjustable button, by size, and in its
 * icon, pending and disabled variants. Shared args come from the meta, so a story such as WithIcon
 * adds an icon and keeps the label "Continue".
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn, Row, selectOf, Specimen, TOGGLE } from '@/catalogue/specimens';
import { PrimaryButton } from './PrimaryButton';

const SIZES = ['small', 'medium', 'large'] as const;

const meta = {
  component: PrimaryButton,
  decorators: [inColumn('items-start')],
  args: { children: 'Continue', size: 'small', onPress: fn() },
  argTypes: {
    size: selectOf(SIZES),
    disabled: TOGGLE,
    pending: TOGGLE,
    leftIcon: { control: 'text' },
    rightIcon: { control: 'text' },
  },
} satisfies Meta<typeof PrimaryButton>;

export default meta;
type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const Sizes: Story = {
  // The size and label set here override args, so the size control does nothing in this story; the
  // other controls change all three buttons at once.
  render: (args) => (
    <>
      {SIZES.map((size) => (
        <PrimaryButton key={size} {...args} size={size}>
          {size}
        </PrimaryButton>
      ))}
    </>
  ),
};

export const WithIcon: Story = { args: { rightIcon: 'arrow-right' } };

export const Pending: Story = { args: { pending: true } };

export const Disabled: Story = { args: { disabled: true } };

export const Gallery: Story = {
  // Draws each size with its four variants in one captioned row. The values are fixed in the
  // markup, so the controls have no effect on it.
  render: () => (
    <>
      {SIZES.map((size) => (
        <Specimen key={size} caption={size}>
          <Row>
            <PrimaryButton size={size}>Default</PrimaryButton>
            <PrimaryButton size={size} rightIcon="arrow-right">
              With icon
            </PrimaryButton>
            <PrimaryButton size={size} pending>
              Pending
            </PrimaryButton>
            <PrimaryButton size={size} disabled>
              Disabled
            </PrimaryButton>
          </Row>
        </Specimen>
      ))}
    </>
  ),
};
