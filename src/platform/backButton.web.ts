import type { BackTarget } from './backButton';

/** Escape, which closes things as a phone's back button does. The browser's Back goes through its history. */
export function listenForBack({ goBack }: BackTarget) {
  // Text fields stop key events on their way up, so listen on the way down but act after everyone had a say.
  function handleKeyDown(event: KeyboardEvent) {
    if (event.key !== 'Escape' || event.repeat || event.isComposing) return;
    setTimeout(() => {
      if (!event.defaultPrevented) goBack();
    });
  }

  window.addEventListener('keydown', handleKeyDown, true);
  return () => window.removeEventListener('keydown', handleKeyDown, true);
}
