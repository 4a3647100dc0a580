import { useEffect } from 'react';
import { followLaunchLink } from '@/navigation/links/linking';
import { AppRoot } from './App';
import { initialize } from './initialize';

let isStarted = false;

/** Android can close the first screen with "back", and open it again in the same process, often for a widget's link. */
function startOrReturn() {
  if (isStarted) return followLaunchLink();
  isStarted = true;
  void initialize();
}

/**
 * Launches the app when a phone asks for its first screen. Android also loads all the code to draw a widget, and then
 * there is nothing to start.
 */
export function StartingRoot() {
  useEffect(startOrReturn, []);
  return <AppRoot />;
}
