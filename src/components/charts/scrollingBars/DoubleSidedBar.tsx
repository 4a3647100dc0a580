/*
 * Draws two coloured bars from a pair of values, with an optional label above the upper one. The
 * geometry helper turns the values into edges, and these position both bars and the label.
 */
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { useSelector } from '@/state/hooks';
import { getIsPrivacyMode } from '@/state/persistentUi/selectors';
import { QelText } from '@/components/qel/QelText';
import { getDoubleSidedEdges, type DoubleSidedValues } from './barGeometry';

export type DoubleSidedBarProps = DoubleSidedValues & {
  topColor: string;
  bottomColor: string;
  /** Stands above the upper bar. */
  label?: string;
  /**
   * Applied after the absolute fill, so insets given here shrink the area in which both bars are
   * drawn.
   */
  style?: StyleProp<ViewStyle>;
  /**
   * Comes last in the bar's style list and so overrides its edges and colour.
   */
  topBarStyle?: StyleProp<ViewStyle>;
  bottomBarStyle?: StyleProp<ViewStyle>;
};

/** One bar above and one below a zero line. It fills its parent, and is left out in privacy mode. */
export function DoubleSidedBar({
  topColor,
  bottomColor,
  label,
  style,
  topBarStyle,
  bottomBarStyle,
  ...values
}: DoubleSidedBarProps) {
  // The hook has to run before the early return, so that hooks are called in the same order on
  // each render.
  const isPrivacyMode = useSelector(getIsPrivacyMode);
  if (isPrivacyMode) return null;

  const { upper, lower } = getDoubleSidedEdges(values);
  return (
    <View style={[StyleSheet.absoluteFill, style]}>
      <View className="absolute inset-x-0 rounded-md" style={[upper, { backgroundColor: topColor }, topBarStyle]} />
      <View
        className="absolute inset-x-0 rounded-md"
        style={[lower, { backgroundColor: bottomColor }, bottomBarStyle]}
      />
      {!!label && (
        <View className="absolute -inset-x-5 -mt-6" style={{ top: upper.top }}>
          <QelText size="xs" weight="medium" numberOfLines={1} className="text-center">
            {label}
          </QelText>
        </View>
      )}
    </View>
  );
}
