import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn, Row, Specimen } from '@/catalogue/specimens';
import { TransactionTagLabel } from './TransactionTagLabel';

const COLORS = [
  '#F97066',
  '#FD853A',
  '#FDB022',
  '#85E13A',
  '#32D583',
  '#2ED3B7',
  '#36BFFA',
  '#8098F9',
  '#B692F6',
  '#F670C7',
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
