import { isIOS } from './device';

export interface AppIcon {
  /** Without a name, the app's first icon comes back. Rejects when the system refuses. */
  setAlternateIconName(name?: string): Promise<void>;
}

/** The app's icon on the home screen, which only iOS lets an app change. */
export const AppIconManager: AppIcon | undefined = isIOS
  ? {
      async setAlternateIconName(name) {
        const { setAlternateAppIcon } = await import('expo-alternate-app-icons');
        await setAlternateAppIcon(name ?? null);
      },
    }
  : undefined;
