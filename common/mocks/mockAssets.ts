import { images } from '../generated/sampleSchema';

type MockAssets = Readonly<typeof images & { RECEIPT_IMAGE: string; PROFILE_PICTURE: string } & Record<string, string>>;

/** Addresses of the sample pictures. A key without a picture gives "". */
export const mockAssets = new Proxy(Object.freeze(images) as MockAssets, {
  get: (pictures, key) => (typeof key === 'string' ? (pictures[key] ?? '') : undefined),
});
