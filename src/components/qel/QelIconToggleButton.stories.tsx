import type { Meta, StoryObj } from '@storybook/react-native';
import { TOGGLE, Specimen, SpecimenRow, inColumn, selectOf } from '@/catalogue/specimens';
import { QelColumnsIcon, QelGridIcon, QelListIcon, QelStarIcon } from './QelIcon';
import { QelIconToggleButton, type QelIconToggleButtonProps } from './QelIconToggleButton';
import { QelToggleButtonGroup, type QelToggleButtonGroupProps } from './QelToggleButtonGroup';

const VARIANTS = ['default', 'primary'] as const;
const SIZES = ['3xs', '2xs', 'xs', 'sm', 'md', 'lg'] as const;

function InteractiveToggle({ pressed, ...props }: QelIconToggleButtonProps) {
  return (
    <QelIconToggleButton {...props} defaultPressed={pressed}>
      <QelStarIcon />
    </QelIconToggleButton>
  );
}

function ViewModes(props: QelToggleButtonGroupProps) {
  return (
    <QelToggleButtonGroup accessibilityLabel="View mode" defaultValue={['list']} {...props}>
      <QelIconToggleButton value="list" accessibilityLabel="List">
        <QelListIcon />
      </QelIconToggleButton>
      <QelIconToggleButton value="grid" accessibilityLabel="Grid">
        <QelGridIcon />
      </QelIconToggleButton>
      <QelIconToggleButton value="columns" accessibilityLabel="Columns">
        <QelColumnsIcon />
      </QelIconToggleButton>
    </QelToggleButtonGroup>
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
  render: () => (
    <>
      {VARIANTS.map((variant) => (
        <Specimen key={variant} caption={variant}>
          {SIZES.map((size) => (
            <SpecimenRow key={size} caption={size}>
              {['', ' on', ' disabled', ' disabled on'].map((state) => (
                <InteractiveToggle
                  key={state}
                  variant={variant}
                  size={size}
                  pressed={state.endsWith('on')}
                  disabled={state.includes('disabled')}
                  accessibilityLabel={`${variant} ${size}${state}`}
                />
              ))}
            </SpecimenRow>
          ))}
        </Specimen>
      ))}
    </>
  ),
};

export const Group: Story = { render: () => <ViewModes /> };

export const MultipleSelection: Story = { render: () => <ViewModes multiple defaultValue={['list', 'grid']} /> };

export const AttachedGroup: Story = { render: () => <ViewModes attached /> };

export const PillAttachedGroup: Story = { render: () => <ViewModes attached rounded="pill" /> };
