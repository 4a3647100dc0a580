/*
 * Draws one option of a single-choice list, with a radio mark at its end. It holds no selection
 * itself: a press only calls `onPress`, and the mark moves when the parent passes a new
 * `isSelected`.
 */
import type { ReactNode } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { Radio } from '@/components/forms/Radio';
import { cn } from '@/theme/classNames';
import { Touchable } from '../buttons/Touchable';
import { Text } from '../text/Text';

type Props = {
  title: string;
  /**
   * Null, undefined and an empty string all leave the line out.
   */
  subtitle?: string | null;
  icon?: ReactNode;
  isSelected?: boolean;
  isFirst?: boolean;
  /**
   * Swaps the bottom border for rounded corners, so the list doesn't end in a divider.
   */
  isLast?: boolean;
  disabled?: boolean;
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
};

/** One row of a single-choice list. */
export function SelectableListItem({
  title,
  subtitle,
  icon,
  isSelected = false,
  isFirst,
  isLast,
  disabled,
  onPress,
  style,
}: Props) {
  // The pressable carries the radio role and the checked state, so assistive technology meets the
  // whole row as one radio button.
  return (
    <Touchable role="radio" aria-checked={isSelected} useMinimumArea disabled={disabled} onPress={onPress}>
      <View
        className={cn(
          'flex-row items-center gap-sm border-divider-primary bg-background-primary p-default pr-lg',
          isFirst && 'rounded-t-lg',
          isLast ? 'rounded-b-lg' : 'border-b',
          disabled && 'opacity-65',
        )}
        style={style}
      >
        {icon}
        <View className="flex-1">
          <Text>{title}</Text>
          {!!subtitle && (
            <Text size="xsmall" color="content.secondary">
              {subtitle}
            </Text>
          )}
        </View>
        <Radio active={isSelected} />
      </View>
    </Touchable>
  );
}
