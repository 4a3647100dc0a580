/*
 * Shows the breakdown of expenses in the catalogue, once with entries and once without; both
 * stories share the same arguments, and the empty one replaces only the entries.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { QelEmpty } from '@/components/qel/QelEmpty';
import { CashFlowBreakdown } from './CashFlowBreakdown';

/**
 * Includes a name too long for its row and a negative value, the cases most likely to upset the
 * layout.
 */
const SPENT = [
  { id: '1', name: 'Groceries', icon: '🍏', value: 840 },
  { id: '2', name: 'Mortgage', icon: '🏠', value: 2140 },
  { id: '3', name: 'A category with a name that is longer than its row', icon: '🎻', value: 310 },
  { id: '4', name: 'Clothing', icon: '👕', value: -45 },
].map((entry) => ({ ...entry, type: 'expense' as const }));

const meta = {
  component: CashFlowBreakdown,
  decorators: [inView('bg-background-primary py-md')],
  args: {
    entries: SPENT,
    groupKey: 'category',
    filters: { startDate: '2026-01-01', endDate: '2026-01-31' },
    empty: <QelEmpty title="No expenses" />,
  },
} satisfies Meta<typeof CashFlowBreakdown>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Expenses: Story = {};
/**
 * With no entries, the element passed as `empty` has its turn.
 */
export const Empty: Story = { args: { entries: [] } };
