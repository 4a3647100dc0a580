/*
 * Draws a row of date range labels as a radio group and reports the position of the one pressed.
 * It keeps no state: the highlight follows `value`, so the caller must pass the new position back.
 */
import { View } from 'react-native';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { arrowKeyProps } from '@/platform/inputProps';
import { cn } from '@/theme/classNames';

interface Props {
  /**
   * The labels double as React keys, so they must differ from one another.
   */
  options: readonly string[];
  /** The position of the active label. */
  value?: number;
  /**
   * Also called for the label that is already active; the caller decides whether that means
   * anything.
   */
  onChange: (index: number) => void;
}

/**
 * Without a `value` the first label is shown as checked.
 */
export function TimeframePicker({ options, value = 0, onChange }: Props) {
  return (
    <View
      role="radiogroup"
      {...arrowKeyProps}
      aria-label="Date range"
      className="w-full max-w-[480px] flex-row justify-between self-center px-default py-xs"
    >
      {options.map((label, index) => (
        <QelPressable
          key={label}
          useHapticFeedback
          useMinimumArea
          role="radio"
          aria-checked={index === value}
          onPress={() => onChange(index)}
          className={cn(
            'h-7 w-11 items-center justify-center rounded-full active:bg-background-tertiary',
            index === value ? 'bg-background-tertiary' : 'web:hover:bg-background-secondary',
          )}
        >
          <QelText size="xs" weight="bold" color={index === value ? 'primary' : 'secondary'} className="uppercase">
            {label}
          </QelText>
        </QelPressable>
      ))}
    </View>
  );
}
