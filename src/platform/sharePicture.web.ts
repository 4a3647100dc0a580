import { captureRef } from 'react-native-view-shot';
import type { PictureToShare } from './sharePicture';

/** Offers a picture of a view to other apps, or downloads it where the browser can't share. */
export async function sharePicture({ view, fileName, message }: PictureToShare) {
  const base64 = await captureRef(view, { format: 'png', result: 'base64' });
  const bytes = Uint8Array.from(atob(base64), (character) => character.charCodeAt(0));
  const file = new File([bytes], `${fileName}.png`, { type: 'image/png' });

  if ('canShare' in navigator && navigator.canShare({ files: [file] })) {
    try {
      return await navigator.share({ files: [file], text: message });
    } catch (error) {
      // Any other failure, such as a press that is too long ago by now, still leaves the download.
      if (error instanceof DOMException && error.name === 'AbortError') return;
    }
  }

  const link = document.createElement('a');
  link.href = `data:${file.type};base64,${base64}`;
  link.download = file.name;
  link.click();
}
