import { loadAsync } from 'expo-font';
import { noop } from 'es-toolkit';
import { fontFiles } from './fontFiles';

/** Loads the app's faces. It never fails: without them, text is drawn in the system's font. */
export async function loadFonts(): Promise<void> {
  await loadAsync(fontFiles).catch(() => {});
}

/** Every phone has emoji of its own. */
export const addEmoji: () => void = noop;
