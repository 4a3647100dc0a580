import { AppState } from 'react-native';

export const AppStateStatus = { Active: 'active', Background: 'background', Inactive: 'inactive' } as const;
export type AppStateStatus = (typeof AppStateStatus)[keyof typeof AppStateStatus];

/** Whether the system may end the app without another word. */
export const isPutAway = () => AppState.currentState === 'background' || AppState.currentState === 'inactive';

/** Follows the app between foreground and background; in a browser, the tab's visibility. */
export function onAppStateChange(listener: (status: AppStateStatus) => void): () => void {
  const subscription = AppState.addEventListener('change', (status) => {
    if (status === 'active' || status === 'background' || status === 'inactive') listener(status);
  });
  return () => subscription.remove();
}

/** Waits for `turn`, but no longer than the app is in front: once it is put away, there may be no time left. */
export async function waitInFront(turn: Promise<unknown>): Promise<void> {
  let stop = () => {};
  const putAway = new Promise<void>((resolve) => {
    if (isPutAway()) resolve();
    stop = onAppStateChange((status) => status !== AppStateStatus.Active && resolve());
  });
  try {
    await Promise.race([turn, putAway]);
  } finally {
    stop();
  }
}
