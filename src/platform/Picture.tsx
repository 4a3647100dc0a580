import { Image } from 'expo-image';
import type { ImageProps } from 'react-native';
import { withUniwind } from 'uniwind';

const StyledImage = withUniwind(Image);

export type PictureProps = Pick<ImageProps, 'aria-label' | 'aria-hidden' | 'className' | 'testID'> & {
  source: number | { uri?: string; cache?: 'reload' };
  resizeMode?: 'cover' | 'contain';
  style?: ImageProps['style'];
  onLoadStart?: () => void;
  onLoad?: () => void;
  onError?: () => void;
};

/** React Native's own leaves what it has shown in a cache that nobody can empty. */
export const Picture = ({ source, resizeMode, 'aria-label': label, ...props }: PictureProps) => (
  <StyledImage
    {...props}
    source={source}
    contentFit={resizeMode}
    cachePolicy={typeof source === 'object' && source.cache ? 'none' : 'disk'}
    accessible={Boolean(label)}
    accessibilityLabel={label}
  />
);

/** Empties the caches, where receipts are too. */
export const forgetPictures = () => Promise.all([Image.clearDiskCache(), Image.clearMemoryCache()]);
