/*
 * Stacks its children in a column, or in a row when asked, with `gap` between neighbours; `style`
 * is applied last and can override both.
 */
import { View, type ViewProps } from 'react-native';

export type GapProps = Pick<ViewProps, 'style' | 'children'> & { gap: number; direction?: 'vertical' | 'horizontal' };

export function Gap({ gap, direction = 'vertical', style, children }: GapProps) {
  return <View style={[{ flexDirection: direction === 'vertical' ? 'column' : 'row', gap }, style]}>{children}</View>;
}
