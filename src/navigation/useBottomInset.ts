import { createContext, use } from 'react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

/** Whether a tab bar stands below the screen. */
export const AboveTabBar = createContext(false);

/** What is pinned to a screen's lower edge keeps this free for the system. A tab bar below the screen does so itself. */
export function useBottomInset() {
  const insets = use(SafeAreaInsetsContext);
  return use(AboveTabBar) ? 0 : (insets?.bottom ?? 0);
}
