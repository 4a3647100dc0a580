/*
 * Lays out one row of a form: label and explanation in a column on the left, a control on the
 * right. The control is a `Field.Switch` that gets the field's name and no value, so the row
 * itself holds no state. A `rightComponent` takes the place of the switch.
 */
import type { ReactNode } from 'react';
import { View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { Text, type TextProps } from '@/components/kit/text/Text';
import { cn } from '@/theme/classNames';
import { spacePx } from '@/theme/tokens';
import { Field } from './Field';

/**
 * Stands before the caller's `touchableStyle` in the list, which can therefore override each of
 * these.
 */
const switchTouchableStyle: ViewStyle = { width: 48, paddingVertical: spacePx.xs, paddingHorizontal: 0 };

function Subtext(props: TextProps) {
  return <Text size="small" color="content.secondary" {...props} />;
}

type Props = {
  /**
   * Without a name and a `rightComponent`, the right side stays empty.
   */
  name?: string;
  /**
   * Goes to the switch as well, with `hideLabel`, since the text is already drawn on the left.
   */
  label?: string;
  /**
   * A string is wrapped in `Subtext` and takes `subtextStyle`; anything else is drawn as it is,
   * and that style doesn't reach it.
   */
  subtext?: ReactNode;
  /**
   * Limits the whole left column, so the label wraps at this width too.
   */
  subtextMaxWidth?: number;
  hideBottomBorder?: boolean;
  /**
   * Reaches the switch only: the texts and a `rightComponent` don't change with it.
   */
  disabled?: boolean;
  /** Drawn instead of the switch. */
  rightComponent?: ReactNode;
  style?: StyleProp<ViewStyle>;
  labelStyle?: StyleProp<TextStyle>;
  subtextStyle?: StyleProp<TextStyle>;
  touchableStyle?: StyleProp<ViewStyle>;
  editableAreaStyle?: StyleProp<ViewStyle>;
};

/** A switch of the form, with a label and an explanation. */
export function ToggleFieldWithText({ name, label, subtext, subtextMaxWidth = 255, rightComponent, ...props }: Props) {
  // The `??` below falls back to the switch for null and undefined alone, so a `rightComponent` of
  // `false` leaves the row with no control at all.
  return (
    <View
      className={cn(
        'flex-row items-start justify-between gap-default border-b bg-background-primary p-xl',
        props.hideBottomBorder ? 'border-transparent' : 'border-divider-primary',
      )}
      style={props.style}
    >
      <View className="flex-1 gap-xs" style={{ maxWidth: subtextMaxWidth }}>
        <Text size="small" fontStyle="medium" style={props.labelStyle}>
          {label}
        </Text>
        {typeof subtext === 'string' ? <Subtext style={props.subtextStyle}>{subtext}</Subtext> : subtext}
      </View>
      {rightComponent ??
        (name !== undefined && (
          <Field.Switch
            name={name}
            label={label}
            hideLabel
            hideDivider
            disabled={props.disabled}
            touchableStyle={[switchTouchableStyle, props.touchableStyle]}
            editableAreaStyle={props.editableAreaStyle}
          />
        ))}
    </View>
  );
}
