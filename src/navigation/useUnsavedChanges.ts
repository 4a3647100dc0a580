import { useEffect } from 'react';
import { layer } from './layer/commands';
import { useNavigationContext } from './NavigationContext';

/** While true, a stray click beside the dialog doesn't close it. Escape, Back and its own buttons still do. */
export function useUnsavedChanges(hasChanges: boolean) {
  const { componentId } = useNavigationContext();
  useEffect(() => {
    if (!componentId || !hasChanges) return;
    layer.mergeOptions(componentId, { modal: { hasChanges } });
    return () => layer.mergeOptions(componentId, { modal: { hasChanges: false } });
  }, [componentId, hasChanges]);
}
