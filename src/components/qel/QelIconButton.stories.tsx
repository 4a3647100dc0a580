/*
 * Shows the icon button in its variants, sizes and states. A small wrapper puts a plus icon of
 * fitting size into the button, a second one draws that wrapper once per variant, and most stories
 * are built from these two. Args from the controls are spread first, so whatever a story sets
 * itself wins over them.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { TOGGLE, Caption, Specimen, inColumn, Row, selectOf } from '@/catalogue/specimens';
import { QelPlusIcon } from './QelIcon';
import { QelIconButton, type QelIconButtonProps } from './QelIconButton';
import { QelView } from './QelView';

const VARIANTS = ['default', 'primary'] as const;
const SIZES = ['3xs', '2xs', 'xs', 'sm', 'md', 'lg'] as const;
/**
 * Maps the button's size to the icon's, which uses a different scale: a `3xs` button gets an `xs`
 * icon of 12 points, and an `lg` button an `xl` icon of 24.
 */
const ICON_SIZE = { '3xs': 'xs', '2xs': 'sm', xs: 'md', sm: 'md', md: 'lg', lg: 'xl' } as const;

/**
 * The default for `size` is needed here as well as in the button, because the icon's size is
 * looked up from it.
 */
function PlusButton({ size = 'sm', ...props }: QelIconButtonProps) {
  return (
    <QelIconButton size={size} {...props}>
      <QelPlusIcon size={ICON_SIZE[size]} />
    </QelIconButton>
  );
}

/**
 * Variant and label are set after the spread, so the variant control has no effect in stories that
 * use this.
 */
function BothVariants({ suffix, ...props }: QelIconButtonProps & { suffix: string }) {
  return (
    <Row>
      {VARIANTS.map((variant) => (
        <PlusButton key={variant} {...props} variant={variant} accessibilityLabel={`${variant} ${suffix}`} />
      ))}
    </Row>
  );
}

const meta: Meta<typeof QelIconButton> = {
  component: QelIconButton,
  decorators: [inColumn('items-start')],
  args: { accessibilityLabel: 'Add item', variant: 'default', size: 'sm' },
  argTypes: { variant: selectOf(VARIANTS), size: selectOf(SIZES), disabled: TOGGLE, isLoading: TOGGLE },
};
export default meta;

type Story = StoryObj<typeof QelIconButton>;

export const Default: Story = { render: (args) => <PlusButton {...args} /> };

export const Variants: Story = { render: (args) => <BothVariants {...args} suffix="action" /> };

export const Sizes: Story = {
  render: (args) => (
    <Row className="items-end gap-default">
      {SIZES.map((size) => (
        <QelView key={size} className="items-center gap-2xs">
          <PlusButton {...args} size={size} accessibilityLabel={`${size} button`} />
          <Caption>{size}</Caption>
        </QelView>
      ))}
    </Row>
  ),
};

export const Disabled: Story = { render: (args) => <BothVariants {...args} disabled suffix="disabled" /> };

export const Loading: Story = { render: (args) => <BothVariants {...args} isLoading suffix="loading" /> };

export const Gallery: Story = {
  // Takes just the two state flags from the controls, so toggling one changes the whole grid at
  // once.
  render: ({ disabled, isLoading }) => (
    <>
      {SIZES.map((size) => (
        <Specimen key={size} caption={size}>
          <BothVariants size={size} disabled={disabled} isLoading={isLoading} suffix={size} />
        </Specimen>
      ))}
    </>
  ),
};
