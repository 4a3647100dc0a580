/*
 * Builds notification items for previews and tests, from one complete default that each caller
 * adjusts.
 */
import { ActivityEventType, EventPriority } from '@common/generated/graphql';
import type { NotificationItem } from './centre/useNotifications';

/**
 * `fields` is spread last and so wins over each default. Without a `createdAt` of its own, an item
 * is 15 minutes old at the time of the call.
 */
export function createItem(fields: Partial<NotificationItem> = {}): NotificationItem {
  return {
    __typename: 'ActivityNode',
    id: 'activity-1',
    createdAt: new Date(Date.now() - 15 * 60_000).toISOString(),
    readAt: null,
    dismissedAt: null,
    title: '✨ Welcome',
    body: 'We just added a bunch of new dashboard widgets.',
    action: '/dashboard',
    actionLabel: null,
    secondaryUrl: null,
    eventPriority: EventPriority.INFO,
    eventType: ActivityEventType.BUDGET_EXCEEDED,
    eventData: null,
    isPinned: false,
    logo: null,
    ...fields,
  };
}

/**
 * One pinned, one unread and one read item, so `assignBands` gives each of the three bands one.
 * Their fixed times run from newest to oldest.
 */
export const SAMPLE_ITEMS = [
  createItem({
    id: 'activity-1',
    title: 'Action needed',
    body: 'Your bank connection needs to be updated.',
    actionLabel: 'Reconnect',
    isPinned: true,
    createdAt: '2025-06-21T09:30:00Z',
  }),
  createItem({
    id: 'activity-2',
    title: '📈 Net worth update',
    body: 'Your net worth increased by $1,240 this month.',
    createdAt: '2025-06-20T14:00:00Z',
  }),
  createItem({
    id: 'activity-3',
    title: '✅ Budget set',
    body: 'Your June budget is ready to review.',
    readAt: '2025-06-18T08:00:00Z',
    createdAt: '2025-06-18T08:00:00Z',
  }),
];
