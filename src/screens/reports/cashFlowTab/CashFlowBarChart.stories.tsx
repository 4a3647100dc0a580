/*
 * Catalogue entries for the bar chart, in its interactive form and as the preview used for
 * sharing. All start from the same six months of data and override only what they are about.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { onCard } from '@/catalogue/onCard';
import { selectOf } from '@/catalogue/specimens';
import { Timeframe } from '@common/generated/graphql';
import { inPreview } from '../sharing/preview.fixtures';
import { EIGHTEEN_MONTHS, LOSING_MONTHS, SIX_MONTHS } from './cashFlow.fixtures';
import { CashFlowBarChart } from './CashFlowBarChart';

/**
 * These args are merged into those of each story, so a story that sets `data` still gets the
 * timeframe and the titles.
 */
const meta = {
  component: CashFlowBarChart,
  decorators: [onCard],
  args: {
    data: SIX_MONTHS,
    timeframe: Timeframe.MONTH,
    onChangeActiveDate: fn(),
    shareCardTitle: 'Cash flow',
    shareCardSubtitle: 'Jan 1, 2026 – Jun 30, 2026',
    shareDefaultTitle: 'Cash flow',
  },
  argTypes: { timeframe: selectOf(Object.values(Timeframe)) },
} satisfies Meta<typeof CashFlowBarChart>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
/**
 * The data is still there, but the loading state takes precedence over it.
 */
export const Loading: Story = { args: { isLoading: true } };
/**
 * The date is fixed by the args, so pressing a bar calls the mock without moving the choice.
 */
export const ActiveDate: Story = { args: { activeDate: '2026-05-01' } };
export const Preview: Story = { decorators: [inPreview()] };
export const PreviewHideAmounts: Story = { decorators: [inPreview(true)] };
export const PreviewNegativeNet: Story = { args: { data: LOSING_MONTHS }, decorators: [inPreview()] };
export const PreviewManyMonths: Story = { args: { data: EIGHTEEN_MONTHS }, decorators: [inPreview()] };
