import type { UnknownAction } from '@reduxjs/toolkit';
import { useEffect, useState, type ReactNode } from 'react';
import { Provider } from 'react-redux';

import { apiGroups } from '@/lib/rest/apiGroups';
import { createStore } from '@/state/createStore';

type Props = {
  /** Dispatched in order after the first render, and again when the list changes. */
  seed?: readonly UnknownAction[];
  children: ReactNode;
};

/** Gives one entry of a gallery a fresh, unpersisted store, so that entries never see each other's state. */
export function StoryStoreProvider({ seed, children }: Props) {
  const [store] = useState(() => createStore({ api: apiGroups, middlewares: [] }));

  useEffect(() => {
    seed?.forEach((action) => store.dispatch(action));
  }, [store, seed]);

  return <Provider store={store}>{children}</Provider>;
}
