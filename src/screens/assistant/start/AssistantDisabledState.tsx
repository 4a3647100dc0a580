/*
 * Fills its parent with a notice that the assistant is off and a button that leads to the AI
 * settings. A press reports the click together with the source, then navigates. The wording comes
 * from the shared copy, except for the small "AI Assistant" label above the title.
 */
import { View } from 'react-native';
import { DefaultButton } from '@/components/kit/buttons/DefaultButton';
import { Icon } from '@/components/kit/media/Icon';
import { QelText } from '@/components/qel/QelText';
import { track } from '@/lib/analytics/analytics';
import { useNavigation } from '@/navigation/useNavigation';
import { PreferencesAISettingsScreenRoute } from '@/screens/aiFeatures/routes';
import { AssistantEventNames } from '@common/constants/analytics';
import { ASSISTANT } from '@common/copy/assistant';

/**
 * Read once when the module loads, so the texts are plain constants for the component.
 */
const { TITLE, SUBTITLE, BUTTON } = ASSISTANT.DISABLED_STATE;

/** For a household that has its AI features off. */
export function AssistantDisabledState({ source }: { source?: string }) {
  const { navigate } = useNavigation();

  // Reports first and navigates second, so the click is recorded before the screen changes. A
  // caller that gives no source has it sent as undefined.
  function openSettings() {
    track(AssistantEventNames.AISettingsEntryClicked, { source });
    navigate(PreferencesAISettingsScreenRoute);
  }

  return (
    <View className="flex-1 items-center justify-center gap-xl p-2xl">
      <View className="max-w-[356px] items-center gap-2xs">
        <View className="flex-row items-center gap-xs">
          <Icon name="sparkles" size={16} color="content.brand" />
          <QelText weight="medium" color="brand">
            AI Assistant
          </QelText>
        </View>
        <QelText role="heading" aria-level={2} size="xl" weight="medium" className="text-center">
          {TITLE}
        </QelText>
        <QelText size="sm" color="secondary" className="text-center">
          {SUBTITLE}
        </QelText>
      </View>
      <DefaultButton size="medium" onPress={openSettings}>
        {BUTTON}
      </DefaultButton>
    </View>
  );
}
