import { sumBy } from 'es-toolkit';
import { useEffect, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import { readTree } from './layer/container';
import { notifyViews, useLayerValue } from './layer/items';
import { frontOf, idOf, pathTo } from './layer/tree';
import { useNavigationContext } from './NavigationContext';

/** What is taken at the lower edge of a screen, or of the tabs or the modal that hold it, by their id. */
const heights = new Map<string, number>();

export function useTakenBelow(id: string, height: number) {
  useEffect(() => {
    if (height === 0) return;
    heights.set(id, height);
    notifyViews();
    return () => {
      heights.delete(id);
      notifyViews();
    };
  }, [id, height]);
}

/** Gives the `onLayout` of a bar that is pinned to a lower edge, its screen's by default. Toasts then keep above it. */
export function usePinnedBar(id?: string) {
  const { componentId } = useNavigationContext();
  const [height, setHeight] = useState(0);
  useTakenBelow(id ?? componentId, height);
  return ({ nativeEvent }: LayoutChangeEvent) => setHeight(nativeEvent.layout.height);
}

/** How far above the window's edge the screen in front has room. */
export const useTakenBelowFront = () =>
  useLayerValue(() => {
    const tree = readTree();
    const path = pathTo(tree, frontOf(tree?.routes.at(-1)) ?? '');
    return sumBy(path, ({ route }) => heights.get(idOf(route)) ?? 0);
  });
