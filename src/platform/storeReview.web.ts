import type * as phone from './storeReview';

// No store stands behind the web app.
export const isStoreReviewAvailable: typeof phone.isStoreReviewAvailable = () => Promise.resolve(false);
export const requestStoreReview: typeof phone.requestStoreReview = () => Promise.resolve();
