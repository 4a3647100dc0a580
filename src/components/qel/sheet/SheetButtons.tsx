/*
 * Provides the two buttons of a sheet: a round icon button for its header and a wide one for its
 * actions. Both pass press, disabled state and test id on to the pressable beneath, and choose
 * their colours by whether the variant is primary.
 */
import type { ComponentProps, ReactNode } from 'react';
import { isIOS } from '@/platform/device';
import { cn } from '@/theme/classNames';
import { QelDynamicIcon } from '../QelIcon';
import { QelButton } from '../QelButton';
import { QelPressable } from '../QelPressable';
import { QelText } from '../QelText';

type ButtonProps = { variant?: 'default' | 'primary'; onPress?: () => void; disabled?: boolean; testID?: string };

/**
 * The label is required because the button shows only an icon and has no text to be named by.
 */
export function SheetHeaderButton({
  icon,
  variant = 'default',
  accessibilityLabel,
  ...props
}: ButtonProps & { icon: ComponentProps<typeof QelDynamicIcon>['name']; accessibilityLabel: string }) {
  const isPrimary = variant === 'primary';
  return (
    <QelPressable
      role="button"
      aria-label={accessibilityLabel}
      className={cn(
        'size-11 items-center justify-center rounded-full',
        // The faint disc keeps the icon readable over a hero picture.
        isPrimary ? 'bg-background-brand' : 'bg-background-page/80',
        props.disabled ? 'opacity-50' : 'active:opacity-60',
      )}
      {...props}
    >
      <QelDynamicIcon name={icon} size="xl" color={isPrimary ? 'content.white' : 'content.primary'} />
    </QelPressable>
  );
}

export function SheetActionButton({ variant = 'default', children, ...props }: ButtonProps & { children: ReactNode }) {
  // Only iOS gets the translucent pill drawn below; other platforms use the regular large button,
  // which receives the variant itself.
  if (!isIOS) {
    return (
      <QelButton variant={variant} size="lg" className="self-stretch rounded-default" {...props}>
        {children}
      </QelButton>
    );
  }

  const isPrimary = variant === 'primary';
  // `disabled` is read here for the look alone, and reaches the pressable through the spread
  // props.
  return (
    <QelPressable
      role="button"
      className={cn(
        'items-center justify-center self-stretch rounded-full px-lg py-md',
        isPrimary ? 'bg-background-brand' : 'bg-background-primary/92',
        props.disabled ? 'opacity-50' : 'active:opacity-70',
      )}
      {...props}
    >
      <QelText weight="medium" color={isPrimary ? 'white' : 'primary'} numberOfLines={1}>
        {children}
      </QelText>
    </QelPressable>
  );
}
