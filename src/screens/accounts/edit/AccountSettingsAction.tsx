/*
 * Draws a title with an optional subtitle and, when it is given an onPress, a button under them.
 * It keeps no state: the caller decides whether the action is pending and what a press does.
 */
import { View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { DefaultButton } from '@/components/kit/buttons/DefaultButton';
import { QelText } from '@/components/qel/QelText';
import { cn } from '@/theme/classNames';

interface Props {
  title: string;
  subtitle?: string;
  /**
   * Has no effect without onPress, since the label is drawn inside the button that onPress brings.
   */
  buttonLabel?: string;
  buttonLabelStyle?: StyleProp<TextStyle>;
  /**
   * When it is left out, the border is drawn, which parts the action from what follows.
   */
  hideBottomBorder?: boolean;
  pending?: boolean;
  /** Without it there is no button. */
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
}

/** An action of a settings screen, with its title and what it does. */
export function AccountSettingsAction({ title, subtitle, buttonLabel, hideBottomBorder, onPress, ...props }: Props) {
  return (
    <View
      className={cn('gap-xs bg-background-primary p-xl', !hideBottomBorder && 'border-b border-divider-primary')}
      style={props.style}
    >
      <QelText size="sm" weight="medium">
        {title}
      </QelText>
      {!!subtitle && (
        <QelText size="sm" color="secondary">
          {subtitle}
        </QelText>
      )}
      {onPress && (
        <View className="mt-2xs items-start">
          <DefaultButton textStyle={props.buttonLabelStyle} pending={props.pending} onPress={onPress}>
            {buttonLabel}
          </DefaultButton>
        </View>
      )}
    </View>
  );
}
