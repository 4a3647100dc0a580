/*
 * Lays out a centred message for a place without content: icon, title, subtitle, button and
 * footer, from top to bottom. Only the title has a fallback, and the other parts vanish when they
 * are not given. The component holds no state: pending and press handling come from the caller and
 * go on to whichever button is drawn.
 */
import type { ComponentProps, ReactElement, ReactNode } from 'react';
import { View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { cn } from '@/theme/classNames';
import { Font } from '@/theme/typography';
import { Button } from '../buttons/Button';
import { DefaultButton } from '../buttons/DefaultButton';
import { Icon, type IconName } from '../media/Icon';
import { Text } from '../text/Text';

type Props = {
  /** A name is drawn in a round tile, an element as it is. */
  icon?: IconName | ReactElement;
  /**
   * Colours the tile of a named icon only; an icon given as an element ignores it.
   */
  iconVariant?: 'default' | 'success';
  title?: string;
  /**
   * Tested for truthiness, so an empty string or 0 draws no subtitle.
   */
  subtitle?: ReactNode;
  subtitleStyle?: StyleProp<TextStyle>;
  /**
   * The built-in button depends on this title: without it, the type, left icon, pending state and
   * handler have no effect.
   */
  buttonTitle?: string;
  buttonType?: ComponentProps<typeof Button>['type'];
  buttonLeftIcon?: IconName;
  buttonPending?: boolean;
  onPressButton?: () => void;
  /** Takes the place of the built-in button. */
  customButton?: ReactNode;
  footer?: ReactNode;
  style?: StyleProp<ViewStyle>;
};

/**
 * Tile and icon change colour together, so that a success icon stands on a success background.
 */
function IconTile({ name, isSuccess }: { name: IconName; isSuccess: boolean }) {
  return (
    <View
      className={cn(
        'mb-xl size-16 items-center justify-center rounded-full',
        isSuccess ? 'bg-background-success' : 'bg-background-secondary',
      )}
    >
      <Icon name={name} size={30} color={isSuccess ? 'content.success' : 'content.secondary'} />
    </View>
  );
}

/**
 * The default title stands in for undefined only, so an empty string stays empty.
 */
export function Empty({
  icon,
  iconVariant = 'default',
  title = 'Empty',
  subtitle,
  subtitleStyle,
  buttonTitle,
  buttonType = 'default',
  buttonLeftIcon,
  buttonPending,
  onPressButton,
  customButton,
  footer,
  style,
}: Props) {
  // A string icon is taken as a name and anything else is rendered directly. For the button, a
  // custom one wins over a title; otherwise the type 'default' draws DefaultButton, and another
  // type goes to Button, which needs its text style set here.
  return (
    <View className="my-2xl grow items-center justify-center px-2xl" style={style}>
      {typeof icon === 'string' ? <IconTile name={icon} isSuccess={iconVariant === 'success'} /> : icon}
      <Text size="large" fontStyle="medium" className="text-center">
        {title}
      </Text>
      {!!subtitle && (
        <Text color="content.primary" className="w-full max-w-120 px-2xl pt-2xs text-center" style={subtitleStyle}>
          {subtitle}
        </Text>
      )}
      {!!buttonTitle && !customButton && (
        <View className="mt-default">
          {buttonType === 'default' ? (
            <DefaultButton size="medium" leftIcon={buttonLeftIcon} pending={buttonPending} onPress={onPressButton}>
              {buttonTitle}
            </DefaultButton>
          ) : (
            <Button
              size="medium"
              type={buttonType}
              text={buttonTitle}
              textStyle={Font.small}
              icon={buttonLeftIcon}
              pending={buttonPending}
              onPress={onPressButton}
            />
          )}
        </View>
      )}
      {customButton}
      {footer}
    </View>
  );
}
