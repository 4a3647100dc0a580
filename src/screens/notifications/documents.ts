/*
 * Holds the GraphQL operations for the notification list and its preferences. What each mutation
 * selects decides how much its caller must change in the held list.
 */
import { gql } from '@/lib/graphQl/gql';

export { Common_GetNotificationCenterDocument as GET_NOTIFICATION_CENTER } from '@common/generated/graphql';

/**
 * `$first` limits the events in the answer, not those that are marked.
 */
export const MARK_ALL_AS_READ_MUTATION = gql(`
  mutation Common_MarkAllActivityAsRead($first: Int) {
    markAllActivityAsRead {
      activityEvents(first: $first) {
        edges {
          node {
            id
            readAt
          }
        }
      }
    }
  }
`);

/**
 * Names no events, so `clearAll` has to drop the unpinned ones from the held list itself.
 */
export const CLEAR_ALL_ACTIVITIES_MUTATION = gql(`
  mutation Common_ClearAllActivities {
    clearAllActivities {
      success
    }
  }
`);

export const MARK_ACTIVITY_AS_READ_MUTATION = gql(`
  mutation Common_MarkActivityAsRead($id: UUID!) {
    markActivityAsRead(id: $id) {
      node {
        id
        readAt
      }
    }
  }
`);

/**
 * The `id` in the answer is what the caller removes from the list.
 */
export const DISMISS_ACTIVITY_MUTATION = gql(`
  mutation Common_DismissActivity($id: ID!) {
    dismissActivity(id: $id) {
      node {
        id
        dismissedAt
      }
    }
  }
`);

export const GET_NOTIFICATION_PREFERENCE = gql(`
  query Common_GetNotificationPreference($id: String!) {
    notificationPreference(id: $id) {
      ...NotificationPreferenceFields
    }
  }
`);

export const GET_NOTIFICATION_PREFERENCES = gql(`
  query Common_GetNotificationPreferences {
    notificationPreferences {
      ...NotificationPreferenceFields
    }
  }
`);
