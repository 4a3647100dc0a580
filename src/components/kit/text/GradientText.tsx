import { mix } from 'color2k';
import { clamp } from 'es-toolkit';
import { Text as InheritingText } from 'react-native';
import type { GradientTextProps } from './gradientTextProps';
import { Text } from './Text';

/** Text that runs from one colour to another. A phone fills no letter with a gradient, so each has a step of it. */
export function GradientText({
  children,
  size,
  fontStyle = 'medium',
  style,
  startColor,
  endColor,
  startOffset = 0,
  endOffset = 100,
}: GradientTextProps) {
  const letters = Array.from(children);
  const getColor = (index: number) => {
    const way = (100 * index) / Math.max(1, letters.length - 1);
    return mix(startColor, endColor, clamp((way - startOffset) / (endOffset - startOffset), 0, 1));
  };
  return (
    <Text size={size} fontStyle={fontStyle} style={style} aria-label={children}>
      {letters.map((letter, index) => (
        <InheritingText key={index} style={{ color: getColor(index) }}>
          {letter}
        </InheritingText>
      ))}
    </Text>
  );
}
