import { useLayoutEffect } from 'react';
import { layer } from './layer/commands';
import { useNavigationContext } from './NavigationContext';

/** Names a modal for screen readers when its screen draws its own heading instead of a title in the top bar. */
export function useModalLabel(label: string | undefined) {
  const { componentId } = useNavigationContext();
  useLayoutEffect(() => {
    if (componentId && label) layer.mergeOptions(componentId, { modal: { label } });
  }, [componentId, label]);
}
