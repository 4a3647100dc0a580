/*
 * Shows a short announcement on the dashboard, with a button if there is something to do about it.
 * The texts are read from a feature flag's configuration through getConfigText, so a missing or
 * malformed one arrives as undefined and its part is left out.
 */
import { View } from 'react-native';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { track } from '@/lib/analytics/analytics';
import { useFeatureFlag } from '@/lib/flags/useFeatureFlag';
import { openURL } from '@/lib/links/openURL';
import { InlineInAppMessageEventNames } from '@common/constants/analytics';
import { getConfigText } from './getConfigText';

/**
 * This is the flag's name, so changing it cuts the slot off from its configuration.
 */
const ELEMENT_ID = 'dashboard-inline-message';

/** A slot for announcements. The flag of its name fills it: `message`, and a button's `actionName` and `actionValue`. */
export function InlineInAppMessage() {
  const { isOn, config } = useFeatureFlag(ELEMENT_ID, 'off');
  const message = getConfigText(config, 'message');
  const actionName = getConfigText(config, 'actionName');
  const actionValue = getConfigText(config, 'actionValue');
  // A flag that is on but has no usable message shows nothing, not an empty box.
  if (!isOn || !message) return null;

  // The link is a parameter because the check that it exists is made in the markup below, and
  // TypeScript doesn't carry that check into this function.
  function act(link: string) {
    // Recorded before the link is opened, as opening it may take the user out of the app.
    track(InlineInAppMessageEventNames.InlineInAppMessageActionClicked, { message, actionValue, actionName });
    void openURL(link);
  }

  return (
    <View className="mb-sm flex-row items-center gap-sm rounded-lg bg-background-primary p-default shadow-sm">
      <QelText size="sm" className="flex-1">
        {message}
      </QelText>
      {!!actionName && !!actionValue && (
        <QelButton size="sm" onPress={() => act(actionValue)}>
          {actionName}
        </QelButton>
      )}
    </View>
  );
}
