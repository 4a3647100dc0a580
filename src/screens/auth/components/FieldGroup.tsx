import type { PropsWithChildren } from 'react';
import { View } from 'react-native';
import { spacePx } from '@/theme/tokens';

/** Spread on a field of a `FieldGroup`: its label stands above the text, which leaves a long address the whole width. */
export const STACKED_FIELD = {
  labelOnTop: true,
  hideRequiredIndicator: true,
  touchableStyle: { paddingHorizontal: spacePx.default, paddingVertical: 10 },
  editableAreaStyle: { marginTop: 0 },
};

/** Form rows in one outlined box. */
export function FieldGroup({ children }: PropsWithChildren) {
  return (
    <View className="overflow-hidden rounded-lg border border-input-default-border web:focus-within:border-input-focus-border">
      {children}
    </View>
  );
}
