import { View, type ViewProps } from 'react-native';

/** The box in which a budget's row centres its emoji or icon. */
export function BudgetRowIconContainer(props: ViewProps) {
  return <View {...props} className="w-[26px] items-center justify-center" />;
}
