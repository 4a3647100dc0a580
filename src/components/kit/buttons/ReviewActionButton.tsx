import type { StyleProp, ViewStyle } from 'react-native';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { Icon, type IconName } from '../media/Icon';

type Props = { title: string; subtitle: string; icon: IconName; onPress: () => void; style?: StyleProp<ViewStyle> };

/** The invitation to work through things that wait for a decision. */
export function ReviewActionButton({ title, subtitle, icon, onPress, style }: Props) {
  return (
    <QelPressable
      onPress={onPress}
      style={style}
      className="focus-ring-outside flex-row items-center gap-sm rounded-lg bg-background-brand px-default py-sm active:bg-background-brand-hover web:hover:bg-background-brand-hover"
    >
      <Icon name={icon} size={32} color="content.white" />
      <QelView className="flex-1">
        <QelText size="sm" weight="medium" color="white">
          {title}
        </QelText>
        <QelText size="xs" color="white">
          {subtitle}
        </QelText>
      </QelView>
      <Icon name="chevron-right" size={24} color="content.white" />
    </QelPressable>
  );
}
