/*
 * Puts the badge in the catalogue, from single examples to a full grid of its looks. The lists of
 * sizes, colours, variants and corner shapes feed both the controls and the stories that loop over
 * them. Stories that take args spread them first and then fix the props they are about, so those
 * props no longer follow their controls. The gallery takes no args and draws its rows through a
 * shared helper.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { Specimen, SpecimenRow, inColumn, Row, selectOf } from '@/catalogue/specimens';
import { QelBadge, type QelBadgeColor, type QelBadgeProps } from './QelBadge';
import {
  QelAlertCircleIcon,
  QelAlertTriangleIcon,
  QelCheckIcon,
  QelDynamicIcon,
  QelInfoIcon,
  QelShieldIcon,
} from './QelIcon';

const SIZES = ['lg', 'md', 'sm', 'xs'] as const;
const COLORS = ['gray-primary', 'gray-secondary', 'brand', 'blue', 'green', 'red', 'yellow'] as const;
const VARIANTS = ['subtle', 'solid'] as const;
const ROUNDED = ['default', 'pill'] as const;

/**
 * The keys must cover the badge colours, because the gallery row looks its icon up here by colour.
 */
const ICONS = {
  'gray-primary': 'tag',
  'gray-secondary': 'tag',
  brand: 'shield',
  blue: 'info',
  green: 'check',
  red: 'alert-triangle',
  yellow: 'alert-triangle',
} as const;

/**
 * Draws four badges for one colour, size and shape: subtle and solid without an icon, then both
 * again with one. The type makes the colour required, though the badge itself lets it be left out,
 * because the icon lookup needs it.
 */
function GalleryRow({ color, ...props }: QelBadgeProps & { color: QelBadgeColor }) {
  const icon = <QelDynamicIcon name={ICONS[color]} size="xs" />;
  // For the first pair hasIcon && icon yields false, which the badge treats as having no icon.
  return (
    <Row className="gap-2xs">
      {[false, true].flatMap((hasIcon) =>
        VARIANTS.map((variant) => (
          <QelBadge key={`${hasIcon}-${variant}`} {...props} color={color} variant={variant} icon={hasIcon && icon}>
            Badge
          </QelBadge>
        )),
      )}
    </Row>
  );
}

const meta: Meta<typeof QelBadge> = {
  component: QelBadge,
  decorators: [inColumn('items-start gap-sm')],
  argTypes: { size: selectOf(SIZES), color: selectOf(COLORS), variant: selectOf(VARIANTS), rounded: selectOf(ROUNDED) },
};
export default meta;

type Story = StoryObj<typeof QelBadge>;

export const Default: Story = { args: { children: 'Badge' } };

export const Solid: Story = { args: { children: 'Solid Badge', color: 'blue', variant: 'solid' } };

export const WithIcon: Story = {
  render: (args) => (
    <Row>
      <QelBadge {...args} color="green" icon={<QelCheckIcon size="xs" />}>
        Active
      </QelBadge>
      <QelBadge {...args} color="yellow" icon={<QelAlertTriangleIcon size="xs" />}>
        Pending
      </QelBadge>
      <QelBadge {...args} color="blue" icon={<QelInfoIcon size="xs" />}>
        Info
      </QelBadge>
      <QelBadge {...args} color="brand" icon={<QelShieldIcon size="xs" />}>
        Secure
      </QelBadge>
    </Row>
  ),
};

/**
 * Builds the same kind of badge from explicit parts. The icons are given no colour here, since the
 * start part passes the badge's icon token on for them.
 */
export const WithCompoundComponents: Story = {
  render: (args) => (
    <Row>
      <QelBadge {...args} color="green">
        <QelBadge.StartElement>
          <QelCheckIcon size="xs" />
        </QelBadge.StartElement>
        <QelBadge.Label>Active</QelBadge.Label>
      </QelBadge>
      <QelBadge {...args} color="red">
        <QelBadge.StartElement>
          <QelAlertCircleIcon size="xs" />
        </QelBadge.StartElement>
        <QelBadge.Label>Error</QelBadge.Label>
      </QelBadge>
    </Row>
  ),
};

export const AllColors: Story = {
  render: (args) => (
    <>
      {COLORS.map((color) => (
        <Row key={color}>
          {VARIANTS.map((variant) => (
            <QelBadge key={variant} {...args} color={color} variant={variant}>
              {color}
            </QelBadge>
          ))}
        </Row>
      ))}
    </>
  ),
};

export const Rounded: Story = {
  render: (args) => (
    <Row>
      {ROUNDED.map((rounded) => (
        <QelBadge key={rounded} {...args} rounded={rounded}>
          {rounded}
        </QelBadge>
      ))}
    </Row>
  ),
};

export const Sizes: Story = {
  render: (args) => (
    <>
      {SIZES.map((size) => (
        <SpecimenRow key={size} caption={size}>
          <QelBadge {...args} size={size}>
            Badge
          </QelBadge>
          <QelBadge {...args} size={size} rounded="pill">
            Badge
          </QelBadge>
          <QelBadge {...args} size={size} icon={<QelCheckIcon size="xs" />}>
            Badge
          </QelBadge>
        </SpecimenRow>
      ))}
    </>
  ),
};

/**
 * Seven colours, each with four sizes times two shapes, make eight rows per colour; at four badges
 * a row that is 224 badges.
 */
export const Gallery: Story = {
  render: () => (
    <>
      {COLORS.map((color) => (
        <Specimen key={color} caption={color}>
          {SIZES.flatMap((size) =>
            ROUNDED.map((rounded) => (
              <GalleryRow key={`${size}-${rounded}`} color={color} size={size} rounded={rounded} />
            )),
          )}
        </Specimen>
      ))}
    </>
  ),
};
