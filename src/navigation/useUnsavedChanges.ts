import { useEffect } from 'react';
import { layer } from './layer/commands';
import { useNavigationContext } from './NavigationContext';

/** While true, no swipe, Escape or stray click beside the dialog closes it. Back and its own buttons still do. */
export function useUnsavedChanges(hasChanges: boolean) {
  const { componentId } = useNavigationContext();
  useEffect(() => {
    if (!componentId || !hasChanges) return;
    layer.mergeOptions(componentId, { modal: { hasChanges } });
    return () => layer.mergeOptions(componentId, { modal: { hasChanges: false } });
  }, [componentId, hasChanges]);
}
