/*
 * Keeps the dashboard's scroll position in a plain store outside React state, so that a scroll
 * alone redraws nothing. Setting a position replaces the shared value at once but tells the
 * listeners at a throttled pace, while getScrollInfo reads the newest value without that delay.
 * The provider makes one store and keeps it for as long as it is mounted.
 */
import { throttle } from 'es-toolkit';
import { createContext, use, useState, type PropsWithChildren } from 'react';

interface ScrollInfo {
  scrollY: number;
  viewportHeight: number;
  contentHeight: number;
}

type Listener = (info: ScrollInfo) => void;

const THROTTLE_MS = 100;

function createScrollStore() {
  let info: ScrollInfo = { scrollY: 0, viewportHeight: 0, contentHeight: 0 };
  const listeners = new Set<Listener>();
  const notify = throttle(() => listeners.forEach((listener) => listener(info)), THROTTLE_MS);

  return {
    /** Calls the listener at once, then as the dashboard scrolls. The result ends the subscription. */
    subscribe: (listener: Listener) => {
      listeners.add(listener);
      listener(info);
      return () => void listeners.delete(listener);
    },
    getScrollInfo: () => info,
    setScrollInfo: (latest: ScrollInfo) => {
      // Must come before notify: the throttled call carries no position and reads this variable
      // when it runs, so the last call of a burst gets the latest one.
      info = latest;
      notify();
    },
  };
}

const DashboardScrollContext = createContext<ReturnType<typeof createScrollStore> | undefined>(undefined);

/** Lets cards follow the scroll position without being drawn again for it. */
export function DashboardScrollProvider({ children }: PropsWithChildren) {
  const [store] = useState(createScrollStore);
  return <DashboardScrollContext value={store}>{children}</DashboardScrollContext>;
}

export function useDashboardScrollContext() {
  const store = use(DashboardScrollContext);
  if (!store) throw new Error('useDashboardScrollContext must be used within a DashboardScrollProvider');
  return store;
}
