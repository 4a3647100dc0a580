export type UncaughtErrorHandler = (error: unknown, isFatal: boolean) => void;

/** Takes over the errors that nothing else caught. */
export function onUncaughtError(handler: UncaughtErrorHandler) {
  const showDeveloperOverlay = ErrorUtils.getGlobalHandler();
  ErrorUtils.setGlobalHandler((error, isFatal) => {
    handler(error, Boolean(isFatal));
    if (__DEV__) showDeveloperOverlay(error, isFatal);
  });
}
