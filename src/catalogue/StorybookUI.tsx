import { darkTheme, theme as lightTheme } from '@storybook/react-native';
import { FullUI } from '@storybook/react-native-ui';
import type { SBUI } from '@storybook/react-native-ui-common';
import { useEffect } from 'react';
import { useAnimatedKeyboard } from 'react-native-reanimated';
import { addons } from 'storybook/preview-api';
import { isAndroid, isWeb } from '@/platform/device';
import { useTheme } from '@/theme/useTheme';
import { isCaptureMode } from './capture/determinism';
import { StoryStage } from './StoryStage';

/** Tells the keyboard tracking that both system bars are translucent, or the interface shifts by their height. */
function AndroidKeyboardInsetFix() {
  useAnimatedKeyboard({ isStatusBarTranslucentAndroid: true, isNavigationBarTranslucentAndroid: true });
  return null;
}

/** The catalogue's tree and panels around the story, or in capture mode the story alone. */
export const StorybookUI: SBUI = function StorybookUI({ children, ...props }) {
  const storyId = props.story?.id;
  const { uiTheme } = useTheme();

  useEffect(() => {
    if (isCaptureMode) addons.getChannel().emit('captureListenersReady');
  }, []);

  useEffect(() => {
    if (isWeb && storyId && !isCaptureMode) history.replaceState(history.state, '', `?STORYBOOK_STORY_ID=${storyId}`);
  }, [storyId]);

  if (isCaptureMode) return <>{children}</>;
  return (
    <>
      {isAndroid && <AndroidKeyboardInsetFix />}
      <FullUI {...props} theme={uiTheme === 'dark' ? darkTheme : lightTheme}>
        <StoryStage>{children}</StoryStage>
      </FullUI>
    </>
  );
};
