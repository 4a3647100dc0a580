/*
 * Brings a new goal into view, whichever comes first: the event that names it or the layout of its
 * tile. Both paths store what they learn in refs, which cause no render, and then call `show`,
 * which does nothing until the two match up.
 */
import { useRef, type ComponentRef } from 'react';
import type { LayoutChangeEvent, ScrollView } from 'react-native';
import { SAVINGS_GOAL_ADDED } from '@/lib/events/eventNames';
import { useEventListener } from '@/lib/events/useEventListener';
import { spacePx } from '@/theme/tokens';

/** Scrolls to a goal that was just added, as soon as its tile has a place in the list. */
export function useNewGoalInView() {
  const scrollView = useRef<ComponentRef<typeof ScrollView>>(null);
  const listTop = useRef(0);
  const tops = useRef(new Map<string, number>());
  const addedId = useRef<string>(undefined);

  function show() {
    const top = addedId.current === undefined ? undefined : tops.current.get(addedId.current);
    if (top === undefined) return;
    // Forgotten before scrolling, so that later layouts of the same tile do not pull the user back
    // to it.
    addedId.current = undefined;
    // A tile's top is measured within the list, so the list's own top is added: 120 and 400 make
    // 520, less the default spacing, which leaves a gap above the tile.
    scrollView.current?.scrollTo({ y: listTop.current + top - spacePx.default });
  }
  useEventListener(SAVINGS_GOAL_ADDED, ({ goalId }) => {
    addedId.current = goalId;
    show();
  });

  return {
    scrollView,
    onLayoutList: ({ nativeEvent }: LayoutChangeEvent) => void (listTop.current = nativeEvent.layout.y),
    onLayoutGoal(goalId: string, { nativeEvent }: LayoutChangeEvent) {
      tops.current.set(goalId, nativeEvent.layout.y);
      show();
    },
  };
}
