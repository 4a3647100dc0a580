import type { BackListener, BackTarget } from './backButton';

const GUARD = 'back-guard';

/**
 * Escape and the browser's Back. While something can be closed, the history holds one guard entry for Back
 * to use up; screens and their props never enter the history.
 */
export function listenForBack({ canGoBack, goBack }: BackTarget): BackListener {
  let isGuarded = false;

  function refresh() {
    if (isGuarded || !canGoBack()) return;
    isGuarded = true;
    history.pushState(GUARD, '');
  }

  function handlePopState(event: PopStateEvent) {
    // Landing on the guard is the browser's Forward.
    isGuarded = event.state === GUARD;
    if (isGuarded) return;
    // An alert lies above everything, and closing it is its "cancel".
    const alert = document.querySelector<HTMLDialogElement>('dialog[open]');
    if (alert) alert.close();
    else goBack();
    refresh();
  }

  // Text fields stop key events on their way up, so listen on the way down but act after everyone had a say.
  function handleKeyDown(event: KeyboardEvent) {
    if (event.key !== 'Escape' || event.repeat || event.isComposing) return;
    setTimeout(() => {
      if (!event.defaultPrevented) goBack();
    });
  }

  history.replaceState(null, '');
  window.addEventListener('popstate', handlePopState);
  window.addEventListener('keydown', handleKeyDown, true);
  return {
    refresh,
    remove() {
      window.removeEventListener('popstate', handlePopState);
      window.removeEventListener('keydown', handleKeyDown, true);
    },
  };
}
