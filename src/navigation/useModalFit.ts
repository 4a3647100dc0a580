import { useCallback, useLayoutEffect, useRef, type ComponentRef } from 'react';
import { useWindowDimensions, type View } from 'react-native';
import { isWeb } from '@/platform/device';
import { layer } from './layer/commands';
import { useNavigationContext } from './NavigationContext';

const MOST_OF_THE_WINDOW = 0.9;

/** Props for the view that holds all of a modal's content. In the browser, the modal then is as tall as that view. */
export function useModalFit(isWanted: boolean) {
  const { componentId } = useNavigationContext();
  const maxHeight = useWindowDimensions().height * MOST_OF_THE_WINDOW;
  const ref = useRef<ComponentRef<typeof View>>(null);
  const isActive = isWanted && isWeb;

  const fit = useCallback(() => {
    const height = ref.current?.getBoundingClientRect().height;
    if (height) layer.mergeOptions(componentId, { modal: { height } });
  }, [componentId]);

  // The first layout event comes a frame too late: the modal would flash at its full height.
  useLayoutEffect(() => {
    if (isActive) fit();
  }, [isActive, fit]);

  // It must not give way to the modal, or it could never grow again.
  return isActive ? { ref, onLayout: fit, style: { flexShrink: 0, maxHeight } } : undefined;
}
