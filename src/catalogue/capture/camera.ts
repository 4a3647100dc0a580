import type { HostInstance } from 'react-native';
import { captureRef } from 'react-native-view-shot';

/** Phones tell nobody when fades have ended and pictures have loaded, so they get time for it. */
const SETTLE_MS = 500;

export async function waitForIdle(): Promise<void> {
  await new Promise((resolve) => setTimeout(resolve, SETTLE_MS));
  await new Promise((resolve) => requestIdleCallback(resolve));
}

/** Gives the address of the view's picture. */
export function photograph(view: HostInstance): Promise<string> {
  return captureRef(view, { format: 'png', quality: 1, result: 'tmpfile' });
}
