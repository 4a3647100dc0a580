/*
 * Shows the bar chart with four made-up series by month: plain, with a bar or a segment selected,
 * empty, and as a preview with or without amounts.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { onCard } from '@/catalogue/onCard';
import { Timeframe } from '@common/generated/graphql';
import { noisySeries } from '@common/lib/random';
import { inPreview } from '../sharing/preview.fixtures';
import { ReportsBarChart } from './ReportsBarChart';

/**
 * The label doubles as the id, so `amounts` and a selection's `seriesId` use the same words.
 */
const SERIES = ['Mortgage', 'Groceries', 'Restaurants', 'Shopping'].map((label) => ({ id: label, label }));

const DATA = noisySeries(9, 2026, (index, random) => {
  // The base falls by 200 per series: Groceries, at position 1, gets 700, and a random 0.5 makes
  // that 770.
  const amounts = Object.fromEntries(
    SERIES.map(({ id }, position) => [id, Math.round((900 - 200 * position) * (0.6 + random()))]),
  );
  // The literal 0 suits single-digit months only, hence nine rows.
  return { date: `2026-0${index + 1}-01`, total: 0, amounts };
});

const meta = {
  component: ReportsBarChart,
  decorators: [onCard],
  args: { data: DATA, series: SERIES, timeframe: Timeframe.MONTH, onSelect: fn() },
} satisfies Meta<typeof ReportsBarChart>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const BarSelected: Story = { args: { selection: { date: '2026-08-01' } } };
export const SegmentSelected: Story = { args: { selection: { date: '2026-08-01', seriesId: 'Groceries' } } };
export const Empty: Story = { args: { data: [], series: [] } };
export const Preview: Story = { decorators: [inPreview()] };
export const PreviewHideAmounts: Story = { decorators: [inPreview(true)] };
