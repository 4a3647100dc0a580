import { Touchable, type TouchableProps } from '@/components/kit/buttons/Touchable';
import { Icon, type IconName } from '@/components/kit/media/Icon';
import { cn } from '@/theme/classNames';
import type { ColorName } from '@/theme/colors';
import { NAV_BUTTON_SIZE } from '../presets';
import { getIconLabel } from './iconLabels';

/** The touch area that every control in a top bar shares. */
export function BarTouchable({ className, ...props }: TouchableProps) {
  return (
    <Touchable
      {...props}
      className={cn(
        'h-11 items-center justify-center rounded-pill',
        props.disabled ? 'opacity-40' : 'web:hover:bg-content-secondary/10',
        className,
      )}
    />
  );
}

type Props = TouchableProps & {
  icon: IconName;
  color?: ColorName;
  /** For the second and third button of a side, which sit closer together. */
  isNarrow?: boolean;
};

export function BarIconButton({ icon, color = 'navBar.primary.tint', isNarrow, ...props }: Props) {
  return (
    <BarTouchable
      {...props}
      aria-label={props['aria-label'] ?? getIconLabel(icon)}
      className={isNarrow ? 'w-10' : 'w-11'}
    >
      <Icon name={icon} size={NAV_BUTTON_SIZE} color={color} />
    </BarTouchable>
  );
}
