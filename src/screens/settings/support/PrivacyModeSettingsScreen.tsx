/*
 * Turns demo mode on or off with a single button. The flag in the store picks one of two sets of
 * texts, and a press asks for the opposite of the current value.
 */
import { RowGroup } from '@/components/forms/RowGroup';
import { SettingsButton } from '@/components/kit/inputs/SettingsButton';
import { Screen } from '@/components/kit/layout/Screen';
import { CloseBar } from '@/components/pages/CloseBar';
import { PageBody } from '@/components/pages/PageBody';
import { switchPrivacyMode } from '@/lib/privacy/switchPrivacyMode';
import { useSelector } from '@/state/hooks';
import { getIsPrivacyMode } from '@/state/persistentUi/selectors';

/**
 * The const assertion keeps the icon names as literals; as plain strings they wouldn't fit a prop
 * that accepts only known names.
 */
const OFF = {
  text: 'Enter Demo Mode',
  subtitle: 'This will restart the app with your numbers hidden so you can show Quorvan to others.',
  buttonText: 'Turn on',
  buttonIcon: 'eye',
} as const;

const ON = {
  text: 'Exit Demo Mode',
  subtitle: 'This will restart the app and show your unmasked data.',
  buttonText: 'Turn off',
  buttonIcon: 'eye-off',
} as const;

/**
 * As a modal the screen brings its own bar for closing it.
 */
export function PrivacyModeSettingsScreen({ isModal = false }: { isModal?: boolean }) {
  const isPrivacyMode = useSelector(getIsPrivacyMode);
  return (
    <Screen hideFloatingDemoButton>
      {isModal && <CloseBar title="Demo Mode" />}
      <PageBody>
        <RowGroup>
          <SettingsButton
            {...(isPrivacyMode ? ON : OFF)}
            iconName="eye"
            onPress={() => void switchPrivacyMode(!isPrivacyMode, 'settings')}
          />
        </RowGroup>
      </PageBody>
    </Screen>
  );
}
