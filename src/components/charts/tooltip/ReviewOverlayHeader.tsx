import { View, type StyleProp, type ViewStyle } from 'react-native';
import { useNavigation } from '@/navigation/useNavigation';
import { Close } from '@/components/kit/buttons/Close';
import { QelText } from '@/components/qel/QelText';

/** The top row of an overlay modal: its title and the button that dismisses it. */
export function ReviewOverlayHeader({ title, style }: { title?: string; style?: StyleProp<ViewStyle> }) {
  const { dismissModal } = useNavigation();
  return (
    <View className="flex-row items-center justify-between gap-default p-xl" style={style}>
      <QelText role={title ? 'heading' : undefined} weight="medium" className="shrink">
        {title}
      </QelText>
      <Close color="content.primary" onPress={() => void dismissModal()} />
    </View>
  );
}
