/*
 * Draws one row of the drawer menu: an icon, a title and an optional badge inside a pressable.
 * Whether the row is active decides its background, its icon variant, its text weight and what
 * assistive technology is told. Properties it does not use itself, such as the press handler or
 * link properties, pass straight to the pressable.
 */
import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { Icon, quorvanIconExists, type IconName } from '@/components/kit/media/Icon';
import { Text } from '@/components/kit/text/Text';
import { QelPressable } from '@/components/qel/QelPressable';
import { cn } from '@/theme/classNames';
import type { ColorName } from '@/theme/colors';

interface Props {
  /**
   * A string is set in the row's colour and weight on a single line. Any other node is drawn as it
   * is and must bring its own styling.
   */
  title: ReactNode;
  icon: IconName;
  onPress: () => void;
  isActive?: boolean;
  disabled?: boolean;
  color?: ColorName;
  /**
   * Gives way to medium while the row is active.
   */
  weight?: 'book' | 'medium' | 'bold';
  badge?: ReactNode;
  style?: StyleProp<ViewStyle>;
}

export function DrawerMenuItem({
  title,
  icon,
  isActive,
  color = 'content.primary',
  weight = 'book',
  badge,
  ...props
}: Props) {
  // An active "receipt" asks for "receipt-filled". Not every icon need have such a variant, so the
  // plain one is kept where the lookup finds none.
  const filledIcon = `${icon}-filled`;
  return (
    <QelPressable
      {...props}
      aria-current={isActive ? 'page' : undefined}
      className={cn(
        'mx-xs h-[46px] flex-row items-center gap-default rounded-lg px-default',
        isActive
          ? 'bg-background-brand-subtle'
          : 'active:bg-background-secondary-hover web:hover:bg-background-secondary',
        props.disabled && 'opacity-50',
      )}
    >
      <Icon name={isActive && quorvanIconExists(filledIcon) ? filledIcon : icon} size={18} color={color} />
      {typeof title === 'string' ? (
        <Text lines={1} color={color} fontStyle={isActive ? 'medium' : weight} className="shrink">
          {title}
        </Text>
      ) : (
        title
      )}
      {badge}
    </QelPressable>
  );
}
