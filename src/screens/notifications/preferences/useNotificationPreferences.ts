/*
 * Fetches the notification types for the screens that list them, and drops the milestone type
 * unless its experience is enabled. The error and refetch go out beside the list, so a screen can
 * offer a retry.
 */
import { useMemo } from 'react';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useReloadOn } from '@/navigation/useReloadOn';
import { GET_NOTIFICATION_PREFERENCES } from '../documents';
import { MILESTONE_NOTIFICATION_TYPE, useIsMilestoneExperienceEnabled } from '../useIsMilestoneExperienceEnabled';

/** The types that the member can hear of; undefined while they load. */
export function useNotificationPreferences() {
  const { isEnabled: hasMilestones } = useIsMilestoneExperienceEnabled();
  const { data, error, refetch } = useQuery(GET_NOTIFICATION_PREFERENCES);
  useReloadOn(['notifications'], refetch);

  // The filtered array stays the same object between renders until the data or the flag changes.
  const preferences = useMemo(
    () => data?.notificationPreferences.filter(({ type }) => hasMilestones || type !== MILESTONE_NOTIFICATION_TYPE),
    [data, hasMilestones],
  );
  return { preferences, error, refetch };
}
