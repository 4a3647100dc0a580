/*
 * Draws a goal's status as a small pill, either from a status already worked out or from the goal
 * itself. The second form runs the status hook and hands its result to the first.
 */
import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { Pill } from '@/components/kit/feedback/Pill';
import { useSavingsGoalStatusInfo } from './useSavingsGoalStatusInfo';
import { useTheme } from '@/theme/useTheme';

type StatusInfo = ReturnType<typeof useSavingsGoalStatusInfo>;

interface Props {
  status: StatusInfo;
  /** Sets it off from a picture below. */
  hasBorder?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** The word for how a goal is doing. A goal without a known status has none. */
export function StatusPill({ status, hasBorder = false, style }: Props) {
  const { white } = useTheme().variables.color.border;
  // This return has to stay below `useTheme`, since React needs the same hooks to run on each
  // render.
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

type GoalProps = Omit<Props, 'status'> & { goal: Parameters<typeof useSavingsGoalStatusInfo>[0] };

/**
 * The hook is called within the JSX but still on every render, as React requires.
 */
export const SavingsGoalStatusPill = ({ goal, ...look }: GoalProps) => (
  <StatusPill status={useSavingsGoalStatusInfo(goal)} {...look} />
);

const styles = StyleSheet.create({ border: { borderWidth: 1 } });
