/*
 * Shows the formatted number in the component catalogue. Default takes its value and options from
 * the controls, while FormatOptions ignores them and draws one row per entry of a fixed sample
 * table, with the entry's key as its caption.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inColumn, Row, selectOf } from '@/catalogue/specimens';
import { QelFormatNumber } from './QelFormatNumber';
import { QelText } from './QelText';

const SIZES = ['2xs', 'xs', 'sm', 'base', 'lg', '20', 'xl', '2xl', '3xl'] as const;
/**
 * The const assertion keeps each `style` and `notation` a literal type, which the component's
 * props need when an entry is spread into them. Percentages are given as fractions, 0.145 and not
 * 14.5.
 */
const SAMPLES = {
  currency: { value: 935.4, style: 'currency' },
  'currency (compact)': { value: 2430000, style: 'currency', notation: 'compact' },
  'currency (+sign)': { value: 1234.56, style: 'currency', signDisplay: 'always' },
  percent: { value: 0.145, style: 'percent' },
  'percent (+sign)': { value: 0.0241, style: 'percent', signDisplay: 'always' },
  decimal: { value: 1234567.89, style: 'decimal' },
} as const;

/**
 * Using `satisfies` keeps the exact args type, so a story may leave out the required `value` that
 * is supplied here.
 */
const meta = {
  component: QelFormatNumber,
  decorators: [inColumn('items-start')],
  args: { value: 935.4, style: 'currency', size: '20', weight: 'medium' },
  argTypes: {
    value: { control: 'number' },
    style: selectOf(['decimal', 'currency', 'percent']),
    notation: selectOf(['standard', 'compact']),
    signDisplay: selectOf(['auto', 'always', 'exceptZero', 'never']),
    size: selectOf(SIZES),
  },
} satisfies Meta<typeof QelFormatNumber>;

export default meta;
type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const FormatOptions: Story = {
  render: () => (
    <>
      {Object.entries(SAMPLES).map(([label, props]) => (
        <Row key={label} className="items-baseline">
          <QelText size="xs" color="secondary" className="w-36">
            {label}
          </QelText>
          <QelFormatNumber {...props} size="lg" weight="medium" />
        </Row>
      ))}
    </>
  ),
};
