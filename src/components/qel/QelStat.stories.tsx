/*
 * Shows the stat in the catalogue in both ways it can be built. The default story and the gallery
 * pass plain props, and the composed story assembles the parts by hand, with formatted numbers,
 * indicators and a unit.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inColumn, selectOf } from '@/catalogue/specimens';
import { QelFormatNumber } from './QelFormatNumber';
import { QelStat } from './QelStat';

const VARIANTS = ['success', 'danger', 'neutral'] as const;

const meta = {
  component: QelStat,
  decorators: [inColumn('w-60')],
  args: { variant: 'neutral', value: '$12,345.67', label: 'Net worth' },
  argTypes: {
    variant: selectOf(VARIANTS),
    value: { control: 'text' },
    label: { control: 'text' },
    helpText: { control: 'text' },
  },
} satisfies Meta<typeof QelStat>;

export default meta;
/**
 * Taking the type from `meta` itself lets Storybook see which args are already supplied there, so
 * a story may be an empty object.
 */
type Story = StoryObj<typeof meta>;

export const Default: Story = {};

/**
 * The sign in the text is chosen here by hand; the variant only colours the value.
 */
export const Gallery: Story = {
  render: () => (
    <>
      {VARIANTS.map((variant) => (
        <QelStat
          key={variant}
          variant={variant}
          value={variant === 'danger' ? '-$1,234.56' : '+$1,234.56'}
          label={variant}
        />
      ))}
    </>
  ),
};

/**
 * The first two values hold a single element, which `ValueText` clones with its own styling. The
 * third holds text and a unit, so it is wrapped in a text instead. The explicit `{' '}` is needed
 * because JSX drops a space that falls at a line break.
 */
export const Composed: Story = {
  render: () => (
    <>
      <QelStat.Root variant="success">
        <QelStat.ValueText>
          <QelFormatNumber value={0.0241} style="percent" signDisplay="always" />
        </QelStat.ValueText>
        <QelStat.Label>Today's change</QelStat.Label>
        <QelStat.HelpText>
          <QelStat.UpIndicator />
          <QelFormatNumber
            value={1240.18}
            style="currency"
            signDisplay="always"
            size="xs"
            weight="medium"
            color="secondary"
          />{' '}
          since open
        </QelStat.HelpText>
      </QelStat.Root>
      <QelStat.Root variant="danger">
        <QelStat.ValueText>
          <QelFormatNumber value={-842.5} style="currency" />
        </QelStat.ValueText>
        <QelStat.Label>Spending</QelStat.Label>
        <QelStat.HelpText>
          <QelStat.DownIndicator />
          12% over budget
        </QelStat.HelpText>
      </QelStat.Root>
      <QelStat.Root>
        <QelStat.ValueText>
          7.5<QelStat.ValueUnit>hrs</QelStat.ValueUnit>
        </QelStat.ValueText>
        <QelStat.Label>Sleep</QelStat.Label>
      </QelStat.Root>
    </>
  ),
};
