/*
 * Draws a row of the set-up list from the preference alone. The switch is worked out anew on each
 * render, and a press writes the opposite to the three channel fields, through the hook that
 * reports it as 'all'. Where the type has amounts, their form stands beneath while it is on.
 */
import { View } from 'react-native';
import { ToggleRow } from '@/components/forms/ToggleRow';
import { QelText } from '@/components/qel/QelText';
import { spacePx } from '@/theme/tokens';
import { NOTIFICATION_TYPE_SHORT_DESCRIPTION } from '@common/copy/notificationSettings';
import { hasAmounts, isNotificationEnabled } from '../preferences/channels';
import type { NotificationPreference } from '../preferences/groupAndSortNotifications';
import { NotificationAdditionalPreferencesForm } from '../preferences/NotificationAdditionalPreferencesForm';
import { useUpdateAllPlatformsForNotificationPreference } from '../preferences/useUpdateNotificationPreference';

const ROW_STYLE = { paddingHorizontal: spacePx.default, paddingTop: 0 };

/** One type, with a single switch for all its channels. */
export function NotificationListItem({ notificationPreference }: { notificationPreference: NotificationPreference }) {
  const { title, type, description } = notificationPreference;
  // A type with some channels on shows as on, so the first press turns all of them off. The next
  // one turns on all three, not just those that were on before.
  const isEnabled = isNotificationEnabled(notificationPreference);
  const update = useUpdateAllPlatformsForNotificationPreference(notificationPreference, 'onboarding');
  // The type's own description serves only where there is no short one.
  const subtitle = NOTIFICATION_TYPE_SHORT_DESCRIPTION[type] ?? description;

  // The toggle's own border is off, so that the line falls below the form and closes the whole
  // item.
  return (
    <View className="border-b border-divider-primary">
      <ToggleRow
        toggleComponent="switch"
        showBottomBorder={false}
        isChecked={isEnabled}
        title={
          <View className="mr-default flex-1 gap-2xs">
            <QelText weight="medium">{title}</QelText>
            {!!subtitle && (
              <QelText size="sm" color="secondary">
                {subtitle}
              </QelText>
            )}
          </View>
        }
        onPress={() => void update({ inAppEnabled: !isEnabled, pushEnabled: !isEnabled, emailEnabled: !isEnabled })}
      />
      {isEnabled && hasAmounts(notificationPreference) && (
        <NotificationAdditionalPreferencesForm preference={notificationPreference} rowStyle={ROW_STYLE} />
      )}
    </View>
  );
}
