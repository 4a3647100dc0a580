/*
 * Paints a CSS gradient behind the text and clips it to the letters, so one element is enough and
 * the text stays whole.
 */
import type { TextStyle } from 'react-native';
import type { GradientTextProps } from './gradientTextProps';
import { Text } from './Text';

/**
 * The corner keyword follows the shape of the box, which a fixed angle would not.
 */
const ANGLES = { horizontal: '90deg', vertical: '180deg', diagonal: 'to bottom right' };

/** Text that runs from one colour to another. */
export function GradientText({
  children,
  size,
  fontStyle = 'medium',
  style,
  direction = 'diagonal',
  startColor,
  endColor,
  startOffset = 0,
  endOffset = 100,
}: GradientTextProps) {
  const gradient = {
    backgroundImage: `linear-gradient(${ANGLES[direction]}, ${startColor} ${startOffset}%, ${endColor} ${endOffset}%)`,
    backgroundClip: 'text',
    color: 'transparent',
  } as TextStyle;
  // `gradient` must come after `style`: a colour from the caller would otherwise cover the clipped
  // background.
  return (
    <Text size={size} fontStyle={fontStyle} style={[style, gradient]}>
      {children}
    </Text>
  );
}
