import type { PropsWithChildren } from 'react';
import { Keyboard, View, type StyleProp, type ViewStyle } from 'react-native';
import { QelButton } from '@/components/qel/QelButton';

type Props = PropsWithChildren<{ showDoneButton?: boolean; style?: StyleProp<ViewStyle> }>;

/** The usual content of an input's `accessoryView`: shortcuts, and a button that closes the keyboard. */
export function KeyboardAccessoryView({ showDoneButton = true, style, children }: Props) {
  return (
    <View className="w-full flex-row items-center justify-between p-default" style={style}>
      {children}
      {showDoneButton && (
        <QelButton variant="text" className="ml-auto" onPress={() => Keyboard.dismiss()}>
          Done
        </QelButton>
      )}
    </View>
  );
}
