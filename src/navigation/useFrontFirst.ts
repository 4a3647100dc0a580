import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { layer } from './layer/commands';
import { useNavigationContext } from './NavigationContext';

/** Runs what draws the calling screen anew: at once in front, and on a covered screen once a frame has shown what is. */
export function useFrontFirst() {
  const { componentId } = useNavigationContext();
  return useStableCallback((draw: () => void) => {
    if (layer.isCovered(componentId)) requestAnimationFrame(() => setTimeout(draw));
    else draw();
  });
}
