import { once } from 'es-toolkit';
import { useEffect } from 'react';
import { AppRoot } from './App';
import { initialize } from './initialize';

// Android can take the first screen away and bring it back in the same process.
const start = once(initialize);

/** Launches the app when Android asks for its first screen. */
export function StartingRoot() {
  useEffect(() => void start(), []);
  return <AppRoot />;
}
