/*
 * Draws a dial with two rings of ticks around the brand mark. The view box is centred on 0, so the
 * circles need no centre of their own.
 */
import { StyleSheet, View } from 'react-native';
import Svg, { Circle } from 'react-native-svg';
import { Mark } from '@/components/kit/feedback/Mark';
import { useCSSColorVariables } from '@/theme/useCSSColorVariable';

const TICKS = 60;

/** The brand mark at the heart of a safe's dial. */
export function LockPicture() {
  const [disc, line, heart] = useCSSColorVariables([
    'background.secondary',
    'border.primaryHover',
    'background.primary',
  ]);
  const tickRadius = 94;
  // The circumference is about 590.6, so a step is about 9.84. A dash of 1 and a gap of 8.84 give
  // 60 fine ticks; a dash of 2 in every five steps gives 12 bold ones.
  const step = (2 * Math.PI * tickRadius) / TICKS;

  return (
    <View className="size-56 items-center justify-center">
      <Svg aria-hidden viewBox="-112 -112 224 224" width="100%" height="100%" style={StyleSheet.absoluteFill}>
        <Circle r={112} fill={disc} />
        <Circle r={tickRadius} fill="none" stroke={line} strokeWidth={6} strokeDasharray={[1, step - 1]} />
        <Circle r={tickRadius} fill="none" stroke={line} strokeWidth={14} strokeDasharray={[2, 5 * step - 2]} />
        <Circle r={66} fill={heart} />
      </Svg>
      <View>
        <Mark size={56} />
      </View>
    </View>
  );
}
