/*
 * Lists the notification types by group, each with pills for the channels it uses, and opens a
 * type's own settings on a press. The preferences come from `useNotificationPreferences` and pass
 * through `groupAndSortNotifications` before they are drawn. Until they are there a skeleton takes
 * their place, and the whole content sits inside the overlay for demo households.
 */
import { View } from 'react-native';
import { Screen } from '@/components/kit/layout/Screen';
import { SectionV2, SectionV2Content, SectionV2Header, SectionV2Title } from '@/components/kit/layout/SectionV2';
import { SegwayLinkV2 } from '@/components/kit/lists/SegwayLinkV2';
import { Icon, type IconName } from '@/components/kit/media/Icon';
import { Text } from '@/components/kit/text/Text';
import { PageBody } from '@/components/pages/PageBody';
import { PageSkeleton } from '@/components/pages/PageSkeleton';
import { DemoHouseholdOverlay } from '@/components/privacy/DemoHouseholdOverlay';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import { TEST_IDS } from '@common/constants/testIds';
import { NotificationTypeSettingsScreenRoute } from '../routes';
import { CHANNELS, isNotificationEnabled } from './channels';
import { groupAndSortNotifications, type NotificationPreference } from './groupAndSortNotifications';
import { useNotificationPreferences } from './useNotificationPreferences';

/**
 * `disabled` only mutes the colour, of icon and label alike; the pill has no press handler in
 * either state.
 */
function ChannelPill({ label, icon, disabled }: { label: string; icon: IconName; disabled?: boolean }) {
  const color = disabled ? 'content.secondary' : 'content.primary';
  return (
    <View className="flex-row items-center gap-2xs rounded-pill bg-background-secondary px-sm py-xs">
      <Icon name={icon} size={12} color={color} />
      <Text size="xsmall" color={color}>
        {label}
      </Text>
    </View>
  );
}

/**
 * `isNotificationEnabled` decides first. If it gives true, each channel whose `field` is set on
 * the preference gets a pill, so one with just `emailEnabled` false shows its other channels.
 * Otherwise a single 'Disabled' pill stands in, and the row doesn't end up without any.
 */
function ChannelPills({ preference }: { preference: NotificationPreference }) {
  return (
    <View className="flex-row flex-wrap gap-2xs">
      {isNotificationEnabled(preference) ? (
        CHANNELS.filter(({ field }) => preference[field]).map(({ label, icon }) => (
          <ChannelPill key={label} label={label} icon={icon} />
        ))
      ) : (
        <ChannelPill disabled label="Disabled" icon="x" />
      )}
    </View>
  );
}

/**
 * The group's name serves as the key, so the grouping must give each name once. A group with one
 * item has it both first and last in the section. The route receives the `id` alone, not the
 * preference, so the next screen has to find the rest by it.
 */
function NotificationSettingsSections({ preferences }: { preferences: readonly NotificationPreference[] }) {
  const { push } = useNavigation();
  return groupAndSortNotifications(preferences).map(([group, items]) => (
    <SectionV2 key={group}>
      <SectionV2Header>
        <SectionV2Title>{group}</SectionV2Title>
      </SectionV2Header>
      <SectionV2Content>
        {items.map((preference, index) => (
          <SegwayLinkV2
            key={preference.id}
            title={preference.title ?? ''}
            titleProps={{ fontStyle: 'medium' }}
            subtitle={<ChannelPills preference={preference} />}
            isFirstInSection={index === 0}
            isLastInSection={index === items.length - 1}
            onPress={() => push(NotificationTypeSettingsScreenRoute, { id: preference.id })}
          />
        ))}
      </SectionV2Content>
    </SectionV2>
  ));
}

export function NotificationSettingsScreen() {
  const { preferences, error, refetch } = useNotificationPreferences();
  // An error counts only while there are no preferences. Once they are held, a failed reload
  // leaves the page as it is. An empty array also counts as held, and shows a page without
  // sections instead of the skeleton.
  const { screenError } = useScreenRetry({ error: !preferences && error, retryFn: refetch });
  return (
    <Screen screenError={screenError} testID={TEST_IDS.SETTINGS.NOTIFICATIONS.SCREEN}>
      <DemoHouseholdOverlay>
        {preferences ? (
          <PageBody>
            <NotificationSettingsSections preferences={preferences} />
          </PageBody>
        ) : (
          <PageSkeleton shape="groups" />
        )}
      </DemoHouseholdOverlay>
    </Screen>
  );
}
