import { type DependencyList, useEffect } from 'react';

import { type EventProperties, track } from './analytics';

/** Tracks an event when the component first shows, and again whenever a dependency changes. */
export function useTrack(eventName: string, properties: EventProperties = {}, dependencies: DependencyList = []) {
  // oxlint-disable-next-line react/exhaustive-deps -- the caller says what counts as a new event
  useEffect(() => track(eventName, properties), dependencies);
}
