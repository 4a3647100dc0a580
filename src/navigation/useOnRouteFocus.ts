import { useEffect, useEffectEvent, useRef } from 'react';
import { layer } from './layer/commands';
import { onLayerEvent } from './layer/events';
import { useNavigationContext } from './NavigationContext';

function useOwnEvent(type: 'didAppear' | 'didLoadInView' | 'didDisappear', callback: () => unknown) {
  const { componentId } = useNavigationContext();
  const run = useEffectEvent(callback);
  useEffect(
    () =>
      onLayerEvent(type, (event) => {
        if (event.componentId === componentId) run();
      }),
    [type, componentId],
  );
}

/** Runs each time the calling screen comes into view, the first time included. */
export function useOnRouteFocus(callback: () => unknown) {
  useOwnEvent('didAppear', callback);
  useOwnEvent('didLoadInView', callback);
}

/** Runs each time another screen takes the calling screen's place in front, and at once if it starts under one. */
export function useOnRouteBlur(callback: () => unknown) {
  useOwnEvent('didDisappear', callback);

  // A link or a returning root opens several screens in one go, and the lower ones never appear.
  const { componentId } = useNavigationContext();
  const run = useEffectEvent(callback);
  useEffect(() => {
    if (layer.isCovered(componentId)) run();
  }, [componentId]);
}

/** Runs when the calling screen comes back into view, but not when it first appears. */
export function useOnRouteReturn(callback: () => unknown) {
  const wasAway = useRef(false);
  useOnRouteBlur(() => (wasAway.current = true));
  useOnRouteFocus(() => wasAway.current && callback());
}
