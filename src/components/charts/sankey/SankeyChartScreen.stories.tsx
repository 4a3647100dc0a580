/*
 * Shows the full-screen Sankey diagram with a cash flow sample, with a business sample and with no
 * data. Each story's own args are merged over the shared ones.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withModalContext } from '@/catalogue/withModalContext';
import { businessSankey, cashFlowSankey } from './sankey.fixtures';
import { SankeyChartScreen } from './SankeyChartScreen';

const meta = {
  component: SankeyChartScreen,
  parameters: { layout: 'fullscreen' },
  decorators: [withModalContext],
  args: { ...cashFlowSankey, shareCardTitle: 'Cash Flow', shareCardSubtitle: 'Apr 1, 2026 – Apr 30, 2026' },
} satisfies Meta<typeof SankeyChartScreen>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const WithBusiness: Story = { args: businessSankey };

/**
 * A graph without links cannot be laid out, so this shows the message.
 */
export const Empty: Story = { args: { nodes: [], links: [] } };
