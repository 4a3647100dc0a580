import { View, type DimensionValue, type StyleProp, type ViewStyle } from 'react-native';
import { Sheen } from '@/components/qel/Sheen';
import { getColorOrVariable } from '@/theme/colors';
import { useTheme } from '@/theme/useTheme';

export type SkeletonProps = {
  width?: DimensionValue;
  height?: DimensionValue;
  /** A palette key ("grayBackground") or a semantic path ("background.tertiary"), as is `shimmerColor`. */
  backgroundColor?: string;
  shimmerColor?: string;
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
  const resolve = (name: string) => getColorOrVariable(name, theme) ?? name;

  return (
    <View
      aria-hidden
      testID={testID}
      style={[{ width, height, borderRadius: 6, overflow: 'hidden', backgroundColor: resolve(backgroundColor) }, style]}
    >
      <Sheen color={resolve(shimmerColor)} />
    </View>
  );
}
