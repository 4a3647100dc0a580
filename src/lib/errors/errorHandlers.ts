import { onUncaughtError, type UncaughtErrorHandler } from '@/platform/uncaughtErrors';
import { getSentryDsn, getSentryEnvironment } from '@/state/appSettings/selectors';

import { captureException, configureErrorService } from './errorService';

export const errorHandlers = {
  /** Points error reporting at its collector, when the settings name one. */
  initializeSentry() {
    configureErrorService({ url: getSentryDsn(), environment: getSentryEnvironment() });
  },

  initializeUncaughtExceptionHandler(handler?: UncaughtErrorHandler) {
    onUncaughtError((error, isFatal) => {
      // Nobody else hears of a rejected promise. A fatal error is the handler's to report.
      if (!isFatal) captureException(error);
      handler?.(error, isFatal);
    });
  },
};
