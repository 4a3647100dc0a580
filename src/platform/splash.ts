import * as SplashScreen from 'expo-splash-screen';

/** Keeps the launch picture up until `hideSplashScreen`. A browser has none. */
export function holdSplashScreen(): void {
  // Fails only when the picture is gone already, as after a reload.
  SplashScreen.preventAutoHideAsync().catch(() => {});
}

export function hideSplashScreen(): void {
  SplashScreen.hide();
}
