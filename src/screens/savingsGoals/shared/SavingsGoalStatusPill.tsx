import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { Pill } from '@/components/kit/feedback/Pill';
import { useSavingsGoalStatusInfo } from './useSavingsGoalStatusInfo';
import { useTheme } from '@/theme/useTheme';

interface Props {
  goal: Parameters<typeof useSavingsGoalStatusInfo>[0];
  /** Sets it off from a picture below. */
  hasBorder?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** The word for how a goal is doing. A goal without a known status has none. */
export function SavingsGoalStatusPill({ goal, hasBorder = false, style }: Props) {
  const { white } = useTheme().variables.color.border;
  const status = useSavingsGoalStatusInfo(goal);
  if (!status.shouldShowPill) return null;
  return (
    <Pill
      size="xsmall"
      fontSize={12}
      icon={status.icon}
      textColor={status.textColor}
      backgroundColor={status.backgroundColor}
      backgroundStyle={hasBorder && [styles.border, { borderColor: white }]}
      style={style}
    >
      {status.label}
    </Pill>
  );
}

const styles = StyleSheet.create({ border: { borderWidth: 1 } });
