/*
 * Shows the share card on its named backgrounds, with and without the inner header, and with a
 * long or an empty title. A small wrapper turns plain args into the card's props, so that a
 * background can be picked by name and is resolved against the current theme.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { View } from 'react-native';
import { inColumn, selectOf, Specimen } from '@/catalogue/specimens';
import { QelText } from '@/components/qel/QelText';
import { resolveColor } from '@/theme/colors';
import { useTheme } from '@/theme/useTheme';
import { ChartShareCard } from './ChartShareCard';
import { CHART_SHARE_BACKGROUNDS } from './shareBackgrounds';

/**
 * Object.keys returns plain strings, so the cast is needed to look the names up in the table
 * again.
 */
const NAMES = Object.keys(CHART_SHARE_BACKGROUNDS) as (keyof typeof CHART_SHARE_BACKGROUNDS)[];

type Props = {
  background: (typeof NAMES)[number];
  title: string;
  withCardHeader: boolean;
};

const DATE_RANGE = 'Apr 15, 2026 – May 14, 2026';

/**
 * Stands in for a chart with a fixed size, which also gives the card its inner width.
 */
function ChartPlaceholder() {
  return (
    <View className="size-50 items-center justify-center self-center rounded-full bg-chart-fill-orange">
      <View className="size-28 items-center justify-center rounded-full bg-background-primary">
        <QelText size="xs" weight="medium" color="secondary">
          Chart slot
        </QelText>
      </View>
    </View>
  );
}

function CardRender({ background, title, withCardHeader }: Props) {
  // Without the header this is false, and spreading false adds no props. With it, the subtitle
  // repeats the title, or falls back to the date range when the title is empty.
  const header = withCardHeader && { cardTitle: 'Chart', cardSubtitle: title || DATE_RANGE };
  return (
    <ChartShareCard
      title={title}
      background={resolveColor(CHART_SHARE_BACKGROUNDS[background], useTheme())}
      chart={<ChartPlaceholder />}
      {...header}
    />
  );
}

export default {
  component: CardRender,
  decorators: [inColumn()],
  args: { background: 'gray', title: 'Spending by category', withCardHeader: true },
  argTypes: { background: selectOf(NAMES) },
} satisfies Meta<typeof CardRender>;

type Story = StoryObj<typeof CardRender>;

export const Default: Story = {};
export const NoCardHeader: Story = { args: { withCardHeader: false } };
export const LongTitle: Story = {
  args: {
    title:
      'A really long chart title that should still render nicely across the available width of the share preview card',
  },
};
/**
 * Drops the heading above the chart, while the inner header shows the date range.
 */
export const EmptyTitle: Story = { args: { title: '' } };
export const Backgrounds: Story = {
  // Passes the other args on to each card, so a new title shows on every background at once.
  render: (args) => (
    <>
      {NAMES.map((background) => (
        <Specimen key={background} caption={background}>
          <CardRender {...args} background={background} />
        </Specimen>
      ))}
    </>
  ),
};
