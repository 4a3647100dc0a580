/*
 * Shows the tag label in the catalogue: by default, small, disabled, and in a gallery of ten
 * colours at both sizes. The first three stories build on the shared args in `meta`, while the
 * gallery renders labels of its own.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn, Row, Specimen } from '@/catalogue/specimens';
import { TransactionTagLabel } from './TransactionTagLabel';

const COLORS = [
  '#F97066',
  '#FDB022',
  '#FAC515',
  '#66C61C',
  '#12B76A',
  '#15B79E',
  '#36BFFA',
  '#6172F3',
  '#875BF7',
  '#D444F1',
];

const meta = {
  component: TransactionTagLabel,
  args: { name: 'Vacation', color: '#F97066', small: false, disabled: false, onPress: fn() },
  decorators: [inColumn('items-start gap-sm')],
} satisfies Meta<typeof TransactionTagLabel>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const Small: Story = { args: { small: true } };
export const Disabled: Story = { args: { disabled: true } };

export const Gallery: Story = {
  // Takes no args, so these labels have no `onPress` and come out as plain views. A name is cut
  // from its colour: '#F97066' gives 'tag F97'.
  render: () => (
    <>
      {['default', 'small'].map((size) => (
        <Specimen key={size} caption={size}>
          <Row>
            {COLORS.map((color) => (
              <TransactionTagLabel
                key={color}
                name={`tag ${color.slice(1, 4)}`}
                color={color}
                small={size === 'small'}
              />
            ))}
          </Row>
        </Specimen>
      ))}
    </>
  ),
};
