import { showAlert } from '@/platform/alert';
import { copyToClipboard } from '@/platform/clipboard';

/** Puts a text on the clipboard, if there is any, and says so where the device refuses. */
export async function copyText(text: string, afterCopy?: () => void) {
  if (!text) return;
  try {
    await copyToClipboard(text);
  } catch {
    return showAlert('This could not be copied', 'Please select the text and copy it yourself.');
  }
  afterCopy?.();
}
