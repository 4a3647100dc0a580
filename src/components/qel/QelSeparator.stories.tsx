/*
 * Shows the separator in the catalogue, in both directions and each color, along with the ways to
 * adjust it through classes.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inColumn, selectOf, Specimen } from '@/catalogue/specimens';
import { QelSeparator } from './QelSeparator';
import { QelText } from './QelText';
import { QelView } from './QelView';

/**
 * `satisfies` checks the object without widening it, so the stories' type below still knows
 * exactly which props are set here.
 */
const meta = {
  component: QelSeparator,
  decorators: [inColumn('bg-background-primary')],
  argTypes: {
    orientation: selectOf(['horizontal', 'vertical']),
    color: selectOf(['primary', 'secondary', 'tertiary']),
  },
} satisfies Meta<typeof QelSeparator>;

export default meta;
type Story = StoryObj<typeof meta>;

export const Default: Story = { args: { orientation: 'horizontal' } };

/**
 * The two vertical examples show the two ways to get a height. In the first the row is fixed at
 * `h-16` and the line stretches to fill it; in the second the row has no height of its own, so the
 * line brings `h-6`. In the last example the line runs behind the text at half height, and the
 * text's background, the same color as the column's, covers the line to leave a gap around the
 * word.
 */
export const Gallery: Story = {
  render: () => (
    <>
      <Specimen caption="Horizontal (default)">
        <QelSeparator />
      </Specimen>
      <Specimen caption="Vertical (stretch in fixed-height row)">
        <QelView className="h-16 flex-row items-center gap-sm">
          <QelText size="sm">Left</QelText>
          <QelSeparator orientation="vertical" />
          <QelText size="sm">Right</QelText>
        </QelView>
      </Specimen>
      <Specimen caption="Vertical (fixed height via className)">
        <QelView className="flex-row items-center gap-sm">
          <QelText size="sm">Left</QelText>
          <QelSeparator orientation="vertical" color="secondary" className="h-6" />
          <QelText size="sm">Right</QelText>
        </QelView>
      </Specimen>
      <Specimen caption="Secondary">
        <QelSeparator color="secondary" />
      </Specimen>
      <Specimen caption="Tertiary">
        <QelSeparator color="tertiary" />
      </Specimen>
      <Specimen caption="Custom color (via className)">
        <QelSeparator className="bg-content-danger" />
      </Specimen>
      <Specimen caption="With text">
        <QelView className="items-center">
          <QelSeparator className="absolute top-1/2 -translate-y-1/2" />
          <QelText size="sm" className="z-1 bg-background-primary px-xs">
            OR
          </QelText>
        </QelView>
      </Specimen>
    </>
  ),
};
