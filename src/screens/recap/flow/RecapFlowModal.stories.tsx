/*
 * Shows the recap flow in the catalogue with its queries mocked and its recap placed straight into
 * the store. The consent and recap answers are shared by both stories; what differs is whether a
 * recap has been received before drawing.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { receiveRecap, resetRecap } from '@/state/recap/slice';
import { getStore } from '@/state/storeRef';
import { Mobile_HasWeeklyRecapDocument as HAS_RECAP } from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import { makeRecap } from '../recap.fixtures';
import { RecapFlowModalRoute } from '../routes';
import { GET_RECAP_CONSENT } from './RecapFlowModal';

/**
 * Both the date and the switch are needed, or the modal would stop at the opt-in card or the
 * switched-off notice.
 */
const consented = mockAnswer(GET_RECAP_CONSENT, {
  me: { id: 'ada', profile: { id: 'ada', aiAssistantOptedInAt: '2026-01-01T12:00:00Z' } },
  householdPreferences: { aiAssistantEnabled: true },
});

const meta = {
  component: RecapFlowModalRoute,
  args: { source: 'storybook', onFollowUpPressed: fn() },
  decorators: [withMocks([consented, mockAnswer(HAS_RECAP, { hasRecap: true })]), withModalContext],
  // The inner function is the cleanup that Storybook runs after a story, so a recap left in the
  // shared store can't leak into the next one.
  beforeEach: () => () => void getStore().dispatch(resetRecap()),
} satisfies Meta<typeof RecapFlowModalRoute>;
export default meta;

type Story = StoryObj<typeof meta>;

/**
 * `void` keeps the result of the dispatch from being returned, as Storybook would take a returned
 * function for a cleanup.
 */
export const Ready: Story = { beforeEach: () => void getStore().dispatch(receiveRecap(makeRecap())) };
/** Its sparkles turn, and its words change. */
export const Loading: Story = { parameters: { visualDiff: false } };
