/*
 * Checks the address built for each provider, that an explicit width replaces the size, and that
 * an unknown provider yields undefined.
 */
import { getSavingsGoalImageUri } from './goalImageUri';

/**
 * It already has a query, so parameters can follow with an ampersand.
 */
const PHOTO = 'https://photos.example/1?ixid=a';

test.each([
  ['unsplash', PHOTO, { size: 'medium' as const }, `${PHOTO}&w=900&fit=crop&q=80`],
  ['unsplash', PHOTO, { width: 300 }, `${PHOTO}&w=300&fit=crop&q=80`],
  ['s3', PHOTO, { size: 'large' as const }, PHOTO],
  ['local', '', {}, undefined],
  ['elsewhere', PHOTO, {}, undefined],
])('%s %j with %j', (imageStorageProvider, imageStorageProviderId, options, uri) => {
  expect(getSavingsGoalImageUri({ imageStorageProvider, imageStorageProviderId, ...options })).toBe(uri);
});
