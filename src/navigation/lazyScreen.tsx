import { useEffect, useState, type ComponentType } from 'react';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { createLoader, useLoader } from '@/lib/loader';
import { isOutdated } from '@/platform/newBuild';
import { announceLoaded } from './layer/events';
import { useNavigationContext } from './NavigationContext';

/** A shorter wait shows only the screen's own bar and background, so nothing flashes. */
const SPINNER_DELAY_MS = 400;

const getLoadError = () => ({
  message: "This screen couldn't be loaded",
  description: isOutdated()
    ? 'Quorvan has been updated. Save what you have typed elsewhere, and try again.'
    : 'Check your connection and try again.',
});

function DelayedSpinner() {
  const [isDue, setIsDue] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setIsDue(true), SPINNER_DELAY_MS);
    return () => clearTimeout(timer);
  }, []);
  return isDue ? <LoadingArea /> : null;
}

/**
 * A screen whose code is fetched when it is first needed.
 *
 * @example lazyScreen(() => import('./TagsScreen').then((m) => m.TagsScreen))
 */
export function lazyScreen<Props extends object>(load: () => Promise<ComponentType<Props>>) {
  const loader = createLoader(load);

  function LazyScreen(props: Props) {
    const { componentId } = useNavigationContext();
    const { value: Body, hasFailed, retry } = useLoader(loader);
    const [isLate] = useState(!Body);

    // Runs after the body's own effects, so its listeners are in place.
    useEffect(() => {
      if (Body && isLate) announceLoaded(componentId);
    }, [Body, isLate, componentId]);

    if (Body) return <Body {...props} />;
    if (hasFailed) return <ErrorScreen screenError={{ ...getLoadError(), onRetry: retry }} />;
    return <DelayedSpinner />;
  }

  return Object.assign(LazyScreen, { preload: loader.load });
}
