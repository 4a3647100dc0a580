import type { Meta, StoryObj } from '@storybook/react-native';
import { TOGGLE, Specimen, SpecimenRow, inColumn, Row, selectOf } from '@/catalogue/specimens';
import { QelBookmarkIcon, QelColumnsIcon, QelGridIcon, QelListIcon, QelStarIcon } from './QelIcon';
import { QelToggleButton, type QelToggleButtonProps } from './QelToggleButton';
import { QelToggleButtonGroup, type QelToggleButtonGroupProps } from './QelToggleButtonGroup';

const VARIANTS = ['default', 'subtle'] as const;
const SIZES = ['xs', 'sm', 'md', 'lg'] as const;

function InteractiveToggle({ pressed, ...props }: QelToggleButtonProps) {
  return <QelToggleButton {...props} defaultPressed={pressed} />;
}

function TextGroup({
  labels = ['List', 'Grid', 'Board'],
  ...props
}: QelToggleButtonGroupProps & { labels?: string[] }) {
  return (
    <QelToggleButtonGroup accessibilityLabel="View" defaultValue={labels.slice(0, 1)} {...props}>
      {labels.map((label) => (
        <QelToggleButton key={label} value={label}>
          {label}
        </QelToggleButton>
      ))}
    </QelToggleButtonGroup>
  );
}

const meta: Meta<typeof QelToggleButton> = {
  component: QelToggleButton,
  decorators: [inColumn('items-start')],
  args: { children: 'Toggle', variant: 'default', size: 'sm', rounded: 'default' },
  argTypes: {
    variant: selectOf(VARIANTS),
    size: selectOf(SIZES),
    rounded: selectOf(['default', 'pill']),
    disabled: TOGGLE,
    pressed: TOGGLE,
  },
  render: (args) => <InteractiveToggle {...args} />,
};
export default meta;

type Story = StoryObj<typeof QelToggleButton>;

export const Default: Story = {};

export const Pressed: Story = { args: { pressed: true } };

export const Disabled: Story = { args: { pressed: true, disabled: true } };

export const Pill: Story = { args: { pressed: true, rounded: 'pill' } };

export const WithIcon: Story = {
  render: ({ variant, size }) => (
    <Row>
      <InteractiveToggle variant={variant} size={size} pressed accessibilityLabel="Favorite">
        <QelStarIcon />
      </InteractiveToggle>
      <InteractiveToggle variant={variant} size={size} accessibilityLabel="Bookmark">
        <QelBookmarkIcon />
      </InteractiveToggle>
    </Row>
  ),
};

export const Gallery: Story = {
  render: () => (
    <>
      {VARIANTS.map((variant) => (
        <Specimen key={variant} caption={variant} className="self-stretch">
          {SIZES.map((size) => (
            <SpecimenRow key={size} caption={size}>
              <Row className="flex-1">
                {['off', 'on', 'disabled', 'disabled on'].map((state) => (
                  <InteractiveToggle
                    key={state}
                    variant={variant}
                    size={size}
                    pressed={state.endsWith('on')}
                    disabled={state.includes('disabled')}
                  >
                    {state}
                  </InteractiveToggle>
                ))}
              </Row>
            </SpecimenRow>
          ))}
        </Specimen>
      ))}
    </>
  ),
};

export const Group: Story = { render: () => <TextGroup /> };

export const AttachedGroup: Story = {
  render: () => (
    <QelToggleButtonGroup attached accessibilityLabel="View mode" defaultValue={['list']}>
      <QelToggleButton value="list" accessibilityLabel="List">
        <QelListIcon />
      </QelToggleButton>
      <QelToggleButton value="grid" accessibilityLabel="Grid">
        <QelGridIcon />
      </QelToggleButton>
      <QelToggleButton value="columns" accessibilityLabel="Columns">
        <QelColumnsIcon />
      </QelToggleButton>
    </QelToggleButtonGroup>
  ),
};

export const PillAttachedGroup: Story = { render: () => <TextGroup attached rounded="pill" /> };

export const SubtleAttachedGroup: Story = { render: () => <TextGroup attached variant="subtle" /> };

export const MultipleSelection: Story = {
  render: () => <TextGroup multiple accessibilityLabel="Text formatting" labels={['Bold', 'Italic', 'Underline']} />,
};

export const Vertical: Story = {
  render: () => (
    <TextGroup attached orientation="vertical" accessibilityLabel="Range" labels={['Day', 'Week', 'Month']} />
  ),
};
