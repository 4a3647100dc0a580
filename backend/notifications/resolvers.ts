/*
 * Answers the schema's queries and mutations about notifications and their settings by handing the
 * request's context to `centre.ts` and `preferences.ts`. Stored rows reach the client through the
 * `ActivityNode` resolvers, which turn plain text into Markdown and take emoji and event type from
 * the type's definition. Mutations await their write before they build an answer.
 */
import type { Context } from '../frame/context.ts';
import type { Resolvers } from '../frame/feature.ts';
import { defineSharedLoader } from '../frame/loaders.ts';
import type { Row } from '../frame/tables.ts';
import type {
  MarkAllActivityAsReadMutationActivityEventsArgs,
  MutationUpdateAllNotificationPreferencesForPlatformArgs,
  MutationUpdateNotificationPreferencesArgs,
  QueryActivityEventsArgs,
} from '../generated/resolvers.ts';
import { readMe } from '../household/members.ts';
import {
  dismiss,
  dismissAll,
  findNotification,
  hasUnseen,
  listNotifications,
  markAllRead,
  markRead,
  markSeen,
} from './centre.ts';
import { toMarkdown } from './markdown.ts';
import { findPreference, listPreferences, updateChannel, updatePreference } from './preferences.ts';
import { definitionOf } from './types.ts';

type Notification = Row<'notification'>;

interface ById {
  id: string;
}

const loadHasUnseen = defineSharedLoader(hasUnseen);

export const resolvers = {
  Query: {
    activityEvent: (_: unknown, { id }: ById, context: Context) => findNotification(context, id),
    activityEvents: (_: unknown, args: QueryActivityEventsArgs, context: Context) => listNotifications(context, args),
    notificationPreference: (_: unknown, { id }: ById, context: Context) => findPreference(context, id),
    notificationPreferences: (_: unknown, __: unknown, context: Context) => listPreferences(context),
  },

  Mutation: {
    async checkActivity(_: unknown, __: unknown, context: Context) {
      // Has to come before `readMe`: the returned user can be asked for `hasNewActivity`, which
      // depends on what is still unseen.
      await markSeen(context);
      return { user: await readMe(context) };
    },
    async clearAllActivities(_: unknown, __: unknown, context: Context) {
      await dismissAll(context);
      return { success: true };
    },
    dismissActivity: async (_: unknown, { id }: ById, context: Context) => ({ node: await dismiss(context, id) }),
    markActivityAsRead: async (_: unknown, { id }: ById, context: Context) => ({ node: await markRead(context, id) }),
    async markAllActivityAsRead(_: unknown, __: unknown, context: Context) {
      await markAllRead(context);
      // Needs no data of its own, as the payload's `activityEvents` has a resolver below that
      // reads the list after the marking.
      return {};
    },
    async updateAllNotificationPreferencesForPlatform(
      _: unknown,
      { input }: MutationUpdateAllNotificationPreferencesForPlatformArgs,
      context: Context,
    ) {
      await updateChannel(context, input.platform, input.enabled);
      return { success: true };
    },
    updateNotificationPreferences: async (
      _: unknown,
      { input }: MutationUpdateNotificationPreferencesArgs,
      context: Context,
    ) => ({ notificationPreference: await updatePreference(context, input) }),
  },

  ActivityNode: {
    // The emoji is added after `toMarkdown`, so only the stored text is converted. An unpinned
    // `RecurringExpenses` gets 📅 in front, a pinned one gets nothing.
    title: ({ title, type, isPinned }: Notification) =>
      isPinned ? toMarkdown(title) : `${definitionOf(type).emoji} ${toMarkdown(title)}`,
    body: ({ body }: Notification) => toMarkdown(body),
    // Looked up by type instead of being stored with the row, so a changed definition also applies
    // to old notifications.
    eventType: ({ type }: Notification) => definitionOf(type).eventType,
    eventPriority: ({ isPinned }: Notification) => (isPinned ? 'error' : 'info'),
    // A press beside the button leads there as well.
    secondaryUrl: ({ actionLabel, action }: Notification) => actionLabel && action,
  },

  MarkAllActivityAsReadMutation: {
    // Runs once `markAllRead` has finished. Without `first` it asks for 0 entries.
    activityEvents: (_: unknown, { first }: MarkAllActivityAsReadMutationActivityEventsArgs, context: Context) =>
      listNotifications(context, { first: first ?? 0 }),
  },

  User: { hasNewActivity: ({ id }: Row<'user'>, _: unknown, context: Context) => loadHasUnseen(context, id) },
} satisfies Resolvers;
