/*
 * Shows the recap card in three states. The card reads from the store whether a recap is being
 * made, so isLoading becomes a store action before the story is drawn, while shouldUseMockData
 * goes in as a prop.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { resetRecap, startRecapGeneration } from '@/state/recap/slice';
import { getStore } from '@/state/storeRef';
import { RecapDashboardCard } from './RecapDashboardCard';

interface Args {
  shouldUseMockData: boolean;
  /** Not of the card: a recap is being made. */
  isLoading: boolean;
}

const meta = {
  component: RecapDashboardCard,
  args: { shouldUseMockData: false, isLoading: false },
  decorators: [inView('bg-background-page p-md')],
  render: ({ shouldUseMockData }) => <RecapDashboardCard shouldUseMockData={shouldUseMockData} />,
  beforeEach({ args: { isLoading } }) {
    const { dispatch } = getStore();
    dispatch(isLoading ? startRecapGeneration({ startDate: '2026-06-08', endDate: '2026-06-14' }) : resetRecap());
    // The store outlives the story, so the recap state is put back for whatever is shown next.
    return () => void dispatch(resetRecap());
  },
} satisfies Meta<Args>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const Loading: Story = { args: { isLoading: true } };
export const EmptyState: Story = { args: { shouldUseMockData: true } };
