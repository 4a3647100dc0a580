import { View, type ViewProps } from 'react-native';

/** Clips a picture to a circle and rings it, so that a white logo keeps its edge on a white card. */
export function AvatarBorder({ children, style }: Pick<ViewProps, 'children' | 'style'>) {
  return (
    <View className="relative overflow-hidden rounded-[100px]" style={style}>
      {children}
      <View
        className="absolute inset-0 rounded-[100px] border border-avatar-border"
        style={{ pointerEvents: 'none' }}
      />
    </View>
  );
}
