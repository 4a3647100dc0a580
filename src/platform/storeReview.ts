export { isAvailableAsync as isStoreReviewAvailable, requestReview as requestStoreReview } from 'expo-store-review';
