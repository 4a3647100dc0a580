/*
 * Draws one selectable answer whose border, background and text colour follow value. It keeps no
 * state of its own: a press reports the opposite value, and the parent decides what is selected
 * next.
 */
import { QelPressable, type QelPressableProps } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { cn } from '@/theme/classNames';

type Props = Omit<QelPressableProps, 'children' | 'onPress'> & {
  /**
   * Shown on a single line, whose font may shrink to 70% of its size to make a long answer fit.
   */
  children: string;
  /** Whether it is selected. */
  value?: boolean;
  /** Gets the opposite of `value`. */
  onPress: (value: boolean) => void;
};

export function OnboardingChoiceButton({ children, value = false, onPress, className, ...props }: Props) {
  return (
    <QelPressable
      {...props}
      onPress={() => onPress(!value)}
      className={cn(
        'min-h-12 items-center justify-center rounded-lg border px-default active:opacity-70',
        value
          ? 'border-border-brand bg-background-brand-subtle'
          : 'border-border-secondary bg-background-secondary web:hover:bg-background-secondary-hover',
        className,
      )}
    >
      <QelText
        weight="medium"
        color={value ? 'brand' : 'primary'}
        numberOfLines={1}
        adjustsFontSizeToFit
        minimumFontScale={0.7}
      >
        {children}
      </QelText>
    </QelPressable>
  );
}
