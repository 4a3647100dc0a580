/*
 * Draws a rounded block with a sheen over it to stand in for content that is loading. Fill and
 * sheen are colour names, both resolved against the same theme. The block is hidden from
 * accessibility, so the surrounding view has to announce the loading.
 */
import { View, type DimensionValue, type StyleProp, type ViewStyle } from 'react-native';
import { Sheen } from '@/components/qel/Sheen';
import { resolveColor, type ColorName } from '@/theme/colors';
import { useTheme } from '@/theme/useTheme';

export type SkeletonProps = {
  width?: DimensionValue;
  height?: DimensionValue;
  backgroundColor?: ColorName;
  shimmerColor?: ColorName;
  style?: StyleProp<ViewStyle>;
  testID?: string;
};

/** A loading placeholder of a fixed size. */
export function Skeleton({
  width,
  height,
  backgroundColor = 'background.secondary',
  shimmerColor = 'background.secondaryHover',
  style,
  testID,
}: SkeletonProps) {
  const theme = useTheme();

  // The overflow is hidden to clip the sheen to the rounded corners. The caller's style comes
  // last, so it can replace the radius or the size.
  return (
    <View
      aria-hidden
      testID={testID}
      style={[
        { width, height, borderRadius: 6, overflow: 'hidden', backgroundColor: resolveColor(backgroundColor, theme) },
        style,
      ]}
    >
      <Sheen color={resolveColor(shimmerColor, theme)} />
    </View>
  );
}
