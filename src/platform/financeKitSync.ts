import { requireOptionalNativeModule } from 'expo';
import type { AppleFinanceKitSyncInitiator } from '@common/constants/appleCard';

interface FinanceKitSyncModule {
  /** Whether this system offers FinanceKit. */
  isApiAvailable: () => Promise<boolean>;
  isAuthorized: () => Promise<boolean>;
  /** Asks the person; resolves to their answer. */
  requestAuthorization: () => Promise<boolean>;
  /** Sends what the phone knows since that day, or all of it, to the server. */
  performSync: (initiator: AppleFinanceKitSyncInitiator, since?: string) => Promise<void>;
}

const none = () => Promise.resolve(false);

/** Builds without the native module behave like a system without FinanceKit. */
const missing: FinanceKitSyncModule = {
  isApiAvailable: none,
  isAuthorized: none,
  requestAuthorization: none,
  performSync: () => Promise.reject(new Error('FinanceKit is not available')),
};

export const FinanceKitSync = requireOptionalNativeModule<FinanceKitSyncModule>('FinanceKitSync') ?? missing;
