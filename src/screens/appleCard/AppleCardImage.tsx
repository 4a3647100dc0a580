import type { StyleProp, ViewStyle } from 'react-native';
import Svg, { Defs, LinearGradient, Path, Rect, Stop } from 'react-native-svg';

/** A white metal card with its chip. */
export const AppleCardImage = ({ style }: { style?: StyleProp<ViewStyle> }) => (
  <Svg width={259} height={163} viewBox="0 0 259 163" accessibilityLabel="Apple Card" style={style}>
    <Defs>
      <LinearGradient id="metal" x1="0" y1="0" x2="1" y2="1">
        <Stop offset="0" stopColor="#fdfdfd" />
        <Stop offset="0.5" stopColor="#ececee" />
        <Stop offset="1" stopColor="#d9dade" />
      </LinearGradient>
      <LinearGradient id="chip" x1="0" y1="0" x2="1" y2="1">
        <Stop offset="0" stopColor="#e7e7ea" />
        <Stop offset="1" stopColor="#bcbdc4" />
      </LinearGradient>
    </Defs>
    <Rect x={0.5} y={0.5} width={258} height={162} rx={14} fill="url(#metal)" stroke="#c9cad0" />
    <Rect x={22} y={62} width={36} height={28} rx={6} fill="url(#chip)" stroke="#a9aab2" />
    <Path d="M22 71h12M22 81h12M58 71H46M58 81H46M34 62v28M46 62v28" stroke="#a9aab2" fill="none" />
  </Svg>
);
