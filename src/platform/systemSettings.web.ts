/**
 * Rejects on every call, so callers need a path for failure.
 */
export const openAppSettings = (): Promise<void> =>
  Promise.reject(new Error("A page can't open the browser's settings."));
