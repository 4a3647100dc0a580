import { Text, type TextProps } from './Text';

/** A run of emphasised words inside a longer text. */
export function MediumText(props: TextProps) {
  return <Text fontStyle="medium" {...props} />;
}
