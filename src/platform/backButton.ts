import { BackHandler } from 'react-native';

export interface BackTarget {
  canGoBack(): boolean;
  goBack(): void;
}

export interface BackListener {
  /** To be called when `canGoBack` may have changed. */
  refresh(): void;
  remove(): void;
}

/** Android's back button. With nothing to go back to, the press is left to the system. */
export function listenForBack({ canGoBack, goBack }: BackTarget): BackListener {
  const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
    if (!canGoBack()) return false;
    goBack();
    return true;
  });
  return { refresh() {}, remove: () => subscription.remove() };
}
