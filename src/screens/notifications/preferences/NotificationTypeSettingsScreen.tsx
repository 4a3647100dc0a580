/*
 * Loads one notification type by its id and lets a member set its channels and, where it has them,
 * its amounts. The preference from the query is handed down to the rows, which save through
 * useUpdateNotificationPreference. The rows keep no state of their own: a switch shows what the
 * preference says, so it moves when the query's data does. The skeleton stands in until there is a
 * preference.
 */
import { View } from 'react-native';
import { RowGroup } from '@/components/forms/RowGroup';
import { ToggleRow } from '@/components/forms/ToggleRow';
import { Screen } from '@/components/kit/layout/Screen';
import { Icon } from '@/components/kit/media/Icon';
import { MailboxLink } from '@/components/pages/MailboxLink';
import { PageBody } from '@/components/pages/PageBody';
import { PageSkeleton } from '@/components/pages/PageSkeleton';
import { DemoHouseholdOverlay } from '@/components/privacy/DemoHouseholdOverlay';
import { QelText } from '@/components/qel/QelText';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { settings } from '@/lib/settings';
import { GET_NOTIFICATION_PREFERENCE } from '../documents';
import { CHANNELS, hasAmounts } from './channels';
import type { NotificationPreference } from './groupAndSortNotifications';
import { NotificationAdditionalPreferencesForm } from './NotificationAdditionalPreferencesForm';
import { useUpdateNotificationPreference } from './useUpdateNotificationPreference';

/**
 * One switch for each entry of CHANNELS, in that order. A field has three values to tell apart:
 * true is on, false is off but can be switched, and null is off and disabled. A press sends its
 * own field alone, turned round: with emailEnabled true, update gets emailEnabled false and no
 * other key.
 */
function ChannelRows({ preference }: { preference: NotificationPreference }) {
  const update = useUpdateNotificationPreference(preference, 'notification_settings');
  return CHANNELS.map(({ field, label, icon }) => (
    <ToggleRow
      key={field}
      toggleComponent="switch"
      title={label}
      icon={
        <View className="size-8 items-center justify-center rounded-sm bg-background-secondary">
          <Icon name={icon} size={16} />
        </View>
      }
      isChecked={preference[field] === true}
      // The type isn't sent there at all.
      disabled={preference[field] === null}
      onPress={() => void update({ [field]: !preference[field] })}
    />
  ));
}

export function NotificationTypeSettingsScreen({ id }: { id: string }) {
  const { data, error, refetch } = useQuery(GET_NOTIFICATION_PREFERENCE, { variables: { id } });
  const preference = data?.notificationPreference;
  // An error is passed on only while there is no preference, so one that comes beside loaded data
  // doesn't replace the page. An answer without a preference counts as an error too: `data` is
  // then set and takes the place of the missing `error`. During the first load both are empty, and
  // the skeleton shows.
  const { screenError } = useScreenRetry({ error: !preference && (error ?? data), retryFn: refetch });

  return (
    <Screen screenError={screenError}>
      <DemoHouseholdOverlay>
        {preference ? (
          <PageBody>
            <RowGroup title="Description">
              <View className="gap-2xs border-b border-divider-primary px-xl py-lg">
                <QelText weight="medium">{preference.title}</QelText>
                <QelText size="sm" color="secondary">
                  {preference.description}
                </QelText>
              </View>
              {hasAmounts(preference) && <NotificationAdditionalPreferencesForm preference={preference} />}
            </RowGroup>
            <RowGroup title="Where you receive this notification">
              <ChannelRows preference={preference} />
            </RowGroup>
            {!settings.isPushOn && (
              <View className="gap-xs px-default">
                <QelText size="sm" color="secondary" className="text-center">
                  Push is a stand-in here: its messages are in your household server’s mailbox.
                </QelText>
                <MailboxLink />
              </View>
            )}
          </PageBody>
        ) : (
          <PageSkeleton shape="groups" />
        )}
      </DemoHouseholdOverlay>
    </Screen>
  );
}
