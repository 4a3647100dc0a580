/*
 * Wraps `Text` in three fixed looks: a large heading, the quieter text beneath it and a small
 * label. Only `H1` is given the heading role here.
 */
import { Text } from './Text';

type HeadingProps = { text: string; centered?: boolean };

export function H1({ text, centered, includeBottomMargin }: HeadingProps & { includeBottomMargin?: boolean }) {
  // A flag that is off leaves false or undefined in the style array, which React Native skips.
  return (
    <Text
      role="heading"
      size="xxlarge"
      fontStyle="medium"
      style={[centered && { textAlign: 'center' }, includeBottomMargin && { marginBottom: 12 }]}
    >
      {text}
    </Text>
  );
}

/** The explanation under an `H1`. */
export function H2({ text, centered }: HeadingProps) {
  return (
    <Text size="large" color="content.secondary" style={centered && { textAlign: 'center' }}>
      {text}
    </Text>
  );
}

export function Label({ text }: { text: string }) {
  return (
    <Text size="small" fontStyle="medium" color="content.secondary">
      {text}
    </Text>
  );
}
