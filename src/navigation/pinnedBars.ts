import { sumBy } from 'es-toolkit';
import { useEffect, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import { readTree } from './layer/container';
import { notifyViews, useLayerValue } from './layer/items';
import { frontOf, idOf, pathTo } from './layer/tree';
import { useNavigationContext } from './NavigationContext';

/** What is taken at the edges of a screen, or of the menu, the tabs or the modal that hold it, by their id. */
const taken = { bottom: new Map<string, number>(), left: new Map<string, number>() };

type Edge = keyof typeof taken;

export function useTaken(edge: Edge, id: string, size: number) {
  useEffect(() => {
    if (size === 0) return;
    taken[edge].set(id, size);
    notifyViews();
    return () => {
      taken[edge].delete(id);
      notifyViews();
    };
  }, [edge, id, size]);
}

/** Gives the `onLayout` of a bar that is pinned to a lower edge, its screen's by default. Toasts then keep above it. */
export function usePinnedBar(id?: string) {
  const { componentId } = useNavigationContext();
  const [height, setHeight] = useState(0);
  useTaken('bottom', id ?? componentId, height);
  return ({ nativeEvent }: LayoutChangeEvent) => setHeight(nativeEvent.layout.height);
}

/** How far from the window's edge the screen in front has room. */
export const useFrontInset = (edge: Edge) =>
  useLayerValue(() => {
    const tree = readTree();
    const path = pathTo(tree, frontOf(tree?.routes.at(-1)) ?? '');
    return sumBy(path, ({ route }) => taken[edge].get(idOf(route)) ?? 0);
  });
