import type { Meta, StoryObj } from '@storybook/react-native';
import { ScrollView, View } from 'react-native';
import { fn } from 'storybook/test';
import { QelText } from '@/components/qel/QelText';
import { makeProgress } from '../accounts.fixtures';
import { RefreshAccountCard } from './RefreshAccountCard';

const skipped = makeProgress({ state: 'skipped', completedAt: new Date().toISOString() });
const errored = (errorDetail: string) =>
  makeProgress({ state: 'errored', errorMessage: 'Connection timed out', errorDetail });

const GALLERY = {
  Waiting: makeProgress({ state: 'waiting' }),
  'Requesting Data': makeProgress({ state: 'requesting_data' }),
  Connecting: makeProgress({ state: 'connecting' }),
  Downloading: makeProgress({ state: 'downloading' }),
  'Completed (new txns)': makeProgress({ state: 'completed', newTransactionCount: 12 }),
  'Completed (up to date)': makeProgress({ state: 'completed' }),
  Skipped: skipped,
  Errored: errored('Unable to reach institution servers'),
};

const meta = {
  component: RefreshAccountCard,
  decorators: [
    (Story) => (
      <View className="p-gutter">
        <Story />
      </View>
    ),
  ],
  args: { account: makeProgress(), onPress: fn() },
  argTypes: { account: { control: false } },
} satisfies Meta<typeof RefreshAccountCard>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const CompletedWithNewTransactions: Story = {
  args: { account: makeProgress({ state: 'completed', newTransactionCount: 5 }) },
};
export const CompletedUpToDate: Story = { args: { account: makeProgress({ state: 'completed' }) } };
export const Skipped: Story = { args: { account: skipped } };
export const Errored: Story = { args: { account: errored('Unable to reach institution servers after 30s') } };
export const Gallery: Story = {
  render: () => (
    <ScrollView contentContainerClassName="gap-sm">
      {Object.entries(GALLERY).map(([label, account]) => (
        <View key={label} className="gap-2xs">
          <QelText size="xs" weight="medium">
            {label}
          </QelText>
          <RefreshAccountCard account={account} />
        </View>
      ))}
    </ScrollView>
  ),
};
