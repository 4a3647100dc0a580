import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn, Row, selectOf, Specimen, TOGGLE } from '@/catalogue/specimens';
import { SIZES } from './buttons.fixtures';
import { IconButton } from './IconButton';

const ICONS = ['plus', 'trash-2', 'edit-2', 'more-horizontal', 'x', 'check'] as const;

const meta = {
  component: IconButton,
  decorators: [inColumn('items-start')],
  args: { icon: 'plus', size: 'small', onPress: fn() },
  argTypes: { size: selectOf(SIZES), icon: selectOf(ICONS), disabled: TOGGLE, pending: TOGGLE },
} satisfies Meta<typeof IconButton>;

export default meta;
type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const Sizes: Story = {
  render: (args) => (
    <Row>
      {SIZES.map((size) => (
        <IconButton key={size} {...args} size={size} />
      ))}
    </Row>
  ),
};

export const Pending: Story = { args: { pending: true } };

export const Disabled: Story = { args: { disabled: true } };

export const WithCustomIconColor: Story = { args: { icon: 'trash-2', iconColor: 'content.error' } };

export const Gallery: Story = {
  render: () => (
    <>
      {SIZES.map((size) => (
        <Specimen key={size} caption={size}>
          <Row>
            {ICONS.map((icon) => (
              <IconButton key={icon} icon={icon} size={size} />
            ))}
            <IconButton icon="plus" size={size} pending />
            <IconButton icon="plus" size={size} disabled />
          </Row>
        </Specimen>
      ))}
    </>
  ),
};
