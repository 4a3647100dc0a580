/*
 * Draws the box shared by fields with a floating label: border, label, content, optional icon and
 * the errors below. It holds no field state; the caller decides through `showPlaceholder`,
 * `isFocused` and `errors` how it looks. Those flags select between fixed styles, and the
 * transitions animate the change from one to the other.
 */
import type { ReactNode } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import Animated, { useReducedMotion } from 'react-native-reanimated';
import { Icon, type IconName } from '@/components/kit/media/Icon';
import { Text, type TextProps } from '@/components/kit/text/Text';
import { fieldProps, keepFocusProps } from '@/platform/inputProps';
import { cn } from '@/theme/classNames';
import { radiusPx } from '@/theme/tokens';
import { useTheme } from '@/theme/useTheme';
import { QelPressable, type QelPressableProps } from '../../qel/QelPressable';

export const BORDER_RADIUS = radiusPx.xs;
const ANIMATION_MS = 200;
/**
 * The label shrinks to 70% and moves up 8. The transform's origin is its top left corner, so it
 * stays aligned with the left edge in both states.
 */
const RAISED = [{ translateY: -8 }, { scale: 0.7 }];
const RESTING = [{ translateY: 0 }, { scale: 1 }];

export type GenericFormControlProps = {
  label?: string | null;
  /** Rests in the box in place of the label. */
  placeholder?: string;
  /** The label rests in the box, and the content is hidden. */
  showPlaceholder?: boolean;
  isFocused?: boolean;
  errors?: readonly string[];
  style?: StyleProp<ViewStyle>;
  /**
   * Called for a press on the box, with or without an icon.
   */
  onPress?: () => void;
  /** Also makes the box a button; without an icon it only hands a press on to the input inside. */
  rightIcon?: IconName;
  children?: ReactNode;
};

/**
 * A caller's classes go last into `cn`, after the box's own.
 */
function Root({ className, ...props }: QelPressableProps) {
  return (
    <QelPressable
      {...props}
      className={cn('min-h-13 rounded-xs bg-background-primary px-sm py-xs shadow-sm', className)}
    />
  );
}

export function NonFocusedBorder() {
  return <View className="pointer-events-none absolute inset-0 rounded-xs border border-input-default-border" />;
}

export function Label(props: TextProps) {
  return <Text color="content.secondary" {...props} />;
}

export function FieldErrors({ errors }: { errors: readonly string[] }) {
  // The message is also the key, so the messages of one field have to differ from each other.
  return errors.map((message) => (
    <Text key={message} role="alert" size="xsmall" color="content.danger" className="mt-2xs">
      {message}
    </Text>
  ));
}

/** The box around a field, whose label rests inside it while it is empty and rises when it is focused or filled. */
export function GenericFormControl({
  label,
  placeholder,
  showPlaceholder = false,
  isFocused = false,
  errors = [],
  style,
  onPress,
  rightIcon,
  children,
}: GenericFormControlProps) {
  const { color, variables } = useTheme();
  // With reduced motion the duration is 0 and the label and border jump straight to their new
  // state.
  const transitionDuration = useReducedMotion() ? 0 : ANIMATION_MS;
  const hasError = errors.length > 0;
  // Only an icon together with `onPress` makes a button. While the label rests, the content is
  // hidden, so the button is named by the label; afterwards no name is set here. In the other case
  // the box is kept out of the accessibility tree and the tab order, leaving both to the input
  // inside.
  const pressable: QelPressableProps =
    rightIcon && onPress
      ? {
          role: 'button',
          'aria-label': showPlaceholder ? (label ?? undefined) : undefined,
          className: 'active:bg-background-primary-hover web:hover:bg-background-primary-hover',
          ...fieldProps,
        }
      : { role: 'none', accessible: false, tabIndex: -1, className: 'web:cursor-text', ...keepFocusProps };

  // The thin border is always there, and the thicker one fades in over it on focus or error, an
  // error's colour winning over that of focus. The content is hidden by opacity and stays mounted,
  // so an input inside keeps its state while the label rests. Both overlays and the label ignore
  // presses, which therefore reach the box.
  return (
    <View style={style}>
      <Root {...pressable} onPress={onPress}>
        <NonFocusedBorder />
        <Animated.View
          className="pointer-events-none absolute inset-0 rounded-xs border-2"
          style={{
            borderColor: hasError ? color.red9 : variables.color.content.primary,
            opacity: isFocused || hasError ? 1 : 0,
            transitionProperty: ['opacity', 'borderColor'],
            transitionDuration,
          }}
        />
        <View className="grow flex-row items-center justify-between gap-xs">
          <Animated.View
            className="pointer-events-none absolute top-1.5 right-xl left-0"
            style={{
              transformOrigin: 'left top',
              transform: showPlaceholder ? RESTING : RAISED,
              transitionProperty: 'transform',
              transitionDuration,
            }}
          >
            <Label
              lines={1}
              adjustsFontSizeToFit
              minimumFontScale={0.7}
              fontStyle={showPlaceholder ? 'book' : 'medium'}
            >
              {showPlaceholder ? (placeholder ?? label) : label}
            </Label>
          </Animated.View>
          <View collapsable={false} className={cn('mt-sm min-w-0 flex-1', showPlaceholder && 'opacity-0')}>
            {children}
          </View>
          {rightIcon && <Icon name={rightIcon} size={16} color="content.secondary" />}
        </View>
      </Root>
      <FieldErrors errors={errors} />
    </View>
  );
}
