/*
 * Frames a story at no more than 390 by 844, under a button that changes the theme through the
 * store. It needs the store's provider above it.
 */
import type { PropsWithChildren } from 'react';
import { View } from 'react-native';
import { QelButton } from '@/components/qel/QelButton';
import { useDispatch } from '@/state/hooks';
import { setUiThemePreference } from '@/state/persistentUi/slice';
import { useTheme } from '@/theme/useTheme';

/** Shows the story at the size of a phone, under a switch for light and dark. */
export function StoryStage({ children }: PropsWithChildren) {
  const dispatch = useDispatch();
  // Both the button's label and the value it dispatches: "light" under dark, otherwise "dark".
  const otherTheme = useTheme().uiTheme === 'dark' ? 'light' : 'dark';
  return (
    <View className="flex-1 items-center gap-xs bg-background-secondary py-xs">
      <QelButton size="sm" onPress={() => dispatch(setUiThemePreference(otherTheme))}>
        {`Switch to ${otherTheme}`}
      </QelButton>
      <View className="max-h-[844px] w-full max-w-[390px] flex-1 overflow-hidden bg-background-primary shadow-sm">
        {children}
      </View>
    </View>
  );
}
