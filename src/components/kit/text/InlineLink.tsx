import type { ComponentProps } from 'react';
import { Text } from './Text';

type Props = Omit<ComponentProps<typeof Text>, 'onPress'> & { onPress: () => void };

/** A link that flows with the words around it and, unlike a bare pressable text, answers to the Enter key. */
export function InlineLink({ onPress, ...props }: Props) {
  // Only a browser reads these two, so React Native's types do not list them for texts.
  const keyboardProps = { tabIndex: 0, onKeyDown: ({ key }: { key: string }) => key === 'Enter' && onPress() };
  return <Text role="link" onPress={onPress} {...keyboardProps} {...props} />;
}
