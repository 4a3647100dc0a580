/*
 * Listens for `tabPressedAgain` and, when the event names the component this hook runs in, scrolls
 * the list that `getList` returns at that moment. Being an effect event, the scroll sees the
 * latest `getList` and motion setting without a new subscription.
 */
import { useEffect, useEffectEvent } from 'react';
import { useReducedMotion } from '@/platform/motion';
import { onLayerEvent } from './layer/events';
import { useNavigationContext } from './NavigationContext';

type Scroller =
  | { scrollTo: (place: { y: number; animated: boolean }) => void }
  | { scrollToOffset: (place: { offset: number; animated: boolean }) => void };

/** Takes a list back to its beginning when the tab whose first screen shows it is pressed once more. */
export function useScrollToTop(getList: () => Scroller | null | undefined) {
  const { componentId } = useNavigationContext();
  const animated = !useReducedMotion();
  const scrollToTop = useEffectEvent(() => {
    const scroller = getList();
    if (!scroller) return;
    // The two kinds of scroller name the distance differently; one with both methods gets
    // `scrollTo`.
    if ('scrollTo' in scroller) scroller.scrollTo({ y: 0, animated });
    else scroller.scrollToOffset({ offset: 0, animated });
  });
  useEffect(
    () =>
      onLayerEvent('tabPressedAgain', (event) => {
        if (event.componentId === componentId) scrollToTop();
      }),
    [componentId],
  );
}
