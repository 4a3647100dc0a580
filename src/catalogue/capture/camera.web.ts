import type { HostInstance } from 'react-native';

const QUIET_MS = 250;
/** Spinners never come to rest. */
const LONGEST_WAIT_MS = 2500;

/** Settles once the page has stopped changing and its fonts and pictures are there. */
export async function waitForIdle(): Promise<void> {
  const deadline = performance.now() + LONGEST_WAIT_MS;
  let changed = true;
  const observer = new MutationObserver(() => (changed = true));
  observer.observe(document.body, { subtree: true, childList: true, attributes: true, characterData: true });
  while (changed && performance.now() < deadline) {
    changed = false;
    await new Promise((resolve) => setTimeout(resolve, QUIET_MS));
    await new Promise(requestAnimationFrame);
  }
  observer.disconnect();

  await document.fonts.ready;
  const pictures = Array.from(document.images).filter((image) => image.loading !== 'lazy');
  await Promise.allSettled(pictures.map((image) => image.decode()));
}

/** A page can't write files: it gives the view's address within the page, and the picture run photographs that. */
export function photograph(view: HostInstance): Promise<string> {
  return Promise.resolve(`#${(view as unknown as HTMLElement).id}`);
}
