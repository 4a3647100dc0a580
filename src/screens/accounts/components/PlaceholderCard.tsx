/*
 * Draws a pressable row with a dashed border, a small icon and a title, both in the secondary
 * colour. The height is only a minimum and the title may shrink, so a long title wraps and the
 * card grows with it.
 */
import type { StyleProp, ViewStyle } from 'react-native';
import { Icon, type IconName } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';

interface Props {
  title: string;
  /**
   * Falls back to a plus sign when left out.
   */
  icon?: IconName;
  style?: StyleProp<ViewStyle>;
  onPress?: () => void;
}

/** A dashed card that stands where something could be added. */
export function PlaceholderCard({ title, icon = 'plus', style, onPress }: Props) {
  return (
    <QelPressable
      onPress={onPress}
      style={style}
      className="min-h-15 flex-row items-center justify-center gap-xs rounded-lg border border-dashed border-content-secondary px-default active:bg-background-secondary-hover web:hover:bg-background-secondary"
    >
      <Icon name={icon} size={12} color="content.secondary" />
      <QelText size="sm" weight="medium" color="secondary" className="shrink">
        {title}
      </QelText>
    </QelPressable>
  );
}
