/*
 * Shows the icon toggle alone and in groups. The single stories wrap it around a star icon and can
 * be pressed, the gallery crosses variants with sizes through a shared fixture, and the group
 * stories hand the toggle to another fixture along with the group's props.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inColumn, selectOf, TOGGLE } from '@/catalogue/specimens';
import { QelStarIcon } from './QelIcon';
import { QelIconToggleButton, type QelIconToggleButtonProps } from './QelIconToggleButton';
import type { QelToggleButtonGroupProps } from './QelToggleButtonGroup';
import { ToggleGallery, ViewModes } from './toggleButtons.fixtures';

const VARIANTS = ['default', 'primary'] as const;
const SIZES = ['3xs', '2xs', 'xs', 'sm', 'md', 'lg'] as const;

/**
 * Passes the `pressed` arg on as `defaultPressed`, so the story sets the starting state without
 * controlling the button, and a press can still change it.
 */
function InteractiveToggle({ pressed, ...props }: QelIconToggleButtonProps) {
  return (
    <QelIconToggleButton {...props} defaultPressed={pressed}>
      <QelStarIcon />
    </QelIconToggleButton>
  );
}

const meta: Meta<typeof QelIconToggleButton> = {
  component: QelIconToggleButton,
  decorators: [inColumn('items-start')],
  args: { accessibilityLabel: 'Favorite', variant: 'default', size: 'sm' },
  argTypes: { variant: selectOf(VARIANTS), size: selectOf(SIZES), disabled: TOGGLE, pressed: TOGGLE },
  render: (args) => <InteractiveToggle {...args} />,
};
export default meta;

type Story = StoryObj<typeof QelIconToggleButton>;

export const Default: Story = {};

export const Pressed: Story = { args: { pressed: true } };

export const Disabled: Story = { args: { pressed: true, disabled: true } };

export const Gallery: Story = {
  // The label leaves out the name `off`: a small primary button reads "primary sm" in that state,
  // and any other name is added after a space.
  render: () => (
    <ToggleGallery variants={VARIANTS} sizes={SIZES}>
      {({ name, ...props }) => (
        <InteractiveToggle
          key={name}
          {...props}
          accessibilityLabel={`${props.variant} ${props.size}${name === 'off' ? '' : ` ${name}`}`}
        />
      )}
    </ToggleGallery>
  ),
};

/**
 * Each story made here has its own render function that takes no args, so the controls do not
 * affect the groups.
 */
const inGroup = (props: QelToggleButtonGroupProps): Story => ({
  render: () => <ViewModes Toggle={QelIconToggleButton} {...props} />,
});

export const Group = inGroup({});

/**
 * With `multiple` the starting value is a list, here with two modes selected.
 */
export const MultipleSelection = inGroup({ multiple: true, defaultValue: ['list', 'grid'] });

export const AttachedGroup = inGroup({ attached: true });

export const PillAttachedGroup = inGroup({ attached: true, rounded: 'pill' });
