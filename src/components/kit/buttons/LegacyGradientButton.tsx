import { LinearGradient } from 'expo-linear-gradient';
import { View } from 'react-native';
import { Gradient } from '@/theme/styleHelpers';
import { PendingIcon } from '../feedback/PendingIcon';
import { Text } from '../text/Text';
import { LEGACY_BUTTON_SIZES, type ButtonProps } from './Button';
import { Touchable } from './Touchable';

export type LegacyGradientButtonProps = Pick<
  ButtonProps,
  'text' | 'size' | 'disabled' | 'pending' | 'wide' | 'onPress' | 'style' | 'testID'
> & { className?: string };

export function LegacyGradientButton({ text, size = 'large', pending, ...props }: LegacyGradientButtonProps) {
  const { height, padding, radius, iconSize } = LEGACY_BUTTON_SIZES[size];
  const disabled = Boolean(props.disabled || pending);

  return (
    <View
      className={props.className}
      style={[disabled && { opacity: 0.6 }, props.wide && { alignSelf: 'stretch' }, props.style]}
    >
      <Touchable
        role="button"
        aria-label={text}
        aria-busy={pending}
        disabled={disabled}
        onPress={props.onPress}
        testID={props.testID}
        className="focus-ring-outside"
        style={{ borderRadius: radius }}
      >
        <LinearGradient
          colors={Gradient.primary}
          start={{ x: 0, y: 1 }}
          end={{ x: 1, y: 0 }}
          style={{
            height,
            paddingHorizontal: padding,
            borderRadius: radius,
            alignItems: 'center',
            justifyContent: 'center',
          }}
        >
          {pending ? (
            <PendingIcon size={iconSize} color="content.white" />
          ) : (
            <Text size="small" fontStyle="medium" color="content.white" lines={1}>
              {text}
            </Text>
          )}
        </LinearGradient>
      </Touchable>
    </View>
  );
}
