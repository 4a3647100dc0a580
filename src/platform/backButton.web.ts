import type { BackTarget } from './backButton';

/**
 * Escape, which closes things as a phone's back button does, but no more of a changed form than a click beside it. The
 * browser's Back goes through its history.
 */
export function listenForBack({ goBack, losesChanges }: BackTarget) {
  // Text fields stop key events on their way up, so listen on the way down but act after everyone had a say.
  function handleKeyDown(event: KeyboardEvent) {
    if (event.key !== 'Escape' || event.repeat || event.isComposing) return;
    setTimeout(() => {
      if (!event.defaultPrevented && !losesChanges()) goBack();
    });
  }

  window.addEventListener('keydown', handleKeyDown, true);
  return () => window.removeEventListener('keydown', handleKeyDown, true);
}
