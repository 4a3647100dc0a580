import type { PictureToShare } from './sharePicture';

/** As sharp as a phone's screen, whatever the monitor. */
const SCALE = 3;

/** The words are placed in a copy of the page. Without the page's fonts there, they would run into each other. */
async function loadFonts(copy: Document) {
  document.fonts.forEach((font) => {
    if (font.status !== 'loaded') return;
    try {
      copy.fonts.add(font);
    } catch {
      // A style sheet's font can't be handed over, and came along with its sheet.
    }
  });
  const loads: Promise<unknown>[] = [];
  copy.fonts.forEach((font) => loads.push(font.load()));
  await Promise.allSettled(loads);
}

async function capture(view: PictureToShare['view']) {
  if (!(view instanceof HTMLElement)) throw new Error('The view is not on the page');
  const { default: html2canvas } = await import('html2canvas-pro');
  // eslint-disable-next-line @typescript-eslint/no-misused-promises -- `onclone` is awaited, though typed as void.
  return html2canvas(view, { scale: SCALE, backgroundColor: null, logging: false, onclone: loadFonts });
}

/** Offers a picture of a view to other apps, or downloads it where the browser can't share. */
export async function sharePicture({ view, fileName, message }: PictureToShare) {
  const canvas = await capture(view);
  const blob = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve));
  if (!blob) throw new Error('The picture could not be made');
  const file = new File([blob], `${fileName}.png`, { type: blob.type });

  if ('canShare' in navigator && navigator.canShare({ files: [file] })) {
    try {
      return await navigator.share({ files: [file], text: message });
    } catch (error) {
      // Any other failure, such as a press that is too long ago by now, still leaves the download.
      if (error instanceof DOMException && error.name === 'AbortError') return;
    }
  }

  const link = document.createElement('a');
  link.href = canvas.toDataURL();
  link.download = file.name;
  link.click();
}
