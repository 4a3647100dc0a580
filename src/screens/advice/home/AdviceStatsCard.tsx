/*
 * Draws the four savings figures as a two by two grid under a title. The rows are money and
 * counts, the columns completed and active, so both cells of a column take the same press handler.
 * A missing handler turns its column into plain cells.
 */
import { View } from 'react-native';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText, type QelTextColor } from '@/components/qel/QelText';
import { cn } from '@/theme/classNames';
import { FOUND_MONEY_ADVICE as COPY } from '@common/copy/foundMoneyAdvice';
import { formatSavings } from '../formatSavings';

interface CellProps {
  label: string;
  value: string;
  valueColor?: QelTextColor;
  onPress?: () => void;
  className?: string;
}

function StatCell({ label, value, valueColor = 'primary', onPress, className }: CellProps) {
  const content = (
    <>
      <QelText size="xs" color="secondary">
        {label}
      </QelText>
      <QelText size="xl" weight="medium" color={valueColor} className="tabular-nums">
        {value}
      </QelText>
    </>
  );
  const classes = cn('flex-1 gap-3xs p-default', className);
  // Without a handler there is no button role and no pressed colour, so nothing suggests that the
  // cell leads somewhere.
  if (!onPress) return <View className={classes}>{content}</View>;
  return (
    <QelPressable role="button" onPress={onPress} className={cn(classes, 'active:bg-background-primary-hover')}>
      {content}
    </QelPressable>
  );
}

/**
 * The views that pass the figures on extend this and spread their rest props into the card, so a
 * figure added here goes through them untouched. AdviceScreen picks the fields by name and has to
 * list it too.
 */
export interface AdviceFigures {
  totalCapturedSavings: number;
  remainingPotential: number;
  completedCount: number;
  activeCount: number;
}

/**
 * Both are optional: AdviceStateView shows the card with no groups to scroll to and passes
 * neither.
 */
interface Props extends AdviceFigures {
  onPressActive?: () => void;
  onPressCompleted?: () => void;
}

/**
 * The right border of the left cells is the line between the columns.
 */
const LEFT = 'border-r border-divider-primary';

export function AdviceStatsCard({ onPressActive, onPressCompleted, ...figures }: Props) {
  return (
    <View className="overflow-hidden rounded-lg bg-background-primary shadow-sm">
      <View className="flex-row items-center justify-between border-b border-divider-primary px-default py-sm">
        <QelText role="heading" aria-level={2} weight="medium">
          {COPY.TITLE}
        </QelText>
        <QelText size="sm" color="secondary">
          {COPY.ALL_TIME}
        </QelText>
      </View>
      <View className="flex-row border-b border-divider-primary">
        <StatCell
          className={LEFT}
          label={COPY.RECOUPED_LABEL}
          value={`+${formatSavings(figures.totalCapturedSavings)}`}
          valueColor="success"
          onPress={onPressCompleted}
        />
        <StatCell
          label={COPY.REMAINING_POTENTIAL_SHORT}
          value={formatSavings(figures.remainingPotential)}
          valueColor="info"
          onPress={onPressActive}
        />
      </View>
      <View className="flex-row">
        <StatCell
          className={LEFT}
          label={COPY.COMPLETED_OPPORTUNITIES_SHORT}
          value={String(figures.completedCount)}
          onPress={onPressCompleted}
        />
        <StatCell
          label={COPY.REMAINING_OPPORTUNITIES_SHORT}
          value={String(figures.activeCount)}
          onPress={onPressActive}
        />
      </View>
    </View>
  );
}
