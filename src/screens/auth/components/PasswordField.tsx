/*
 * Wraps a form text field and lays an eye over its right end, which switches between hidden and
 * readable text. The field starts hidden, and that state belongs to this component alone.
 */
import { useState, type ComponentProps } from 'react';
import { View } from 'react-native';
import { TextField } from '@/components/forms/TextField';
import { spacePx } from '@/theme/tokens';
import { PasswordToggle } from './PasswordToggle';

/** A text field of the form of rows whose text is hidden until its eye is pressed. */
export function PasswordField({ editableAreaStyle, ...props }: ComponentProps<typeof TextField>) {
  const [isShown, setIsShown] = useState(false);
  // For example, 'newPassword' gives the autoComplete 'new-password', and anything else
  // 'current-password'. A caller can still override both hints, but not secureTextEntry, which is
  // set after the spread.
  const isNew = props.textContentType === 'newPassword';

  return (
    <View>
      <TextField
        textContentType="password"
        autoComplete={isNew ? 'new-password' : 'current-password'}
        {...props}
        secureTextEntry={!isShown}
        autoCapitalize="none"
        autoCorrect={false}
        editableAreaStyle={[editableAreaStyle, { paddingRight: spacePx['2xl'] }]}
      />
      <View className="absolute top-0 right-xl h-16 justify-center">
        <PasswordToggle isShown={isShown} onPress={() => setIsShown(!isShown)} />
      </View>
    </View>
  );
}
