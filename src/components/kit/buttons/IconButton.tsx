import { startCase } from 'es-toolkit';
import type { StyleProp, ViewStyle } from 'react-native';
import type { ColorName } from '@/theme/colors';
import { sizes } from '@/theme/typography';
import { useTheme } from '@/theme/useTheme';
import { PendingIcon } from '../feedback/PendingIcon';
import { InsetShadow } from '../layout/InsetShadow';
import { Icon, type IconName } from '../media/Icon';
import { BUTTON_SIZES, type ButtonSize } from './AbstractButton';
import { Pressable } from './Pressable';

export type IconButtonProps = {
  icon: IconName;
  size?: ButtonSize;
  iconColor?: ColorName;
  onPress?: () => void;
  disabled?: boolean;
  pending?: boolean;
  style?: StyleProp<ViewStyle>;
  stylePressed?: StyleProp<ViewStyle>;
  styleDisabled?: StyleProp<ViewStyle>;
  accessibilityLabel?: string;
  testID?: string;
};

export function IconButton({ icon, size = 'small', iconColor, pending, ...props }: IconButtonProps) {
  const { color, variables } = useTheme();
  const { height, font, hitSlop } = BUTTON_SIZES[size];
  const disabled = Boolean(props.disabled || pending);

  return (
    <Pressable
      role="button"
      aria-label={props.accessibilityLabel ?? startCase(icon)}
      aria-busy={pending}
      disabled={disabled}
      hitSlop={hitSlop}
      onPress={props.onPress}
      testID={props.testID}
      className="focus-ring-outside items-center justify-center overflow-hidden rounded-md border"
      style={({ pressed }) => [
        {
          width: height,
          height,
          backgroundColor: pressed || disabled ? variables.color.background.page : variables.color.background.primary,
          borderColor: pressed ? color.gray9 : variables.color.divider.tertiary,
        },
        props.style,
        pressed && props.stylePressed,
        disabled && props.styleDisabled,
      ]}
    >
      {({ pressed }) => (
        <>
          {pressed && <InsetShadow />}
          {pending ? (
            <PendingIcon size={sizes[font]} />
          ) : (
            <Icon name={icon} size={sizes[font]} color={iconColor ?? (disabled ? 'gray9' : undefined)} />
          )}
        </>
      )}
    </Pressable>
  );
}
