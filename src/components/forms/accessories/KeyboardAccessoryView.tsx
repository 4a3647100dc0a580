import type { PropsWithChildren } from 'react';
import { Keyboard, View, type StyleProp, type ViewStyle } from 'react-native';
import { NavButton } from '@/navigation/bars/NavButton';

type Props = PropsWithChildren<{ showDoneButton?: boolean; style?: StyleProp<ViewStyle> }>;

/** The usual content of an input's `accessoryView`: shortcuts, and a button that closes the keyboard. */
export function KeyboardAccessoryView({ showDoneButton = true, style, children }: Props) {
  return (
    <View className="w-full flex-row items-center justify-between p-default" style={style}>
      {children}
      {showDoneButton && (
        <NavButton small title="Done" color="blue" style={{ marginLeft: 'auto' }} onPress={() => Keyboard.dismiss()} />
      )}
    </View>
  );
}
