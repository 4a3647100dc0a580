/*
 * Shows the button in the catalogue, mostly as rows in which one property changes and the rest
 * stay put. The lists of variants, schemes, sizes and shapes feed both the controls and the rows,
 * so a value added to one of them appears in both places. Stories that vary a single property come
 * from `rowOf`; those that need icons, composed children or two varying properties have their own
 * `render`.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn, Row, selectOf, Specimen, TOGGLE } from '@/catalogue/specimens';
import { QelButton, type QelButtonProps } from './QelButton';
import { QelCalendarIcon, QelChevronDownIcon, QelPlusIcon, QelShareIcon } from './QelIcon';

const VARIANTS = ['primary', 'default', 'danger', 'text', 'subtle'] as const;
const SCHEMES = ['secondary', 'primary', 'brand', 'link', 'green', 'red', 'yellow'] as const;
const SIZES = ['xs', 'sm', 'md', 'lg'] as const;
const SHAPES = ['default', 'pill'] as const;
/**
 * The scheme doubles as the React key in `AmountPillUseCase`, so each scheme may appear here only
 * once.
 */
const AMOUNTS = [
  ['green', '+$420.00'],
  ['red', '-$69.00'],
  ['primary', '$0.00'],
] as const;

/**
 * `satisfies` checks the object but keeps its exact type, from which `Story` learns which args
 * already have a value. The `undefined` option for `colorScheme` lets the button choose its own
 * default: `link` for the text variant, `primary` for the others.
 */
const meta = {
  component: QelButton,
  decorators: [inColumn('items-start')],
  args: { children: 'Button', variant: 'default', size: 'sm', rounded: 'default', onPress: fn() },
  argTypes: {
    variant: selectOf(VARIANTS),
    colorScheme: selectOf([undefined, ...SCHEMES]),
    size: selectOf(SIZES),
    rounded: selectOf(SHAPES),
    disabled: TOGGLE,
    isLoading: TOGGLE,
  },
} satisfies Meta<typeof QelButton>;

export default meta;
type Story = StoryObj<typeof meta>;

/** One button for each value of a property, labelled with it. */
function rowOf<Name extends keyof QelButtonProps>(
  name: Name,
  values: readonly (QelButtonProps[Name] & string)[],
  fixed?: QelButtonProps,
): Story {
  // The order of the spreads decides which value wins: the story's args, then `fixed`, then the
  // value of the row. In `rowOf('size', SIZES)` the four buttons are xs, sm, md and lg whatever
  // the size control says, while the other controls still apply.
  return {
    render: (args) => (
      <Row>
        {values.map((value) => (
          <QelButton key={value} {...args} {...fixed} {...{ [name]: value }}>
            {value}
          </QelButton>
        ))}
      </Row>
    ),
  };
}

export const Default: Story = {};

export const Variants = rowOf('variant', VARIANTS);

/**
 * The subtle and text variants take their ink from `colorScheme`; the others have a fixed ink.
 * That is why the schemes are shown on these two.
 */
export const Subtle = rowOf('colorScheme', SCHEMES, { variant: 'subtle' });

export const TextColorScheme = rowOf('colorScheme', SCHEMES, { variant: 'text' });

export const Sizes = rowOf('size', SIZES);

export const WithIcon: Story = {
  render: (args) => (
    <Row>
      <QelButton {...args} icon={<QelPlusIcon />}>
        Prefix icon
      </QelButton>
      <QelButton {...args} endIcon={<QelChevronDownIcon size="xs" />}>
        Suffix icon
      </QelButton>
      <QelButton {...args} icon={<QelCalendarIcon />} endIcon={<QelChevronDownIcon size="xs" />}>
        Both icons
      </QelButton>
    </Row>
  ),
};

export const IconOnly: Story = {
  // Only `size` is taken from the args. Passing them all would bring in the child "Button", and
  // the button counts as icon-only just when it has no children and not both icons.
  render: ({ size }) => (
    <Row>
      {VARIANTS.map((variant) => (
        <QelButton key={variant} size={size} variant={variant} icon={<QelShareIcon />} accessibilityLabel="Share" />
      ))}
    </Row>
  ),
};

/**
 * Because the children contain elements, the button draws them as they are instead of wrapping
 * them in a label of its own.
 */
export const CompoundComposition: Story = {
  render: (args) => (
    <QelButton {...args}>
      <QelButton.Icon>
        <QelPlusIcon />
      </QelButton.Icon>
      <QelButton.Label>Add item</QelButton.Label>
      <QelButton.Icon>
        <QelChevronDownIcon size="xs" />
      </QelButton.Icon>
    </QelButton>
  ),
};

export const Disabled = rowOf('variant', VARIANTS, { disabled: true });

export const Loading = rowOf('variant', VARIANTS, { isLoading: true });

export const Rounded = rowOf('rounded', SHAPES);

export const AmountPillUseCase: Story = {
  render: () => (
    <Row>
      {AMOUNTS.map(([scheme, amount]) => (
        <QelButton key={scheme} variant="subtle" rounded="pill" size="xs" colorScheme={scheme}>
          {amount}
        </QelButton>
      ))}
    </Row>
  ),
};

/**
 * Draws 4 sizes by 5 variants, then 2 variants by 7 schemes: 34 buttons in all. The scheme rows
 * pass no size and so get the default `sm`. With both toggles on, the buttons show as loading and
 * are not dimmed.
 */
export const Gallery: Story = {
  render: ({ disabled, isLoading }) => (
    <>
      {SIZES.map((size) => (
        <Specimen key={size} caption={size}>
          <Row>
            {VARIANTS.map((variant) => (
              <QelButton key={variant} {...{ variant, size, disabled, isLoading }}>
                {variant}
              </QelButton>
            ))}
          </Row>
        </Specimen>
      ))}
      {(['subtle', 'text'] as const).map((variant) => (
        <Specimen key={variant} caption={`${variant} by colorScheme`}>
          <Row>
            {SCHEMES.map((colorScheme) => (
              <QelButton key={colorScheme} {...{ variant, colorScheme, disabled, isLoading }}>
                {colorScheme}
              </QelButton>
            ))}
          </Row>
        </Specimen>
      ))}
    </>
  ),
};
