/*
 * Tells the browser's preferred colour scheme and its changes, both from one shared media query.
 * Without a dark preference the answer is light, never `undefined`.
 */
import type { ColorScheme } from './appearance';

const prefersDark = window.matchMedia('(prefers-color-scheme: dark)');

export function getSystemAppearance(): ColorScheme | undefined {
  return prefersDark.matches ? 'dark' : 'light';
}

export function onSystemAppearanceChange(listener: (scheme: ColorScheme | undefined) => void): () => void {
  const notify = () => listener(getSystemAppearance());
  prefersDark.addEventListener('change', notify);
  return () => prefersDark.removeEventListener('change', notify);
}
