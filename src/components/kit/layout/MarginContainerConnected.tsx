import { Children, isValidElement, memo, type PropsWithChildren } from 'react';
import { View } from 'react-native';
import { spacePx } from '@/theme/tokens';

type Props = PropsWithChildren<{ spacing?: keyof typeof spacePx }>;

/** A column with even space between its elements, on top of their own margins. */
export const MarginContainerConnected = memo(function MarginContainer({ spacing = 'default', children }: Props) {
  return <View style={{ gap: spacePx[spacing] }}>{Children.toArray(children).filter(isValidElement)}</View>;
});
