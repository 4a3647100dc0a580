import { noop } from 'es-toolkit';
import { createContext, use } from 'react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

/** Whether a tab bar stands below the screen. */
export const AboveTabBar = createContext(false);

/** What is pinned to a screen's lower edge keeps this free for the system. A tab bar below the screen does so itself. */
export function useBottomInset() {
  const insets = use(SafeAreaInsetsContext);
  return use(AboveTabBar) ? 0 : (insets?.bottom ?? 0);
}

/** By which a screen's footer tells what scrolls above it. */
export const FooterBelow = createContext<{ isBelow: boolean; setIsBelow: (isBelow: boolean) => void }>({
  isBelow: false,
  setIsBelow: noop,
});

/** What scrolls ends with so much room for the system. A footer below it keeps that itself. */
export function useEndInset() {
  const inset = useBottomInset();
  return use(FooterBelow).isBelow ? 0 : inset;
}
