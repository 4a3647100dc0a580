/*
 * Wraps whatever it is given in the app's providers, and builds the real root from that:
 * navigation inside the demo banner's frame, with the root duties beside it.
 */
import type { ComponentType, PropsWithChildren } from 'react';
import { LogBox } from 'react-native';
import { initialWindowMetrics, SafeAreaProvider } from 'react-native-safe-area-context';
import { ApolloProvider } from '@apollo/client/react';
import { Provider } from 'react-redux';
import { PersistGate } from 'redux-persist/integration/react';
import { DemoBannerFrame } from '@/components/privacy/DemoBannerFrame';
import { SplitFactoryProvider } from '@/lib/flags/SplitFactoryProvider';
import { client } from '@/lib/graphQl/client';
import { NavigationRoot } from '@/navigation/layer/NavigationRoot';
import { RootDuties } from '@/navigation/roots/rootDuties';
import { KeyboardRoot } from '@/platform/AboveKeyboard';
import { GestureRoot } from '@/platform/gestures';
import { ThemeProvider } from '@/theme/ThemeProvider';
import { persistor, store } from './store';

// Keeps LogBox's notifications off the screen, while the messages still reach the console.
LogBox.ignoreAllLogs();

/**
 * A `FlagProvider` that is passed in replaces the default at the same depth, within the store and
 * the Apollo client.
 */
type AppProps = PropsWithChildren<{ FlagProvider?: ComponentType<PropsWithChildren> }>;

/** The providers, mounted once around all screens, bars and overlays. Nothing is drawn before the store is restored. */
export function App({ children, FlagProvider = SplitFactoryProvider }: AppProps) {
  // The order matters: what stands inside `PersistGate` first mounts with the restored state. The
  // initial metrics give the first frame its insets, without waiting for a measurement.
  return (
    <Provider store={store}>
      <PersistGate persistor={persistor}>
        <ApolloProvider client={client}>
          <FlagProvider>
            <GestureRoot>
              <KeyboardRoot>
                <SafeAreaProvider initialMetrics={initialWindowMetrics}>
                  <ThemeProvider>{children}</ThemeProvider>
                </SafeAreaProvider>
              </KeyboardRoot>
            </GestureRoot>
          </FlagProvider>
        </ApolloProvider>
      </PersistGate>
    </Provider>
  );
}

export function AppRoot() {
  return (
    <App>
      <DemoBannerFrame>
        <NavigationRoot />
      </DemoBannerFrame>
      <RootDuties />
    </App>
  );
}
