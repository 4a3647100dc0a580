import { onUncaughtError, type UncaughtErrorHandler } from '@/platform/uncaughtErrors';
import { getSentryDsn, getSentryEnvironment } from '@/state/appSettings/selectors';

import { configureErrorService } from './errorService';

export const errorHandlers = {
  /** Points error reporting at its collector, when the settings name one. */
  initializeSentry() {
    configureErrorService({ url: getSentryDsn(), environment: getSentryEnvironment() });
  },

  initializeUncaughtExceptionHandler(handler?: UncaughtErrorHandler) {
    onUncaughtError((error, isFatal) => handler?.(error, isFatal));
  },
};
