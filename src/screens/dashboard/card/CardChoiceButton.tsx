import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';

interface Props {
  /** What is being chosen. */
  label: string;
  value: string;
  onPress?: () => void;
}

/** Shows a card's current setting in its header, and opens the choice of another. */
export function CardChoiceButton({ label, value, onPress }: Props) {
  return (
    <QelPressable
      aria-label={`${label}: ${value}`}
      useMinimumArea
      hitSlop={16}
      onPress={onPress}
      className="h-8 max-w-40 flex-row items-center gap-2xs rounded-pill bg-background-secondary pl-sm pr-xs active:bg-background-secondary-hover web:hover:bg-background-secondary-hover"
    >
      <QelText size="sm" weight="medium" numberOfLines={1} className="shrink">
        {value}
      </QelText>
      <Icon name="chevron-down" color="content.secondary" />
    </QelPressable>
  );
}
