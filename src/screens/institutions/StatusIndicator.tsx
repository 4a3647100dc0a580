/*
 * Draws a coloured dot or icon disc, with its title beside it in the same colour unless `dotOnly`
 * is set.
 */
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { Icon, type IconName } from '@/components/kit/media/Icon';
import { QelText } from '@/components/qel/QelText';

export interface StatusIndicatorProps {
  title: string;
  color: string;
  icon?: IconName;
  /**
   * Hides the text and makes the title the accessible label, so that the meaning isn't left to
   * colour alone.
   */
  dotOnly?: boolean;
  style?: StyleProp<ViewStyle>;
}

export function StatusIndicator({ title, color, icon, dotOnly, style }: StatusIndicatorProps) {
  // The larger disc leaves 3 points around the 10 point icon.
  const size = icon ? 16 : 4;
  return (
    <View
      className="flex-row items-center gap-2xs"
      style={style}
      {...(dotOnly && { accessible: true, role: 'img', 'aria-label': title })}
    >
      <View
        className="items-center justify-center rounded-full"
        style={{ width: size, height: size, backgroundColor: color }}
      >
        {icon && <Icon name={icon} size={10} color="content.white" />}
      </View>
      {!dotOnly && (
        <QelText size="xs" weight="medium" style={{ color }}>
          {title}
        </QelText>
      )}
    </View>
  );
}
