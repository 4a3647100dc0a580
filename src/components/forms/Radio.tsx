import { View, type StyleProp, type ViewStyle } from 'react-native';
import { cn } from '@/theme/classNames';
import { useTheme } from '@/theme/useTheme';

type Props = { active?: boolean; style?: StyleProp<ViewStyle> };

/** The mark alone: the row around it takes the press and carries the radio role. */
export function Radio({ active, style }: Props) {
  const { color, variables } = useTheme();
  return (
    <View
      aria-hidden
      className={cn('mr-xs size-5 items-center justify-center rounded-full', !active && 'border')}
      style={[active ? { backgroundColor: variables.color.background.brand } : { borderColor: color.gray9 }, style]}
    >
      {active && <View className="size-2 rounded-full bg-background-primary" />}
    </View>
  );
}
