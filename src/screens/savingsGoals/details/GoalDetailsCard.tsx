/*
 * Shows a goal's status, target and monthly plan as labelled rows, and leaves editing to the
 * caller through the button in the header. Most values are plain text while the status may be a
 * pill, so the row accepts either and styles only the text.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { TextButton } from '@/components/kit/buttons/TextButton';
import { Card } from '@/components/kit/layout/Card';
import { QelText } from '@/components/qel/QelText';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { useSavingsGoalStatusInfo } from '../shared/useSavingsGoalStatusInfo';
import type { GoalSummaryFieldsFragment } from '@common/generated/graphql';
import { isoDateToAbbreviatedMonthAndFullYear } from '@common/lib/dates';
import { SavingsGoalStatusPill } from '../shared/SavingsGoalStatusPill';

/**
 * React Native cannot draw a bare string inside a View, so a string is wrapped in a text element
 * and anything else is placed as it is. The value must therefore be one string: the budget line is
 * a template literal because an expression followed by literal text in JSX would arrive as an
 * array, miss the check and stay unwrapped.
 */
function Line({ label, children }: { label: string; children: ReactNode }) {
  return (
    <View className="min-h-11 flex-row items-center justify-between gap-sm px-default">
      <QelText size="sm" color="secondary">
        {label}
      </QelText>
      {typeof children === 'string' ? <QelText className="tabular-nums">{children}</QelText> : children}
    </View>
  );
}

interface Props {
  goal: GoalSummaryFieldsFragment;
  onEditPress: () => void;
}

/** The goal's target and plan. */
export function GoalDetailsCard({ goal, onEditPress }: Props) {
  // When the hook finds no pill worth showing, the row stays and holds a dash, so the rows below
  // do not move up.
  const { shouldShowPill } = useSavingsGoalStatusInfo(goal);
  const { targetAmount, targetDate, currentMonthPlannedContributionAmount } = goal;
  return (
    <Card title="Details" largeTitleStyle controls={<TextButton onPress={onEditPress}>Edit</TextButton>}>
      <View className="py-xs">
        <Line label="Status">{shouldShowPill ? <SavingsGoalStatusPill goal={goal} /> : '-'}</Line>
        <Line label="Target amount">{formatCurrencyNoCents(targetAmount)}</Line>
        <Line label="Target date">
          {targetDate ? isoDateToAbbreviatedMonthAndFullYear(targetDate) : 'No target date'}
        </Line>
        <Line label="Budget contribution">{`${formatCurrencyNoCents(currentMonthPlannedContributionAmount)} / mo.`}</Line>
      </View>
    </Card>
  );
}
