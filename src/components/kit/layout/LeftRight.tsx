import { Children } from 'react';
import { View, type ViewProps } from 'react-native';

/** Two children at the two ends of a row. */
export function LeftRight({ children, style }: Pick<ViewProps, 'style' | 'children'>) {
  if (Children.count(children) !== 2) throw new Error('LeftRight expects exactly two children');
  return (
    <View className="flex-row justify-between" style={style}>
      {children}
    </View>
  );
}
