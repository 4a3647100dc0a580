import { useCallback, useRef, type ComponentRef, type RefObject } from 'react';
import type { ScrollView, View } from 'react-native';

/** Gives a ref for a child of the scroll view's content, and the function that scrolls to it. */
export function useScrollTo(scrollView: RefObject<ComponentRef<typeof ScrollView> | null>) {
  const target = useRef<ComponentRef<typeof View>>(null);
  const scroll = useCallback(
    () => target.current?.measure((x, y) => scrollView.current?.scrollTo({ x, y })),
    [scrollView],
  );
  return [target, scroll] as const;
}
