/*
 * Shows the screen for deleting balance snapshots with a mocked oldest date.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { mockAnswer } from '@common/mocks/answerDocument';
import { DeleteSyncedSnapshotsScreenRoute } from '../routes';
import { GET_OLDEST_DELETABLE_SYNCED_SNAPSHOT_DATE } from './documents';

/**
 * The count needs no mock for the first view: its query is skipped until a date is chosen.
 */
const meta = {
  component: DeleteSyncedSnapshotsScreenRoute,
  parameters: { layout: 'fullscreen' },
  decorators: [
    withMocks([
      mockAnswer(GET_OLDEST_DELETABLE_SYNCED_SNAPSHOT_DATE, { oldestDeletableSyncedSnapshotDate: '2022-01-01' }),
    ]),
    withModalContext,
  ],
} satisfies Meta;
export default meta;

export const Default: StoryObj = {};
