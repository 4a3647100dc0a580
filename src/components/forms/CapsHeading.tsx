import { Text, type TextProps } from '@/components/kit/text/Text';

/** The small upper-case heading over a group of choices. */
export function CapsHeading({ role = 'heading', style, ...props }: TextProps) {
  return (
    <Text
      role={role}
      aria-level={role === 'heading' ? 2 : undefined}
      size="xsmall"
      fontStyle="bold"
      color="content.secondary"
      {...props}
      style={[{ letterSpacing: 0.96, textTransform: 'uppercase' }, style]}
    />
  );
}
