/*
 * Builds the store that the app runs on and starts persisting it. All of this happens when the
 * module is first evaluated, and later imports get the same store. The references are handed over
 * step by step, each as soon as its object exists.
 */
import { Settings } from 'luxon';
import { apiGroups } from '@/lib/rest/apiGroups';
import { navigationV2Middleware } from '@/navigation/navigationV2Middleware';
import { createStore } from '@/state/createStore';
import { listenerMiddleware } from '@/state/listeners';
import { analyticsMiddleware } from '@/state/middlewares/analyticsMiddleware';
import { apolloMiddleware } from '@/state/middlewares/apolloMiddleware';
import { appInitializationMiddleware } from '@/state/middlewares/appInitializationMiddleware';
import { appStateMiddleware } from '@/state/middlewares/appStateMiddleware';
import { budgetingSystemMiddleware } from '@/state/middlewares/budgetingSystemMiddleware';
import { localAuthenticationMiddleware } from '@/state/middlewares/localAuthenticationMiddleware';
import { localizationMiddleware } from '@/state/middlewares/localizationMiddleware';
import { netInfoMiddleware } from '@/state/middlewares/netInfoMiddleware';
import { screenshotMiddleware } from '@/state/middlewares/screenshotMiddleware';
import { sharedStorageMiddleware } from '@/state/middlewares/sharedStorageMiddleware';
import { startPersisting } from '@/state/persistence/persistRoot';
import { setPersistor, setStore } from '@/state/storeRef';

// The app speaks one language. Set before the first date is made, which would ask for the device's, and wait for it.
Settings.defaultLocale = 'en-US';

/**
 * The middlewares are an argument, so the catalogue can call `createStore` with the same API
 * groups and an empty list.
 */
export const store = createStore({
  api: apiGroups,
  middlewares: [
    appStateMiddleware,
    appInitializationMiddleware,
    localAuthenticationMiddleware,
    apolloMiddleware,
    localizationMiddleware,
    analyticsMiddleware,
    listenerMiddleware,
    sharedStorageMiddleware,
    navigationV2Middleware,
    netInfoMiddleware,
    budgetingSystemMiddleware,
    screenshotMiddleware,
  ],
});

// Persisting dispatches at once, and a middleware may ask for the store.
setStore(store);

/**
 * The stored state isn't back yet when this is exported. Code that needs it waits, as `initialize`
 * does with `whenRestored(persistor)`.
 */
export const persistor = startPersisting(store);

// Whatever runs during `startPersisting` can reach the store by its reference, but not yet the
// persistor.
setPersistor(persistor);
