/*
 * Renders the refresh toast against a seeded store and a mocked operation query, so its states can
 * be seen without a server. GalleryItem is the shared harness: it seeds the active operation id,
 * the account order and the rate limit flag, then answers the toast's poll with the counts asked
 * for. The id in the seed and the id in the answer have to be the same, because
 * useForceRefreshOperation drops an operation whose id differs from the active one. One story
 * places the toast over a scrolling account list, the other lists its states side by side.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { useMemo } from 'react';
import { ScrollView, View } from 'react-native';
import { ForceRefreshOperationState } from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import { StoryStoreProvider } from '@/catalogue/StoryStoreProvider';
import { Specimen } from '@/catalogue/specimens';
import { StorybookMockedProvider } from '@/catalogue/StorybookMockedProvider';
import { QelText } from '@/components/qel/QelText';
import {
  setActiveForceRefreshOperationId,
  setForceRefreshOrderedAccounts,
  setForceRefreshRateLimitError,
} from '@/state/persistentUi/slice';
import { makeProgress } from '../shared/accounts.fixtures';
import { FORCE_REFRESH_OPERATION_QUERY } from '../shared/refresh/documents';
import { RefreshProgressToast } from './RefreshProgressToast';

const OPERATION_ID = 'op-story-1';

const ROWS = [
  { title: 'Joint Checking', subtitle: 'Checking', amount: '$8,412.37' },
  { title: 'Rainy Day Savings', subtitle: 'Savings', amount: '$31,260.18' },
  { title: 'Travel Card', subtitle: 'Credit Card', amount: '$742.09' },
  { title: 'Joint Brokerage', subtitle: 'Brokerage', amount: '$64,120.55' },
];

/**
 * The title doubles as the id, so titles in ROWS must stay unique for progress to be matched to
 * the right account.
 */
const ACCOUNTS = ROWS.map(({ title }) => ({
  id: title,
  displayName: title,
  institutionLogoUrl: null,
  dataProvider: null,
}));

interface Entry {
  operationState?: ForceRefreshOperationState;
  completedCount?: number;
  isRateLimitError?: boolean;
}

/**
 * The first completedCount accounts are marked completed with 3 new transactions each. With 3 of
 * the 4 accounts, indexes 0 to 2 are completed and the last keeps the defaults of makeProgress,
 * since spreading false adds nothing.
 */
const getMocks = (state: ForceRefreshOperationState, completedCount: number) => [
  mockAnswer(FORCE_REFRESH_OPERATION_QUERY, {
    forceRefreshOperation: {
      id: OPERATION_ID,
      state,
      completedAccountCount: completedCount,
      totalAccountCount: ACCOUNTS.length,
      accounts: ACCOUNTS.map(({ id }, index) =>
        makeProgress({ accountId: id, ...(index < completedCount && { state: 'completed', newTransactionCount: 3 }) }),
      ),
    },
  }),
];

/**
 * The toast gets no onDismiss, so its own timers call nothing and a completed or rate limited
 * specimen stays on display.
 */
function GalleryItem({ operationState = 'in_progress', completedCount = 1, isRateLimitError = false }: Entry) {
  const mocks = useMemo(() => getMocks(operationState, completedCount), [operationState, completedCount]);
  // Memoized so that a rerender passes the same seed array; it is rebuilt only when the rate limit
  // flag changes.
  const seed = useMemo(
    () => [
      setActiveForceRefreshOperationId(OPERATION_ID),
      setForceRefreshOrderedAccounts(ACCOUNTS),
      setForceRefreshRateLimitError(isRateLimitError),
    ],
    [isRateLimitError],
  );
  return (
    <StoryStoreProvider seed={seed}>
      <StorybookMockedProvider mocks={mocks}>
        <RefreshProgressToast />
      </StorybookMockedProvider>
    </StoryStoreProvider>
  );
}

/**
 * Entries leave out what the GalleryItem defaults cover. 'Rate limit' still has an operation in
 * progress with 1 account done, but the toast lets the flag win over progress.
 */
const GALLERY: Record<string, Entry> = {
  Starting: { completedCount: 0 },
  'In progress': { completedCount: 3 },
  Completed: { operationState: ForceRefreshOperationState.COMPLETED, completedCount: ACCOUNTS.length },
  'Rate limit': { isRateLimitError: true },
};

const meta = { component: RefreshProgressToast } satisfies Meta<typeof RefreshProgressToast>;
export default meta;

type Story = StoryObj<typeof meta>;

/**
 * The rows are repeated three times, 12 in all, to give the list length behind the toast. Titles
 * therefore occur more than once, which is why the index serves as key here.
 */
export const OverAppContent: Story = {
  render: () => (
    <View className="h-[640px] w-full overflow-hidden rounded-md bg-background-page">
      <ScrollView contentContainerClassName="gap-xs p-gutter">
        {[...ROWS, ...ROWS, ...ROWS].map(({ title, subtitle, amount }, index) => (
          <View key={index} className="flex-row items-center gap-sm rounded-lg bg-background-secondary p-sm">
            <View className="size-6 rounded-full bg-background-brand" />
            <View className="flex-1">
              <QelText size="sm" weight="medium">
                {title}
              </QelText>
              <QelText size="xs" color="secondary">
                {subtitle}
              </QelText>
            </View>
            <QelText size="sm" weight="medium">
              {amount}
            </QelText>
          </View>
        ))}
      </ScrollView>
      <View className="absolute inset-x-gutter bottom-gutter">
        <GalleryItem />
      </View>
    </View>
  ),
};

export const Gallery: Story = {
  render: () => (
    <ScrollView contentContainerClassName="gap-default p-gutter">
      {Object.entries(GALLERY).map(([label, entry]) => (
        <Specimen key={label} caption={label}>
          <GalleryItem {...entry} />
        </Specimen>
      ))}
    </ScrollView>
  ),
};
