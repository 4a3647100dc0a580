import { View, type ViewProps } from 'react-native';

/** A plain view that marks its content as free of personal data; `classType` changes nothing in the drawing. */
export function MaskedView({ classType: _classType, ...props }: ViewProps & { classType?: string }) {
  return <View {...props} />;
}
