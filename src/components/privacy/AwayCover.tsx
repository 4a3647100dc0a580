import { useDeferredValue } from 'react';
import { View } from 'react-native';
import { AppStateStatus } from '@/platform/appState';
import { getIsLocalAuthenticationEnabled } from '@/state/appSettings/selectors';
import { getAppState } from '@/state/appState/selectors';
import { useSelector } from '@/state/hooks';

/** Lies over the app while it is away, so that a return shows nothing before the lock has had its say. */
export function AwayCover() {
  const isAway = useSelector(
    (state) => getIsLocalAuthenticationEnabled(state) && getAppState(state) === AppStateStatus.Background,
  );
  // It leaves one step late: by then a lock that is due has taken the screens' place.
  const wasAway = useDeferredValue(isAway);
  return (isAway || wasAway) && <View testID="away-cover" className="absolute inset-0 bg-background-page" />;
}
