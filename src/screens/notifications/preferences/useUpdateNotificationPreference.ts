/*
 * Saves a change to one notification type and reports it to analytics. Both exported hooks run
 * through usePreferenceWrite and differ only in the function that describes a change for the
 * event: one names the channel, the other says 'all'. The change shows through an optimistic
 * response; the write then either resolves and is tracked, or fails and is reported and alerted.
 */
import { track } from '@/lib/analytics/analytics';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { isOutcomeUnknown } from '@/lib/errors/errors';
import { captureGraphQlMutationError } from '@/lib/errors/reporting';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { NotificationSettingsEventNames } from '@common/constants/analytics';
import {
  Common_UpdateNotificationPreferencesDocument,
  type UpdateNotificationPreferencesInput,
} from '@common/generated/graphql';
import type { NotificationPreference } from './groupAndSortNotifications';

type Change = Omit<UpdateNotificationPreferencesInput, 'id'>;

const CHANNELS = [
  ['emailEnabled', 'email'],
  ['pushEnabled', 'push'],
  ['inAppEnabled', 'in-app'],
] as const;

/** Which channel a change sets, and from what to what. */
function getNotificationSettingsEventValues(change: Change, before: NotificationPreference) {
  // `in` looks for the key and not its value, so a channel set to false is found too: emailEnabled
  // false gives 'email'. With several channels in a change, only the first in the list is
  // described.
  const [key, channel] = CHANNELS.find(([name]) => name in change) ?? [];
  return key && { channel, key, previousSetting: before[key], newSetting: change[key] };
}

type Describe = (
  change: Change,
  before: NotificationPreference,
) => Record<'channel' | 'previousSetting' | 'newSetting', unknown> | undefined;

const describeChannel: Describe = (change, before) => {
  // A change of amounts concerns no channel, so it is saved without an event.
  const values = 'additionalPreferences' in change ? undefined : getNotificationSettingsEventValues(change, before);
  return values && { channel: values.channel, previousSetting: values.previousSetting, newSetting: values.newSetting };
};

/**
 * Reads emailEnabled alone for the new setting, so the change must set all channels alike.
 */
const describeAll: Describe = ({ emailEnabled }) => ({
  channel: 'all',
  previousSetting: null,
  newSetting: emailEnabled,
});

function usePreferenceWrite(preference: NotificationPreference | null | undefined, page: string, describe: Describe) {
  const write = useWrite(Common_UpdateNotificationPreferencesDocument);
  return useStableCallback(async (change: Change) => {
    // Without a preference there is no id to write to, so nothing is sent and false says that
    // nothing was saved.
    if (!preference) return false;
    try {
      // The optimistic answer is the whole preference with the change laid over it, so fields that
      // aren't sent keep their values on the screen.
      await write(
        { input: { id: preference.id, ...change } },
        {
          optimisticResponse: {
            __typename: 'Mutation',
            updateNotificationPreferences: {
              __typename: 'UpdateNotificationPreferences',
              notificationPreference: { ...preference, ...change },
              errors: null,
            },
          },
        },
      );
    } catch (error) {
      captureGraphQlMutationError(error);
      alertFailedWrite(error, { title: 'Something went wrong', text: 'Please try again.' });
      // True where the write may have gone through in spite of the error, so a caller can keep the
      // new value in view.
      return isOutcomeUnknown(error);
    }
    // `preference` is the one that this call closed over, so the previous setting is right even if
    // the screen has rendered the new value since.
    const values = describe(change, preference);
    if (values) {
      track(NotificationSettingsEventNames.NotificationSettingsUpdated, { type: preference.type, ...values, page });
    }
    return true;
  });
}

/**
 * Gives a function that saves a change, which shows at once. It tells of a failure by itself, and resolves to whether the
 * change may have been saved.
 */
export const useUpdateNotificationPreference = (
  preference: NotificationPreference | null | undefined,
  analyticsEventPageName: string,
) => usePreferenceWrite(preference, analyticsEventPageName, describeChannel);

/** The same for a switch that stands for all channels at once. */
export const useUpdateAllPlatformsForNotificationPreference = (
  preference: NotificationPreference | null | undefined,
  analyticsEventPageName: string,
) => usePreferenceWrite(preference, analyticsEventPageName, describeAll);
