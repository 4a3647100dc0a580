import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { cn } from '@/theme/classNames';

export type ChartSelectPillProps = {
  label: string;
  /** The current choice. */
  value: string;
  onPress?: () => void;
  disabled?: boolean;
};

/** Shows one choice of a chart and opens the others. Pills in a row share its width, and a long choice gets more of it. */
export function ChartSelectPill({ label, value, onPress, disabled = false }: ChartSelectPillProps) {
  return (
    <QelPressable
      role="button"
      aria-label={`${label}: ${value}`}
      aria-haspopup="menu"
      disabled={disabled}
      onPress={onPress}
      className={cn(
        'min-w-0 shrink grow basis-auto flex-row items-center justify-between gap-2xs rounded-lg border border-divider-secondary bg-background-primary px-sm py-xs active:bg-background-primary-hover web:hover:bg-background-primary-hover',
        disabled && 'opacity-60',
      )}
    >
      <View className="shrink">
        <QelText size="xs" color="secondary" numberOfLines={1}>
          {label}
        </QelText>
        <QelText size="sm" weight="medium" numberOfLines={1}>
          {value}
        </QelText>
      </View>
      <Icon name="chevron-down" size={14} color="content.secondary" />
    </QelPressable>
  );
}
