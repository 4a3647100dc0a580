/*
 * Shows a picture either in a box of given size or at a height taken from its proportions. `Image`
 * handles failures for both: it passes them to the retry hook and then to the caller.
 * `AutoHeightImage` measures the picture once it has loaded.
 */
import { Image as SelfSizingImage } from 'expo-image';
import { useState } from 'react';
import { View } from 'react-native';
import { usePictureRetry } from '@/lib/hooks/usePictureRetry';
import { Picture, type PictureProps } from '@/platform/Picture';

export type ImageProps = Pick<PictureProps, 'style' | 'className' | 'resizeMode' | 'testID' | 'onError'> & {
  source: number | { uri: string; cache?: 'reload' };
  /** Takes the height from the picture's proportions. */
  auto?: boolean;
  /**
   * Zero counts as not given and adds no style, in the fixed-size form.
   */
  width?: number;
  height?: number;
  /** What a screen reader says. Without it the picture counts as decoration. */
  alt?: string;
};

export function Image({ auto, width, height, style, alt, onError, ...props }: ImageProps) {
  // React mounts the picture afresh whenever `key` changes, which makes it load again.
  const { key, noteFailure } = usePictureRetry();

  function handleError() {
    noteFailure();
    onError?.();
  }

  // `height` is left out on purpose, since the proportions decide it. `resizeMode` has no effect
  // on this path, which always fits the whole picture.
  if (auto) return <AutoHeightImage key={key} {...{ width, style, alt, ...props }} onError={handleError} />;
  return (
    <Picture
      key={key}
      {...props}
      onError={handleError}
      aria-label={alt}
      aria-hidden={!alt}
      style={[!!width && { width }, !!height && { height }, style]}
    />
  );
}

function AutoHeightImage({ source, width, style, className, alt = '', testID, onError }: ImageProps) {
  // The box is square until the picture loads. One of 300 by 150 then sets 2, so a width of 100
  // gets a height of 50. If both sides are reported as 0, the division gives NaN and the ratio
  // falls back to 1.
  const [aspectRatio, setAspectRatio] = useState(1);
  return (
    <View className={className} style={[{ width, aspectRatio, overflow: 'hidden' }, style]} testID={testID}>
      <SelfSizingImage
        source={source}
        alt={alt}
        contentFit="contain"
        style={{ flex: 1 }}
        onError={onError}
        onLoad={({ source: picture }) => setAspectRatio(picture.width / picture.height || 1)}
      />
    </View>
  );
}
