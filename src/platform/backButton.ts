import { BackHandler } from 'react-native';

export interface BackTarget {
  canGoBack(): boolean;
  goBack(): void;
  /** Whether that would throw away what somebody has changed. */
  losesChanges(): boolean;
}

/** Android's back button. With nothing to go back to, the press is left to the system. */
export function listenForBack({ canGoBack, goBack }: BackTarget): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
    if (!canGoBack()) return false;
    goBack();
    return true;
  });
  return () => subscription.remove();
}
