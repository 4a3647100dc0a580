/*
 * Shows the toggle button in the catalogue, alone and in groups. The single buttons go through a
 * wrapper that makes them respond to presses, and most of the groups through a helper that builds
 * one button for each label. The gallery and the attached group borrow their layout from shared
 * fixtures.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inColumn, Row, selectOf, TOGGLE } from '@/catalogue/specimens';
import { QelBookmarkIcon, QelStarIcon } from './QelIcon';
import { QelToggleButton, type QelToggleButtonProps } from './QelToggleButton';
import { QelToggleButtonGroup, type QelToggleButtonGroupProps } from './QelToggleButtonGroup';
import { ToggleGallery, ViewModes } from './toggleButtons.fixtures';

const VARIANTS = ['default', 'subtle'] as const;
const SIZES = ['xs', 'sm', 'md', 'lg'] as const;

/**
 * The `pressed` arg is passed on as the starting state rather than as a controlled value, which
 * would need a handler to change it. It comes after the spread, so it also replaces a
 * `defaultPressed` from the args.
 */
function InteractiveToggle({ pressed, ...props }: QelToggleButtonProps) {
  return <QelToggleButton {...props} defaultPressed={pressed} />;
}

/**
 * Each label is the key, the value and the text of its button, so labels must be unique. The first
 * one starts selected, as in `['List']`; `slice` keeps this an array and gives an empty one when
 * there are no labels. The spread comes last, so a story can replace the name and the selection.
 */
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
  // Used by each story here that has no `render` of its own.
  render: (args) => <InteractiveToggle {...args} />,
};
export default meta;

type Story = StoryObj<typeof QelToggleButton>;

export const Default: Story = {};

export const Pressed: Story = { args: { pressed: true } };

export const Disabled: Story = { args: { pressed: true, disabled: true } };

export const Pill: Story = { args: { pressed: true, rounded: 'pill' } };

/**
 * An icon gives the button no text, so each one is named through `accessibilityLabel`.
 */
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

/**
 * `name` is taken out of the props to serve as key and text; the rest configures the button.
 */
export const Gallery: Story = {
  render: () => (
    <ToggleGallery variants={VARIANTS} sizes={SIZES}>
      {({ name, ...props }) => (
        <InteractiveToggle key={name} {...props}>
          {name}
        </InteractiveToggle>
      )}
    </ToggleGallery>
  ),
};

export const Group: Story = { render: () => <TextGroup /> };

export const AttachedGroup: Story = { render: () => <ViewModes Toggle={QelToggleButton} attached /> };

/**
 * The shape is set on the group alone. The buttons name no shape themselves and take it from
 * there, as they do the variant in the next story.
 */
export const PillAttachedGroup: Story = { render: () => <TextGroup attached rounded="pill" /> };

export const SubtleAttachedGroup: Story = { render: () => <TextGroup attached variant="subtle" /> };

export const MultipleSelection: Story = {
  render: () => <TextGroup multiple accessibilityLabel="Text formatting" labels={['Bold', 'Italic', 'Underline']} />,
};

/**
 * Replaces the default labels and the group's name along with the direction.
 */
export const Vertical: Story = {
  render: () => (
    <TextGroup attached orientation="vertical" accessibilityLabel="Range" labels={['Day', 'Week', 'Month']} />
  ),
};
