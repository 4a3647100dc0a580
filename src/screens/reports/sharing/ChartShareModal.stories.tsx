/*
 * Opens the share modal with a flow diagram and with three bar charts, to show how charts of
 * different shapes fit the preview. The bar data is built from short tables of amounts laid over
 * the six months of the cash flow fixtures.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { noop } from 'es-toolkit';
import { cashFlowSankey } from '@/components/charts/sankey/sankey.fixtures';
import { SankeyDiagramMobile } from '@/components/charts/sankey/SankeyDiagramMobile';
import { useSankeyChartLayout } from '@/components/charts/sankey/useSankeyChartLayout';
import { Timeframe } from '@common/generated/graphql';
import { CashFlowBarChart } from '../cashFlowTab/CashFlowBarChart';
import { SIX_MONTHS } from '../cashFlowTab/cashFlow.fixtures';
import { ReportsBarChart } from '../tabs/ReportsBarChart';
import { ChartShareModal } from './ChartShareModal';

const HALF_YEAR = 'Jan 1, 2026 – Jun 30, 2026';

/**
 * The layout comes from a hook, so the diagram has to be a component of its own before it can be
 * passed as an element. It draws nothing while there is no graph.
 */
function SankeyChart() {
  const { graph, totalWidth, diagramHeight } = useSankeyChartLayout(cashFlowSankey);
  if (!graph) return null;
  return (
    <SankeyDiagramMobile
      showAllLinks
      graph={graph}
      totalWidth={totalWidth}
      diagramHeight={diagramHeight}
      svgWidth={totalWidth}
      viewBox={{ x: 0, y: 0, width: totalWidth, height: diagramHeight }}
    />
  );
}

/**
 * Each row of amounts is a month and each column a name, in the order of names. The fixture's
 * months set the length: a missing row or cell becomes 0, and extra rows are ignored.
 */
function makeBars(names: string[], amounts: number[][]) {
  const data = SIX_MONTHS.map(({ startDate: date }, month) => ({
    date,
    total: 0,
    amounts: Object.fromEntries(names.map((name, position) => [name, amounts[month]?.[position] ?? 0])),
  }));
  // The name is both the id of a series and the key in amounts, which ties the two together.
  return { data, series: names.map((name) => ({ id: name, label: name })), timeframe: Timeframe.MONTH, onSelect: noop };
}

/**
 * The first month becomes Food & Dining 320, Shopping 180, Transportation 90 and Entertainment 60.
 */
const SPENDING = makeBars(
  ['Food & Dining', 'Shopping', 'Transportation', 'Entertainment'],
  [
    [320, 180, 90, 60],
    [410, 220, 120, 80],
    [280, 260, 110, 95],
    [350, 190, 140, 70],
    [390, 310, 100, 110],
    [420, 280, 150, 120],
  ],
);
/**
 * Dividends of 0 in every second month show how a stack looks with an empty part.
 */
const INCOME = makeBars(
  ['Paycheck', 'Interest', 'Dividends'],
  [
    [5200, 120, 80],
    [5200, 130, 0],
    [5400, 110, 240],
    [5200, 140, 0],
    [5600, 150, 320],
    [5200, 145, 0],
  ],
);

const meta = {
  component: ChartShareModal,
  parameters: { layout: 'fullscreen' },
} satisfies Meta<typeof ChartShareModal>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Sankey: Story = {
  args: {
    chart: <SankeyChart />,
    defaultTitle: 'Cash Flow • Apr 2026',
    cardTitle: 'Cash Flow',
    cardSubtitle: 'Apr 1, 2026 – Apr 30, 2026',
  },
};
export const CashFlowBar: Story = {
  args: {
    chart: <CashFlowBarChart data={SIX_MONTHS} timeframe={Timeframe.MONTH} />,
    defaultTitle: 'Cash flow • Jan – Jun 2026',
    cardTitle: 'Cash flow',
    cardSubtitle: HALF_YEAR,
  },
};
export const SpendingBar: Story = {
  args: {
    chart: <ReportsBarChart {...SPENDING} />,
    defaultTitle: 'Spending • Jan – Jun 2026',
    cardTitle: 'Spending',
    cardSubtitle: HALF_YEAR,
  },
};
export const IncomeBar: Story = {
  args: {
    chart: <ReportsBarChart {...INCOME} />,
    defaultTitle: 'Income • Jan – Jun 2026',
    cardTitle: 'Income',
    cardSubtitle: HALF_YEAR,
  },
};
