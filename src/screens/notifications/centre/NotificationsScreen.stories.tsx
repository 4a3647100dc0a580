/*
 * Shows the whole notification centre, once with the sample items and once empty. Each story mocks
 * the list query and the mutation that the screen sends when it opens.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { Common_CheckActivityMutationDocument } from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import { GET_NOTIFICATION_CENTER } from '../documents';
import { SAMPLE_ITEMS } from '../notifications.fixtures';
import { NotificationsScreenRoute } from '../routes';
import type { NotificationItem } from './useNotifications';

/**
 * Wraps the items as edges of a single page. With no next page and no cursor, scrolling has
 * nothing more to ask for.
 */
const withItems = (items: NotificationItem[]) =>
  withMocks([
    mockAnswer(GET_NOTIFICATION_CENTER, {
      activityEvents: { pageInfo: { hasNextPage: false, endCursor: null }, edges: items.map((node) => ({ node })) },
    }),
    mockAnswer(Common_CheckActivityMutationDocument),
  ]);

/**
 * The route is drawn rather than the bare screen, inside a modal context.
 */
const meta = {
  component: NotificationsScreenRoute,
  parameters: { layout: 'fullscreen' },
  decorators: [withModalContext],
} satisfies Meta;
export default meta;

export const Default: StoryObj = { decorators: [withItems(SAMPLE_ITEMS)] };
export const Empty: StoryObj = { decorators: [withItems([])] };
