/*
 * Shows the avatar with a picture, with initials and with the generic icon, in all its sizes. Most
 * stories use the short form with a `name`, while `Portrait` puts the parts together by hand.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inColumn, Row, SAMPLE_PORTRAIT, selectOf, Specimen } from '@/catalogue/specimens';
import { QelAvatar } from './QelAvatar';

const SIZES = ['xs', 'sm', 'md', 'lg', 'xl', '2xl'] as const;

/**
 * The children replace what the root would draw from `name` and `src`, so the initials are written
 * out here. Without a size, the root takes "md".
 */
function Portrait({ size }: { size?: (typeof SIZES)[number] }) {
  return (
    <QelAvatar.Root size={size}>
      <QelAvatar.Image source={SAMPLE_PORTRAIT} />
      <QelAvatar.Fallback>MO</QelAvatar.Fallback>
    </QelAvatar.Root>
  );
}

const meta = {
  component: QelAvatar,
  decorators: [inColumn('items-start')],
  args: { name: 'Maya Okafor', size: 'lg' },
  argTypes: { size: selectOf(SIZES), name: { control: 'text' } },
} satisfies Meta<typeof QelAvatar>;

export default meta;
type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const WithImage: Story = { render: ({ size }) => <Portrait size={size} /> };

export const Initials: Story = { args: { name: 'Jordan Reyes' } };

/**
 * From left to right: a picture over its fallback, initials made from a name, and the icon when
 * there is no name.
 */
export const Fallbacks: Story = {
  render: ({ size }) => (
    <Row>
      <Portrait size={size} />
      <QelAvatar size={size} name="Initials Only" />
      <QelAvatar size={size} />
    </Row>
  ),
};

/**
 * The second round passes no name, which brings up the icon. `flex-col-reverse` turns the order of
 * caption and avatar around.
 */
export const Sizes: Story = {
  render: ({ name }) => (
    <>
      {[name, undefined].map((shownName) => (
        <Specimen key={shownName ?? ''} caption={shownName ? 'Initials' : 'Generic'}>
          <Row className="items-end gap-default">
            {SIZES.map((size) => (
              <Specimen key={size} caption={size} className="flex-col-reverse items-center">
                <QelAvatar size={size} name={shownName} />
              </Specimen>
            ))}
          </Row>
        </Specimen>
      ))}
    </>
  ),
};
