/*
 * Draws a card with an icon, a title, a subtitle, a main button and a dismiss button in the
 * corner. It keeps no state and only hands the two presses on to its caller.
 */
import { View } from 'react-native';
import { QelButton } from '../../qel/QelButton';
import { QelText } from '../../qel/QelText';
import { Touchable } from '../buttons/Touchable';
import { Icon, type IconName } from '../media/Icon';

type Props = {
  icon: IconName;
  title: string;
  subtitle: string;
  buttonTitle: string;
  onPress: () => void;
  /**
   * The card does not hide itself: the caller has to stop rendering it.
   */
  onDismiss: () => void;
};

/** Offers to set something up, on a card that can be sent away. */
export function InvitationBanner({ icon, title, subtitle, buttonTitle, onPress, onDismiss }: Props) {
  // The dismiss button is positioned absolutely and takes no room, so the texts keep padding on
  // the right to stay clear of it. Its label includes the title, which tells it apart from other
  // banners' buttons.
  return (
    <View className="gap-sm rounded-lg bg-background-primary p-default shadow-sm">
      <View className="gap-3xs pr-xl">
        <View className="flex-row items-center gap-xs">
          <Icon name={icon} size={14} color="content.info" />
          <QelText role="heading" aria-level={2} weight="medium" color="info">
            {title}
          </QelText>
        </View>
        <QelText size="sm" color="secondary">
          {subtitle}
        </QelText>
      </View>
      <QelButton variant="primary" className="self-start" onPress={onPress}>
        {buttonTitle}
      </QelButton>
      <View className="absolute top-3 right-3">
        <Touchable useMinimumArea aria-label={`Dismiss “${title}”`} onPress={onDismiss}>
          <Icon name="x" size={16} color="content.secondary" />
        </Touchable>
      </View>
    </View>
  );
}
