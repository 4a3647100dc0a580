import { delay } from 'es-toolkit';
import { toBlob } from 'html-to-image';
import { embedFontFaces } from './fontFaces.web';
import type { Picture, PictureWords, SocialApp } from './sharePicture';

/** As sharp as a phone's screen, whatever the monitor. */
const SCALE = 3;
/** Beyond this, a picture takes long to make and few apps accept it. */
const MAX_PIXELS = 8_000_000;

const LONGEST_WAIT_MS = 10_000;
const LOOK_AGAIN_MS = 50;

/** A chart is busy until the browser has fetched what it is drawn with. */
async function waitUntilDrawn(view: HTMLElement) {
  const end = performance.now() + LONGEST_WAIT_MS;
  while (view.querySelector('[aria-busy=true]')) {
    if (performance.now() > end) throw new Error('The view is still loading');
    await delay(LOOK_AGAIN_MS);
  }
}

/** Draws a view as it is laid out, whatever its ancestors' scale. The name is given without an extension. */
export async function takePicture(view: unknown, name: string): Promise<Picture> {
  if (!(view instanceof HTMLElement)) throw new Error('The view is not on the page');
  await waitUntilDrawn(view);
  const pixelRatio = Math.min(SCALE, Math.sqrt(MAX_PIXELS / (view.offsetWidth * view.offsetHeight)));
  const file = await toBlob(view, { pixelRatio, fontEmbedCSS: await embedFontFaces(view.textContent) });
  if (!file) throw new Error('The picture could not be made');
  return { fileName: `${name}.png`, uri: URL.createObjectURL(file), file };
}

function download({ uri, fileName }: Picture) {
  const link = document.createElement('a');
  link.href = uri;
  link.download = fileName;
  link.click();
}

/** Offers a picture to other apps, or downloads it where the browser can't share. */
export async function sharePicture(picture: Picture, { message }: PictureWords = {}): Promise<string | undefined> {
  const files = picture.file ? [new File([picture.file], picture.fileName, { type: 'image/png' })] : [];

  if ('canShare' in navigator && navigator.canShare({ files })) {
    try {
      await navigator.share({ files, text: message });
      return undefined;
    } catch (error) {
      // Any other failure, such as a press that is too long ago by now, still leaves the download.
      if (error instanceof DOMException && error.name === 'AbortError') return undefined;
    }
  }
  download(picture);
  return undefined;
}

/** A page can't choose the app, but the one that it is for can be chosen from what the browser offers. */
export const sharePictureTo = (_app: SocialApp, picture: Picture, words?: PictureWords) => sharePicture(picture, words);
