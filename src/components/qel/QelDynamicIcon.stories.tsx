/*
 * Shows the icons by size, color, class name and full set. Most stories draw an icon chosen by its
 * name at run time, and one uses icons imported as components of their own. The lists of names and
 * sizes come from the icon module, so an addition there appears here without an edit.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inColumn, Row, selectOf, Specimen } from '@/catalogue/specimens';
import {
  ICON_SIZES,
  QEL_ICON_NAMES,
  QelBellIcon,
  QelDynamicIcon,
  QelHomeIcon,
  QelStarIcon,
  type QelIconSize,
} from './QelIcon';
import { QelText } from './QelText';
import { QelView } from './QelView';

const COLORS = ['content.primary', 'content.secondary', 'content.success', 'content.danger', 'content.link'] as const;
/**
 * `Object.keys` is typed as plain strings, hence the cast back to the size names.
 */
const SIZES = Object.keys(ICON_SIZES) as QelIconSize[];

/**
 * `satisfies` checks the object but keeps its narrow type, from which `StoryObj` learns which args
 * the stories already have.
 */
const meta = {
  component: QelDynamicIcon,
  decorators: [inColumn('items-start')],
  args: { name: 'check', size: 24, color: 'content.primary' },
  argTypes: { name: selectOf(QEL_ICON_NAMES), size: { control: 'number' }, color: selectOf(COLORS) },
} satisfies Meta<typeof QelDynamicIcon>;

export default meta;
type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const StaticImport: Story = {
  render: () => (
    <Row>
      <QelHomeIcon size="2xl" />
      <QelStarIcon size="2xl" color="content.warning" />
      <QelBellIcon size="2xl" color="content.link" />
    </Row>
  ),
};

export const Sizes: Story = {
  render: (args) => (
    <Row className="items-end gap-default">
      {SIZES.map((size) => (
        <Specimen key={size} caption={`${size} · ${ICON_SIZES[size]}`} className="flex-col-reverse items-center">
          <QelDynamicIcon {...args} size={size} />
        </Specimen>
      ))}
    </Row>
  ),
};

/**
 * The fallback of 32 counts only while the size arg is undefined; with the args above the icons
 * are drawn at 24.
 */
export const Colors: Story = {
  render: ({ name, size = 32 }) => (
    <Row>
      {COLORS.map((color) => (
        <QelDynamicIcon key={color} name={name} size={size} color={color} />
      ))}
    </Row>
  ),
};

/**
 * `size` and `className` come after the spread args, so those two win over the controls.
 */
export const ClassName: Story = {
  render: (args) => (
    <Row>
      {['opacity-40', 'rotate-45', 'mx-lg'].map((className) => (
        <QelDynamicIcon key={className} {...args} size="2xl" className={className} />
      ))}
    </Row>
  ),
};

/**
 * These icons all get the danger color, which shows how names with several colors of their own
 * respond to the prop.
 */
export const Multicolor: Story = {
  render: () => (
    <Row className="gap-default">
      {(['google', 'google-play', 'reddit'] as const).map((name) => (
        <Specimen key={name} caption={name} className="flex-col-reverse items-center">
          <QelDynamicIcon name={name} size={40} color="content.danger" />
        </Specimen>
      ))}
    </Row>
  ),
};

export const Gallery: Story = {
  render: () => (
    <Row className="items-start">
      {QEL_ICON_NAMES.map((name) => (
        <QelView key={name} className="w-16 items-center gap-2xs">
          <QelDynamicIcon name={name} size="xl" />
          <QelText size="2xs" color="secondary" className="text-center">
            {name}
          </QelText>
        </QelView>
      ))}
    </Row>
  ),
};
