/*
 * Picks a picture's address by its storage provider: built by the caller's function, extended with
 * sizing parameters, or returned as stored.
 */
import type { Maybe } from '@common/lib/guards';

export type GoalImageSize = 'small' | 'medium' | 'large';

export interface GoalPicture {
  imageStorageProvider?: Maybe<string>;
  imageStorageProviderId?: Maybe<string>;
}

const WIDTHS: Record<GoalImageSize, number> = { small: 500, medium: 900, large: 1400 };

type UrlBuilder = (publicId: string, options: { transformation: string; secure: boolean }) => string;

/** Where a goal's picture lies; nothing for a goal without one. Photos come in the `width` asked for. */
export function getSavingsGoalImageUri({
  imageStorageProvider: provider,
  imageStorageProviderId: id,
  size = 'small',
  width,
  cloudinaryUrlBuilder,
}: GoalPicture & { size?: GoalImageSize; width?: Maybe<number>; cloudinaryUrlBuilder?: UrlBuilder }) {
  // Checked first, so a goal without a picture never reaches the error for a missing builder.
  if (!provider || !id) return undefined;
  switch (provider) {
    case 'cloudinary':
      if (!cloudinaryUrlBuilder) throw new Error('cloudinaryUrlBuilder is required for Cloudinary images');
      // Only the size name counts here; `width` has no effect.
      return cloudinaryUrlBuilder(id, { transformation: `goal-${size}`, secure: true });
    case 'unsplash':
      // The stored id must be a full address that already contains a query, since parameters are
      // appended with "&".
      return `${id}&w=${width ?? WIDTHS[size]}&fit=crop&q=80`;
    case 'local':
    case 's3':
      return id;
    default:
      return undefined;
  }
}
