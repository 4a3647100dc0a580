import { Text, type TextProps } from '@/components/kit/text/Text';

/** The small upper-case heading over a group of choices. */
export function CapsHeading({ style, ...props }: TextProps) {
  return (
    <Text
      role="heading"
      aria-level={2}
      size="xsmall"
      fontStyle="bold"
      color="textLight"
      {...props}
      style={[{ letterSpacing: 0.96, textTransform: 'uppercase' }, style]}
    />
  );
}
