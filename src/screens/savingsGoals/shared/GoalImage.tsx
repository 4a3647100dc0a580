import { Image, type ImageContentPosition } from 'expo-image';
import { LinearGradient } from 'expo-linear-gradient';
import { memo } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import type { GoalImageSize, GoalPicture } from '@common/lib/savingsGoals/goalImageUri';
import { getGoalImageUri, GOAL_IMAGE_GRADIENT_COLORS, GOAL_IMAGE_GRADIENT_COLORS_ARCHIVED } from './goalPictures';

type Props = GoalPicture & {
  size?: GoalImageSize;
  /** In pixels, for photos. */
  width?: number;
  /** Which part stays where the box is wider than the picture: the middle unless given. */
  contentPosition?: ImageContentPosition;
  showGradient?: boolean;
  archived?: boolean;
  className?: string;
  style?: StyleProp<ViewStyle>;
  gradientStyle?: StyleProp<ViewStyle>;
};

/** A goal's picture. It fills a box whose size comes from `style`, which stays plain while there is no picture. */
export const GoalImage = memo(function GoalImage({
  imageStorageProvider,
  imageStorageProviderId,
  size,
  width,
  contentPosition,
  showGradient = true,
  archived = false,
  className,
  style,
  gradientStyle,
}: Props) {
  const uri = getGoalImageUri({ imageStorageProvider, imageStorageProviderId, size, width });
  return (
    <View aria-hidden className={className} style={[styles.box, style]}>
      {!!uri && (
        <Image
          source={uri}
          alt=""
          contentFit="cover"
          contentPosition={contentPosition}
          recyclingKey={uri}
          style={StyleSheet.absoluteFill}
        />
      )}
      {showGradient && (
        <LinearGradient
          colors={archived ? GOAL_IMAGE_GRADIENT_COLORS_ARCHIVED : GOAL_IMAGE_GRADIENT_COLORS}
          start={TOP}
          end={BOTTOM}
          style={[StyleSheet.absoluteFill, gradientStyle]}
        />
      )}
    </View>
  );
});

const TOP = { x: 0, y: 0 };
const BOTTOM = { x: 0, y: 1 };

const styles = StyleSheet.create({ box: { overflow: 'hidden' } });
