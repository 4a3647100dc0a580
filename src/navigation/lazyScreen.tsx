import { withTimeout } from 'es-toolkit';
import { useEffect, useState, type ComponentType } from 'react';
import { ActivityIndicator, StyleSheet } from 'react-native';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { captureException } from '@/lib/errors/errorService';
import { useTheme } from '@/theme/useTheme';
import { announceLoaded } from './layer/events';
import { useNavigationContext } from './NavigationContext';

/** A shorter wait shows only the screen's own bar and background, so nothing flashes. */
const SPINNER_DELAY_MS = 400;
const LOAD_TIMEOUT_MS = 30_000;

const LOAD_ERROR = {
  message: "This screen couldn't be loaded",
  description: 'Check your connection and try again.',
};

function DelayedSpinner() {
  const theme = useTheme();
  const [isDue, setIsDue] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setIsDue(true), SPINNER_DELAY_MS);
    return () => clearTimeout(timer);
  }, []);
  return isDue ? <ActivityIndicator aria-label="Loading" color={theme.color.textLight} style={styles.fill} /> : null;
}

/**
 * A screen whose code is fetched when it is first needed. Not built on Suspense, which holds content back
 * for a moment once a fallback was shown and cannot try again.
 *
 * @example lazyScreen(() => import('./TagsScreen').then((m) => m.TagsScreen))
 */
export function lazyScreen<Props extends object>(load: () => Promise<ComponentType<Props>>) {
  let loaded: ComponentType<Props> | undefined;
  let loading: Promise<ComponentType<Props>> | undefined;

  function preload() {
    loading ??= withTimeout(load, LOAD_TIMEOUT_MS).then(
      (Body) => (loaded = Body),
      (error: unknown) => {
        loading = undefined;
        throw error;
      },
    );
    return loading;
  }

  function LazyScreen(props: Props) {
    const { componentId } = useNavigationContext();
    const [Body, setBody] = useState(() => loaded);
    const [isLate] = useState(!Body);
    const [hasFailed, setHasFailed] = useState(false);

    useEffect(() => {
      if (Body || hasFailed) return;
      preload().then(
        (component) => setBody(() => component),
        (error: unknown) => {
          captureException(error);
          setHasFailed(true);
        },
      );
    }, [Body, hasFailed]);

    // Runs after the body's own effects, so its listeners are in place.
    useEffect(() => {
      if (Body && isLate) announceLoaded(componentId);
    }, [Body, isLate, componentId]);

    if (Body) return <Body {...props} />;
    if (hasFailed) return <ErrorScreen screenError={{ ...LOAD_ERROR, onRetry: () => setHasFailed(false) }} />;
    return <DelayedSpinner />;
  }

  return Object.assign(LazyScreen, { preload });
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
