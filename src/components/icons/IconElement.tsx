import { StyleSheet, View, type ColorValue, type StyleProp, type TextStyle } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { getTokenColor, isSemanticColor } from '@/theme/colors';
import { useTheme } from '@/theme/useTheme';
import { drawings, iconExists, type IconName, type Layer } from './drawings';

export type IconElementProps = {
  name: IconName;
  /** A literal colour. A text-colour class or a `color` in the style wins over it. */
  color?: ColorValue;
  size?: number;
  style?: StyleProp<TextStyle>;
  className?: string;
  testID?: string;
};

const styles = StyleSheet.create({
  drawing: { flexShrink: 0, pointerEvents: 'none' },
});

const findColorToken = (className: string) =>
  className
    .split(' ')
    .map((name) => name.startsWith('text-') && name.slice('text-'.length))
    .findLast(isSemanticColor);

function drawLayer({ d, paint, color: ownColor, strokeWidth, transform }: Layer, color: ColorValue, size: number) {
  const ink = ownColor ?? color;
  if (paint === 'fill') return <Path key={d} d={d} fill={ink} fillRule="evenodd" transform={transform} />;
  return (
    <Path
      key={d}
      d={d}
      fill={paint === 'both' ? ink : 'none'}
      stroke={ink}
      // Large icons are drawn with a finer line, so that they weigh the same as the text beside them.
      strokeWidth={strokeWidth ?? (size > 28 ? 1.5 : size > 18 ? 1.8 : 2)}
      strokeLinecap={strokeWidth ? 'butt' : 'round'}
      strokeLinejoin={strokeWidth ? 'miter' : 'round'}
    />
  );
}

/** The bare drawing under the icons of both kits. It is decoration: the control around it carries the name. */
export function IconElement({ name, color, size = 16, style, className, testID }: IconElementProps) {
  const theme = useTheme();
  const token = className && findColorToken(className);
  const ink =
    StyleSheet.flatten(style)?.color ??
    (token ? getTokenColor(token, theme.uiTheme) : (color ?? theme.variables.color.content.primary));

  const drawing = (
    <Svg width={size} height={size} viewBox="0 0 24 24" style={styles.drawing} testID={testID} aria-hidden>
      {iconExists(name) && drawings[name].map((layer) => drawLayer(layer, ink, size))}
    </Svg>
  );
  if (!style && !className) return drawing;
  return (
    <View className={className} style={style}>
      {drawing}
    </View>
  );
}
