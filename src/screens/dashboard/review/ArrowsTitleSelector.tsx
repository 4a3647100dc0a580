/*
 * Sets a title between two arrows and keeps no state: the parent's handlers decide what a press
 * does and whether an arrow is there. The title is a polite live region, so a screen reader can
 * speak the new one after a press.
 */
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Icon, type IconName } from '@/components/kit/media/Icon';
import { QelText } from '@/components/qel/QelText';

interface Props {
  title: string;
  /** Without a handler, the arrow isn't there, but its room is. */
  onPressLeft?: () => void;
  onPressRight?: () => void;
  style?: StyleProp<ViewStyle>;
}

function Arrow({ icon, label, onPress }: { icon: IconName; label: string; onPress?: () => void }) {
  // The row spreads its children apart, so without this empty view the title would leave the
  // middle whenever one arrow is missing.
  if (!onPress) return <View className="size-6" />;
  return (
    <Touchable aria-label={label} hitSlop={16} className="rounded-xs" onPress={onPress}>
      <Icon name={icon} size={24} />
    </Touchable>
  );
}

export function ArrowsTitleSelector({ title, onPressLeft, onPressRight, style }: Props) {
  return (
    <View className="flex-row items-center justify-between" style={style}>
      <Arrow icon="chevron-left" label="Previous month" onPress={onPressLeft} />
      <QelText weight="medium" aria-live="polite">
        {title}
      </QelText>
      <Arrow icon="chevron-right" label="Next month" onPress={onPressRight} />
    </View>
  );
}
