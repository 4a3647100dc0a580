import type { UncaughtErrorHandler } from './uncaughtErrors';

/** Takes over the errors that nothing else caught. */
export function onUncaughtError(handler: UncaughtErrorHandler) {
  window.addEventListener('error', ({ error, filename }) => {
    // Browser notices carry no error, and an extension's failure is not the app's.
    if (error && !filename.includes('-extension:')) handler(error, true);
  });
  window.addEventListener('unhandledrejection', ({ reason }) => handler(reason, false));
}
