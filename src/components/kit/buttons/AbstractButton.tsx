/*
 * Draws a button in two layers: an outer Pressable handles touch, focus and accessibility, and an
 * inner View carries the fill, border and shadow. The size picks the measurements, and the
 * Pressable's render function then restyles the inner layer whenever the pressed state changes,
 * calling renderContent for the icons and label. The styles are arrays in which later entries win,
 * so their order decides which prop prevails.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { cn } from '@/theme/classNames';
import type { LiteralColor } from '@/theme/colors';
import { Radius, Shadow } from '@/theme/styleHelpers';
import { MAX_FONT_SIZE_MULTIPLIER, sizes } from '@/theme/typography';
import { useTheme } from '@/theme/useTheme';
import { PendingIcon } from '../feedback/PendingIcon';
import { InsetShadow } from '../layout/InsetShadow';
import { Icon, type IconName } from '../media/Icon';
import { Text } from '../text/Text';
import { Pressable } from './Pressable';

/** The hit slop brings the low ones to a touch target of 44 points. */
export const BUTTON_SIZES = {
  small: { height: 36, paddingHorizontal: 12, font: 'small', hitSlop: 4 },
  medium: { height: 40, paddingHorizontal: 16, font: 'base', hitSlop: 2 },
  large: { height: 48, paddingHorizontal: 16, font: 'large', hitSlop: undefined },
} as const;

/**
 * Used only when no backgroundStyleDisabled is given; passing one replaces this dimming instead of
 * adding to it.
 */
const DIMMED = { opacity: 0.5 };

export type ButtonSize = keyof typeof BUTTON_SIZES;

export type AbstractButtonProps = {
  children?: ReactNode;
  size?: ButtonSize;
  disabled?: boolean;
  /** Shows a loader in place of the content and refuses presses. */
  pending?: boolean;
  leftIcon?: IconName;
  rightIcon?: IconName;
  onPress?: () => void;
  wide?: boolean;
  /**
   * Goes to the outer Pressable, so it suits margins and placement; the backgroundStyle props go
   * to the inner View that is drawn.
   */
  style?: StyleProp<ViewStyle>;
  backgroundStyle?: StyleProp<ViewStyle>;
  backgroundStylePressed?: StyleProp<ViewStyle>;
  backgroundStyleDisabled?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  textStylePressed?: StyleProp<TextStyle>;
  textStyleDisabled?: StyleProp<TextStyle>;
  /**
   * Replaces the height that comes from size, while font, side padding and hit slop still follow
   * size. With textWrap the minimum height still holds, so 30 on a small button leaves it at 36.
   */
  height?: number;
  borderRadius?: number;
  /**
   * One line by default; has no effect with textWrap, which sets no limit.
   */
  numberOfLines?: number;
  /** Lets the label wrap, and the button grow with it. */
  textWrap?: boolean;
  maxFontSizeMultiplier?: number;
  allowFontScaling?: boolean;
  accessibilityLabel?: string;
  testID?: string;
};

/** The base that `PrimaryButton`, `DefaultButton` and `DangerButton` dress. */
export function AbstractButton(props: AbstractButtonProps) {
  const { children, pending, leftIcon, rightIcon, textWrap, borderRadius, numberOfLines = 1 } = props;
  const theme = useTheme();
  const { background, divider } = theme.variables.color;
  // The slop is added above and below: small gives 36 + 4 + 4 = 44 and medium 40 + 2 + 2 = 44,
  // while large is 48 already.
  const { height, paddingHorizontal, font, hitSlop } = BUTTON_SIZES[props.size ?? 'small'];
  // Pending counts as disabled, so it also brings the disabled styles and drops the shadow.
  const disabled = Boolean(props.disabled || pending);

  function renderContent(pressed: boolean) {
    // The disabled text style is left out of this list and added to the label alone, so the icons
    // do not take its colour.
    const textStyle = [props.textStyle, pressed && props.textStylePressed];
    // Icons and loader match the label: the size comes from the same font key, and the colour from
    // the flattened text style, where a pressed colour beats the resting one. With no colour set,
    // undefined is passed on.
    const icon = { size: sizes[font], color: StyleSheet.flatten(textStyle)?.color as LiteralColor | undefined };
    // While pending the content stays, unseen: the button keeps its width and its spoken name.
    return (
      <>
        <View className={cn('shrink flex-row items-center gap-xs', pending && 'opacity-0')}>
          {leftIcon && <Icon name={leftIcon} {...icon} />}
          <Text
            size={font}
            fontStyle="medium"
            lines={textWrap ? undefined : numberOfLines}
            maxFontSizeMultiplier={props.maxFontSizeMultiplier ?? MAX_FONT_SIZE_MULTIPLIER}
            allowFontScaling={props.allowFontScaling}
            style={[{ flexShrink: 1, textAlign: 'center' }, textStyle, disabled && props.textStyleDisabled]}
          >
            {children}
          </Text>
          {rightIcon && <Icon name={rightIcon} {...icon} />}
        </View>
        {pending && (
          <View aria-hidden className="absolute inset-0 items-center justify-center">
            <PendingIcon {...icon} />
          </View>
        )}
      </>
    );
  }

  // On the outer layer the radius comes last, so a borderRadius inside style is overridden; use
  // the borderRadius prop, which rounds both layers. On the inner layer the pressed style beats
  // backgroundStyle, the disabled style beats both, and the height and borderRadius props beat
  // them all.
  return (
    <Pressable
      role="button"
      aria-label={props.accessibilityLabel}
      aria-busy={pending}
      disabled={disabled}
      hitSlop={{ top: hitSlop, bottom: hitSlop }}
      onPress={props.onPress}
      testID={props.testID}
      className="focus-ring-outside"
      style={[props.style, props.wide && { alignSelf: 'stretch' }, { borderRadius: borderRadius ?? Radius.small }]}
    >
      {({ pressed }) => (
        <View
          className="flex-row items-center justify-center overflow-hidden rounded-md border"
          style={[
            { backgroundColor: background.primary, borderColor: divider.tertiary, paddingHorizontal },
            textWrap ? { minHeight: height, paddingVertical: 6 } : { height },
            !pressed && !disabled && Shadow.small({ theme }),
            props.backgroundStyle,
            pressed && props.backgroundStylePressed,
            disabled && (props.backgroundStyleDisabled ?? DIMMED),
            props.height !== undefined && { height: props.height },
            borderRadius !== undefined && { borderRadius },
          ]}
        >
          {pressed && <InsetShadow />}
          {renderContent(pressed)}
        </View>
      )}
    </Pressable>
  );
}
