/*
 * Draws the spinner for the component catalogue, first alone and then across its sizes and
 * colours. The two option arrays feed both the select controls and the loops of the stories. A
 * story that loops over one option takes the other from the controls, while the gallery crosses
 * both and reads no control.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { Caption, Specimen, inColumn, Row, selectOf } from '@/catalogue/specimens';
import { cn } from '@/theme/classNames';
import { QelSpinner } from './QelSpinner';
import { QelView } from './QelView';

/**
 * The literal types matter: widened to `string`, a mapped entry would no longer fit the `size`
 * prop.
 */
const SIZES = ['2xs', 'xs', 'sm', 'md', 'lg', 'xl', '2xl'] as const;
const COLORS = ['blue', 'neutral', 'inverse'] as const;

const meta: Meta<typeof QelSpinner> = {
  component: QelSpinner,
  decorators: [inColumn('items-start')],
  argTypes: { size: selectOf(SIZES), color: selectOf(COLORS) },
};
export default meta;

type Story = StoryObj<typeof QelSpinner>;

export const Default: Story = { args: { size: 'xl', color: 'blue' } };

export const Sizes: Story = {
  render: ({ color }) => (
    <Row className="items-end gap-default">
      {SIZES.map((size) => (
        <QelView key={size} className="items-center gap-xs">
          <QelSpinner size={size} color={color} />
          <Caption>{size}</Caption>
        </QelView>
      ))}
    </Row>
  ),
};

export const Colors: Story = {
  // The inverse spinner is inked with a background colour, so it gets a brand backdrop and a white
  // caption to stay visible.
  render: ({ size }) => (
    <Row>
      {COLORS.map((color) => (
        <QelView
          key={color}
          className={cn('items-center gap-xs rounded-md p-default', color === 'inverse' && 'bg-background-brand')}
        >
          <QelSpinner size={size} color={color} />
          <Caption className={cn(color === 'inverse' && 'text-content-white')}>{color}</Caption>
        </QelView>
      ))}
    </Row>
  ),
};

export const Gallery: Story = {
  render: () => (
    <>
      {COLORS.map((color) => (
        <Specimen key={color} caption={color}>
          <Row className={cn('gap-default rounded-md p-sm', color === 'inverse' && 'bg-background-brand')}>
            {SIZES.map((size) => (
              <QelSpinner key={size} size={size} color={color} />
            ))}
          </Row>
        </Specimen>
      ))}
    </>
  ),
};
