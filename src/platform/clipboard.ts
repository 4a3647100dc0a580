import { setStringAsync } from 'expo-clipboard';

/** Rejects when the text did not reach the clipboard, as in a browser that refuses it. */
export async function copyToClipboard(text: string) {
  if (!(await setStringAsync(text))) throw new Error('The text could not be copied.');
}
