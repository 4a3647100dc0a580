/*
 * Shows the net worth chart in the catalogue with made-up balances. Each series becomes one
 * snapshot per month, all ending in the same month, and the stories differ only in how many series
 * and months they pass.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { withModalContext } from '@/catalogue/withModalContext';
import { mockNetWorthChartBlock, mockSnapshotByType } from '@common/mocks/factories';
import { parseISODate, toISODate } from '@common/lib/dates';
import { NetWorthChartBlock } from './NetWorthChartBlock';

/**
 * Series are counted back from here, so 12 months run from July 2025 to June 2026.
 */
const LAST_MONTH = parseISODate('2026-06-01');

type Series = [accountType: string, start: number, step: number];

/** Balances that change by the same step each month. */
const makeBlockData = (series: Series[], length = 12) =>
  mockNetWorthChartBlock({
    snapshotsByAccountType: series.flatMap(([accountType, start, step]) =>
      Array.from({ length }, (_, index) =>
        mockSnapshotByType({
          accountType,
          month: toISODate(LAST_MONTH.minus({ months: length - 1 - index })),
          balance: start + step * index,
        }),
      ),
    ),
  });

/**
 * The depository balance goes from 8000 to 8000 + 350 * 11 = 11,850. Debts are negative: a step of
 * -120 lets the card's debt grow, while 900 pays the mortgage down.
 */
const meta = {
  component: NetWorthChartBlock,
  decorators: [inView('h-90'), withModalContext],
  args: {
    index: 0,
    data: makeBlockData([
      ['depository', 8000, 350],
      ['brokerage', 24_000, 1200],
      ['real_estate', 410_000, 1500],
      ['credit_card', -3200, -120],
      ['mortgage', -320_000, 900],
    ]),
  },
} satisfies Meta<typeof NetWorthChartBlock>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const SingleAccountType: Story = { args: { data: makeBlockData([['depository', 12_000, 800]]) } };
/**
 * Two months only, May and June 2026, with depository balances of 5000 and 6500.
 */
export const SparseData: Story = {
  args: {
    data: makeBlockData(
      [
        ['depository', 5000, 1500],
        ['brokerage', 9000, 2000],
      ],
      2,
    ),
  },
};
