/*
 * Draws a round avatar, choosing among a loading placeholder, an initial on a colour, a photo and
 * a generic figure. `Avatar` settles loading, clipping and pressing, while `Face` picks what fills
 * the circle. The `size` goes to both, so the square face exactly fills the border that clips it.
 */
import { getLuminance } from 'color2k';
import { View } from 'react-native';
import { lightTheme } from '@/theme/Theme';
import { Touchable } from '../buttons/Touchable';
import { Skeleton } from '../feedback/Skeleton';
import { Text } from '../text/Text';
import { AvatarBorder } from './AvatarBorder';
import { Icon } from './Icon';
import { Image } from './Image';

export type AvatarProps = {
  isLoading?: boolean;
  /** An address or an asset. */
  image?: string | number | null;
  /**
   * Called when the photo fails to load. The avatar doesn't fall back to another face by itself,
   * so the parent has to clear `image` for that.
   */
  onImageError?: () => void;
  /** Shown in place of the image when `initialBackgroundColor` is given too. */
  initial?: string | null;
  /**
   * Without a colour the initial is ignored, and the photo or the generic figure shows.
   */
  initialBackgroundColor?: string | null;
  onPress?: () => void;
  size?: number;
  accessibilityLabel?: string;
};

/**
 * Above this luminance the letter turns dark, taken from the light theme because the ground is the
 * same in both themes. A colour that isn't a `#` with six hex digits counts as not pale and gets a
 * white letter.
 */
const PALE_LUMINANCE = 0.4;

// The colour comes from the server, and the parser throws on one that it can't read.
const isPale = (color: string) => /^#[\da-f]{6}$/i.test(color) && getLuminance(color) > PALE_LUMINANCE;

/**
 * The order of the checks is the order of precedence: initial with colour, then photo, then
 * figure.
 */
function Face({ image, onImageError, initial, initialBackgroundColor, size }: AvatarProps & { size: number }) {
  const box = { width: size, height: size };
  if (initial && initialBackgroundColor) {
    // At size 48 this gives round(22.56) = 23; at 16 it would give 8, which is also the floor.
    // Font scaling is off for the letter, as it would outgrow the fixed circle.
    const fontSize = Math.max(8, Math.round(size * 0.47));
    return (
      <View className="items-center justify-center" style={[box, { backgroundColor: initialBackgroundColor }]}>
        <Text
          color={isPale(initialBackgroundColor) ? lightTheme.variables.color.content.primary : 'content.white'}
          fontStyle="medium"
          allowFontScaling={false}
          style={{ fontSize, lineHeight: fontSize * 1.2 }}
        >
          {initial.toUpperCase()}
        </Text>
      </View>
    );
  }
  // An address is wrapped with a `reload` cache mode, so that a picture changed under the same
  // address is fetched again. An asset number is passed on as it is.
  if (image) {
    const source = typeof image === 'string' ? { uri: image, cache: 'reload' as const } : image;
    return <Image {...box} source={source} onError={onImageError} />;
  }
  return (
    <View className="items-center justify-center bg-background-tertiary" style={box}>
      <Icon name="user" size={size * 0.55} color="content.secondary" />
    </View>
  );
}

/** The older kit's avatar: an initial on a colour, a photo, or a generic figure. */
export function Avatar({
  isLoading,
  onPress,
  size = 34,
  accessibilityLabel = 'Profile picture',
  ...face
}: AvatarProps) {
  // Comes before everything else, so a loading avatar takes no press even with `onPress` given.
  if (isLoading) return <Skeleton width={size} height={size} style={{ borderRadius: size / 2 }} />;

  const picture = (
    <AvatarBorder style={{ width: size, height: size }}>
      <Face {...face} size={size} />
    </AvatarBorder>
  );
  // Without a handler there is no pressable, and `accessibilityLabel` goes unused.
  if (!onPress) return picture;
  return (
    <Touchable
      useMinimumArea
      aria-label={accessibilityLabel}
      onPress={onPress}
      className="rounded-round"
      style={{ width: size }}
    >
      {picture}
    </Touchable>
  );
}
