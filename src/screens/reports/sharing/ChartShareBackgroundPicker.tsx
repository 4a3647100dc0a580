/*
 * Offers the card's background colours as a group of radio swatches. The choice lives in the
 * surrounding form and not here: a press writes the colour to the form, and the swatches are drawn
 * again from the value that comes back.
 */
import { View } from 'react-native';
import { useFieldBinding } from '@/components/forms/hook/FormField';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { cn } from '@/theme/classNames';
import type { ChartShareBackground } from './shareBackgrounds';

export function ChartShareBackgroundPicker({ colors }: { colors: readonly ChartShareBackground[] }) {
  // Needs a form around it that has a background field.
  const { value, onChange } = useFieldBinding('background');
  return (
    <View className="gap-xs">
      <QelText size="sm" weight="medium">
        Background color
      </QelText>
      <View role="radiogroup" aria-label="Background color" className="flex-row flex-wrap gap-xs">
        {colors.map(({ color, label }) => {
          // Matched by the colour string, so the form must hold exactly one of the offered values
          // for a swatch to appear chosen. The chosen one gives up its own fill for a border with
          // a smaller square of the colour inside. Labels are the keys and must differ.
          const isChosen = color === value;
          return (
            <QelPressable
              key={label}
              role="radio"
              aria-label={label}
              aria-checked={isChosen}
              useHapticFeedback
              useMinimumArea
              onPress={() => onChange(color)}
              className={cn(
                'size-8 items-center justify-center rounded-xs active:opacity-80',
                isChosen && 'border border-divider-tertiary bg-background-primary',
              )}
              style={!isChosen && { backgroundColor: color }}
            >
              {isChosen && <View className="size-6" style={{ backgroundColor: color, borderRadius: 2 }} />}
            </QelPressable>
          );
        })}
      </View>
    </View>
  );
}
