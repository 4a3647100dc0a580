import { useState, type PropsWithChildren } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { columnPx, spacePx } from '@/theme/tokens';

/** The cards over a list. In a wide window its column is as narrow as they are, so their margins lie outside it. */
export function ListHeader({ children }: PropsWithChildren) {
  const [width, setWidth] = useState(useWindowDimensions().width);
  return (
    <View
      style={width >= columnPx.list && { marginHorizontal: -spacePx.gutter }}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
    >
      {children}
    </View>
  );
}
