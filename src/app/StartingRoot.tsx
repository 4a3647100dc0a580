import { once } from 'es-toolkit';
import { useEffect } from 'react';
import { AppRoot } from './App';
import { initialize } from './initialize';

// A phone can take the first screen away and bring it back in the same process.
const start = once(initialize);

/**
 * Launches the app when a phone asks for its first screen. Android also loads all the code to draw a widget, and then
 * there is nothing to start.
 */
export function StartingRoot() {
  useEffect(() => void start(), []);
  return <AppRoot />;
}
