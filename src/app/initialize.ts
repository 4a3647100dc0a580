/*
 * Takes the app from loaded modules to its first screen, in a fixed order. Error handling, layout
 * processors and clients come first, since later steps can already fail or use them. Then the
 * stored state and the fonts are awaited, and only after both is the root drawn and the splash
 * screen hidden.
 */
import { analytics } from '@/lib/analytics/analytics';
import { errorHandlers } from '@/lib/errors/errorHandlers';
import { handleFatalError } from '@/navigation/CrashBoundary';
import { setDefaultOptions } from '@/navigation/defaultOptions';
import { layer } from '@/navigation/layer/commands';
import { addLayoutProcessors } from '@/navigation/layoutProcessors';
import { followInAddressBar } from '@/navigation/links/addressBar';
import { configureDeepLinking } from '@/navigation/links/linking';
import { preloadDashboard } from '@/navigation/preloadScreens';
import { updateNavigationRoot } from '@/navigation/roots/updateNavigationRoot';
import { getSystemAppearance } from '@/platform/appearance';
import { hideSplashScreen } from '@/platform/splash';
import { followTyping } from '@/platform/typedText';
import { init } from '@/state/appState/slice';
import { setSystemUiTheme } from '@/state/nonPersistentUi/slice';
import { followOtherTabs } from '@/state/persistence/followOtherTabs';
import { whenRestored } from '@/state/persistence/persistRoot';
import { getTheme } from '@/state/selectors';
import { getUser, getUserIsLoggedIn } from '@/state/user/selectors';
import { loadFonts } from '@/theme/fonts';

import { connectClients } from './connectClients';
import { followNewBuilds } from './followNewBuilds';
import { persistor, store } from './store';

function startRestoredApp(): void {
  // The appearance is stored before `init`, so whatever reacts to `init` finds it in the state.
  store.dispatch(setSystemUiTheme(getSystemAppearance()));
  analytics.identifyUser(getUser(store.getState()));
  store.dispatch(init());
}

/** Launches the app, up to its first screen. Nothing is drawn before the stored state says whether a lock is due. */
export async function initialize(): Promise<void> {
  errorHandlers.initializeUncaughtExceptionHandler((error, isFatal) => {
    if (isFatal) handleFatalError(error);
  });
  addLayoutProcessors();
  connectClients();
  void analytics.initialize();
  // Deep linking gets this same promise, so it can wait for the restore that is awaited below.
  const storeRestored = whenRestored(persistor);
  configureDeepLinking(storeRestored);
  followInAddressBar();

  // Begun before the wait for the state and awaited after it, so the two load side by side.
  const fontsLoaded = loadFonts();
  await storeRestored;
  const hasTypedText = followTyping();
  // A function, not a value, so that the answer is that of the moment when a follower asks.
  const hasUnsavedInput = () => layer.hasUnsavedChanges() || hasTypedText();
  followOtherTabs(store, hasUnsavedInput);
  followNewBuilds(hasUnsavedInput);
  if (getUserIsLoggedIn(store.getState())) preloadDashboard();
  await fontsLoaded;

  // A failure here goes to the crash handling, and the steps below still run, so the splash screen
  // doesn't stay.
  try {
    startRestoredApp();
  } catch (error) {
    handleFatalError(error);
  }
  const theme = getTheme(store.getState());
  setDefaultOptions(theme);
  updateNavigationRoot(theme);
  hideSplashScreen();
}
