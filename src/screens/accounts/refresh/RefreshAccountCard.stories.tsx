/*
 * Shows the refresh card in its various states, one by one and together in a gallery. Every
 * account is made by the same helper, which fixes an id and a name and lets the overrides win, so
 * the stories differ only in what they set. The gallery has its own render function and ignores
 * the story's args, which leaves its cards without a press handler.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { ScrollView } from 'react-native';
import { fn } from 'storybook/test';
import { inView, Specimen } from '@/catalogue/specimens';
import { makeProgress } from '../shared/accounts.fixtures';
import { RefreshAccountCard } from './RefreshAccountCard';

// Without `startedAt` the steps count from when the card shows, so its picture is always of the first.
const makeAccount: typeof makeProgress = (overrides) =>
  makeProgress({ accountId: 'acc-1', accountName: 'Chase Checking ****4829', ...overrides });

/**
 * Shared by the single story and the gallery. The time is taken once, when the module loads.
 */
const skipped = makeAccount({ state: 'skipped', completedAt: new Date().toISOString() });
/**
 * The detail is a parameter because the card appends it to the status text: the stories try a
 * shorter and a longer one.
 */
const errored = (errorDetail: string) =>
  makeAccount({ state: 'errored', errorMessage: 'Connection timed out', errorDetail });

/**
 * The keys become the captions, and the cards appear in the order written here.
 */
const GALLERY = {
  Waiting: makeAccount({ state: 'waiting' }),
  'Requesting Data': makeAccount({ state: 'requesting_data' }),
  Connecting: makeAccount({ state: 'connecting' }),
  Downloading: makeAccount({ state: 'downloading' }),
  'Completed (new txns)': makeAccount({ state: 'completed', newTransactionCount: 12 }),
  'Completed (up to date)': makeAccount({ state: 'completed' }),
  Skipped: skipped,
  Errored: errored('Unable to reach institution servers'),
};

/**
 * A mock handler makes the card pressable by default. The account is an object, so it gets no
 * control.
 */
const meta = {
  component: RefreshAccountCard,
  decorators: [inView('p-gutter')],
  args: { account: makeAccount(), onPress: fn() },
  argTypes: { account: { control: false } },
} satisfies Meta<typeof RefreshAccountCard>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const CompletedWithNewTransactions: Story = {
  args: { account: makeAccount({ state: 'completed', newTransactionCount: 5 }) },
};
export const CompletedUpToDate: Story = { args: { account: makeAccount({ state: 'completed' }) } };
export const Skipped: Story = { args: { account: skipped } };
export const Errored: Story = { args: { account: errored('Unable to reach institution servers after 30s') } };
export const Gallery: Story = {
  render: () => (
    <ScrollView contentContainerClassName="gap-sm">
      {Object.entries(GALLERY).map(([label, account]) => (
        <Specimen key={label} caption={label}>
          <RefreshAccountCard account={account} />
        </Specimen>
      ))}
    </ScrollView>
  ),
};
