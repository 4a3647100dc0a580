/*
 * Draws a large icon in a filled circle, with the colours of both chosen by one variant,
 * grey-toned `secondary` unless told otherwise.
 */
import { View } from 'react-native';
import { Icon, type IconName } from '@/components/kit/media/Icon';
import { cn } from '@/theme/classNames';

/**
 * The keys are also the allowed values of the `variant` prop, so a new entry here is enough to
 * offer it.
 */
const VARIANTS = {
  secondary: { circle: 'bg-background-secondary', ink: 'content.secondary' },
  success: { circle: 'bg-background-success', ink: 'content.success' },
  danger: { circle: 'bg-background-danger', ink: 'content.danger' },
} as const;

interface Props {
  icon: IconName;
  variant?: keyof typeof VARIANTS;
}

export function StateIconCircle({ icon, variant = 'secondary' }: Props) {
  const { circle, ink } = VARIANTS[variant];
  return (
    <View className={cn('size-16 items-center justify-center rounded-full', circle)}>
      <Icon name={icon} size={32} color={ink} />
    </View>
  );
}
