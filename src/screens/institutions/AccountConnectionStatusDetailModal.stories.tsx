/*
 * Shows the connection status modal in the catalogue, inside a modal context. The stories share
 * the arguments in `meta` and override only what they are about.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withModalContext } from '@/catalogue/withModalContext';
import { sampleMetrics, sampleNotice } from './institutions.fixtures';
import { AccountConnectionStatusDetailModalRoute } from './routes';

const meta = {
  component: AccountConnectionStatusDetailModalRoute,
  parameters: { layout: 'fullscreen' },
  decorators: [withModalContext],
  args: { dataProviderDisplay: 'Plaid', healthMetrics: sampleMetrics({ success: 3, longevity: 4, updates: 2 }) },
} satisfies Meta<typeof AccountConnectionStatusDetailModalRoute>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const MixedScores: Story = {
  args: { dataProviderDisplay: 'MX', healthMetrics: sampleMetrics({ success: 1, longevity: 3, updates: 4 }) },
};
/**
 * Null metrics keep all three rows, each saying that data is not available.
 */
export const NoMetrics: Story = { args: { healthMetrics: null } };
/**
 * Keeps the shared metrics and adds the card for reported issues.
 */
export const WithNotice: Story = { args: { dataProviderDisplay: 'Finicity', activeNotice: sampleNotice() } };
