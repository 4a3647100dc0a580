/*
 * Replaces the app's content after a fatal error with an apology and two ways on: a link that
 * opens the feedback form as a modal, and a button that restarts the app. It keeps no state of its
 * own, and its colours are fixed for a dark background.
 */
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { PrimaryButton } from '@/components/kit/buttons/PrimaryButton';
import { Mark } from '@/components/kit/feedback/Mark';
import { Screen } from '@/components/kit/layout/Screen';
import { InlineLink } from '@/components/kit/text/InlineLink';
import { Text } from '@/components/kit/text/Text';
import { useNavigation } from '@/navigation/useNavigation';
import { restartApp } from '@/platform/restart';
import { darkTheme } from '@/theme/Theme';
import { Font } from '@/theme/typography';

/**
 * Caps the background mark, which otherwise spans the window: a width of 320 gives 320, a width of
 * 1024 gives 340.
 */
const MAX_MARK_SIZE = 340;

/** The root after a fatal error. */
export function FatalErrorScreen() {
  const { showModalByName } = useNavigation();
  // Read through the hook, so the mark is resized when the window changes, as on rotation.
  const { width } = useWindowDimensions();

  // The mark is positioned absolutely and comes first, so the text and the button are drawn over
  // it. Its white is taken from the dark theme directly, because the navy background does not
  // follow the appearance.
  return (
    <Screen backgroundColor="navy" statusBarDark={false} hideFloatingDemoButton>
      <View className="absolute inset-0 items-center overflow-hidden opacity-10">
        <Mark size={Math.min(width, MAX_MARK_SIZE)} color={darkTheme.variables.color.content.white} />
      </View>
      <View className="flex-1 items-center justify-center px-[50px]">
        <Text role="heading" size="jumbo" fontStyle="bold" color="content.white">
          Oops!
        </Text>
        <Text size="large" color="content.white" className="mt-[26px] max-w-[420px] text-center">
          An unexpected error occurred. We're sorry.{' '}
          <InlineLink onPress={() => showModalByName('ErrorFeedbackScreen')} style={styles.link}>
            Let us know
          </InlineLink>{' '}
          what happened so we can fix it.
        </Text>
      </View>
      <View className="absolute inset-x-0 bottom-[100px] items-center">
        <PrimaryButton size="large" onPress={restartApp}>
          Restart App
        </PrimaryButton>
      </View>
    </Screen>
  );
}

// The background is dark in both appearances.
const styles = StyleSheet.create({
  link: { ...Font.large, ...Font.medium, color: darkTheme.variables.color.content.brand },
});
